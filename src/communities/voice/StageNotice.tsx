/*
 * A bordered card with a glyph beside a text. The text takes the width that is left and wraps
 * within it, with the glyph centred at its side; without a colour the glyph gets `N.ink2`.
 */
import { StyleSheet, View } from 'react-native';
import { Text } from '@/ui/controls';
import { Glyph, type GlyphName } from '@/ui/night/glyphs';
import { N } from '@/ui/night/palette';

type Props = { glyph: GlyphName; color?: string; text: string };

export const StageNotice = ({ glyph, color = N.ink2, text }: Props) => (
  <View style={styles.notice}>
    <Glyph name={glyph} color={color} />
    <Text size={13} tone="ink2" style={styles.text}>
      {text}
    </Text>
  </View>
);

const styles = StyleSheet.create({
  notice: {
    flexDirection: 'row',
    alignItems: 'center',
    gap: 10,
    paddingHorizontal: 14,
    paddingVertical: 12,
    borderRadius: 14,
    borderWidth: 1,
    borderColor: N.line2,
    backgroundColor: N.card,
  },
  text: { flex: 1 },
});
