/*
 * Draws a wrapping row of formatting buttons and reports which one was pressed. The table of
 * buttons drives the rendering: a press hands the entry's `kind` to `onFormat`, and the formatting
 * itself is left to the caller. The component holds no state and knows neither the text nor the
 * selection.
 */
import { Pressable, StyleSheet, type TextStyle, View } from 'react-native';
import { MONO } from '@/messages/CodeBlock';
import { keepFocus } from '@/platform/buttons';
import type { FormatKind } from '@/rules';
import { Text } from '@/ui/controls';

const mono = { fontFamily: MONO, fontSize: 13 };

/**
 * The order here is the order on screen. `kind` also serves as the React key, so it has to stay
 * unique. `look` previews the format on its own glyph and may be left out, as for the quote.
 */
const BUTTONS: readonly { kind: FormatKind; label: string; glyph: string; look?: TextStyle }[] = [
  { kind: 'b', label: 'Bold', glyph: 'B', look: { fontWeight: 'bold' } },
  { kind: 'i', label: 'Italic', glyph: 'I', look: { fontStyle: 'italic' } },
  { kind: 's', label: 'Strikethrough', glyph: 'S', look: { textDecorationLine: 'line-through' } },
  { kind: 'code', label: 'Code', glyph: '</>', look: mono },
  { kind: 'spoiler', label: 'Spoiler', glyph: '||', look: mono },
  { kind: 'quote', label: 'Quote', glyph: '❝' },
  { kind: 'codeblock', label: 'Code block', glyph: '```', look: mono },
];

/** Appears over a selection. Dark in every theme, so that it stands out from what is written. */
export function FormatBar({ onFormat }: { onFormat: (kind: FormatKind) => void }) {
  // `look` comes after `styles.glyph` in the style array, so an entry that set a colour would win
  // over the shared one.
  return (
    <View accessibilityRole="toolbar" accessibilityLabel="Formatting" style={styles.bar}>
      {BUTTONS.map(({ kind, label, glyph, look }) => (
        <Pressable
          key={kind}
          {...keepFocus}
          accessibilityRole="button"
          accessibilityLabel={label}
          onPress={() => onFormat(kind)}
          style={({ pressed }) => [styles.button, pressed && styles.pressed]}
        >
          <Text size={17} maxFontSizeMultiplier={1.4} style={[styles.glyph, look]}>
            {glyph}
          </Text>
        </Pressable>
      ))}
    </View>
  );
}

const styles = StyleSheet.create({
  bar: {
    alignSelf: 'center',
    flexDirection: 'row',
    flexWrap: 'wrap',
    justifyContent: 'center',
    backgroundColor: '#2A1F1A',
    borderRadius: 12,
    paddingHorizontal: 4,
    marginBottom: 6,
  },
  button: { minWidth: 40, minHeight: 40, borderRadius: 8, alignItems: 'center', justifyContent: 'center' },
  pressed: { backgroundColor: 'rgba(255,255,255,0.14)' },
  glyph: { color: '#F5EDE6' },
});
