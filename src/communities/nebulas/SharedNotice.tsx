import { StyleSheet, View } from 'react-native';
import { Text } from '@/ui/controls';
import { Glyph } from '@/ui/night/glyphs';
import { N } from '@/ui/night/palette';

/** Who else reads what is written in a nebula. */
export const SharedNotice = ({ names }: { names: readonly string[] }) =>
  names.length > 0 && (
    <View style={styles.notice}>
      <Glyph name="external" size={14} color={N.muted} />
      <Text size={12} tone="muted" style={styles.text}>
        Messages here are also shared with {names.join(' and ')}, set up by this constellation's staff.
      </Text>
    </View>
  );

const styles = StyleSheet.create({
  notice: { flexDirection: 'row', alignItems: 'center', gap: 8, paddingHorizontal: 16, paddingVertical: 8 },
  text: { flex: 1 },
});
