import { StyleSheet, View } from 'react-native';
import type { PostBlock } from '@/core/roles';
import { Text } from '@/ui/controls';
import { Glyph } from '@/ui/night/glyphs';
import { N } from '@/ui/night/palette';

/** Where the field would stand: why I can't write here. */
export const CantPost = ({ block }: { block: PostBlock }) => (
  <View style={styles.notice}>
    <Glyph name={block.kind === 'timeout' ? 'timer' : 'lock'} size={16} color={N.muted} />
    <Text size={14} tone="muted" style={styles.text}>
      {block.text}
    </Text>
  </View>
);

const styles = StyleSheet.create({
  notice: {
    minHeight: 60,
    flexDirection: 'row',
    alignItems: 'center',
    justifyContent: 'center',
    gap: 8,
    paddingHorizontal: 24,
    paddingVertical: 14,
    backgroundColor: N.side,
  },
  text: { flexShrink: 1, textAlign: 'center' },
});
