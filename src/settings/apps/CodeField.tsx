/*
 * Shows a code as six boxes while a single, nearly invisible input above them does the typing. The
 * digits belong to the parent: whatever is typed goes up unchanged through `onChange`, and the
 * boxes draw what comes back. So it's the parent that has to drop other characters and anything
 * past the sixth, which would have no box.
 */
import { StyleSheet, View } from 'react-native';
import { Input, Text } from '@/ui/controls';
import { useTheme } from '@/ui/theme';

/**
 * Indexes into `digits`. Half of their number is 3, so the dash stands before the fourth box, as
 * in 123–456.
 */
const PLACES = [0, 1, 2, 3, 4, 5];

type Props = { digits: string; onChange: (text: string) => void; onSubmit: () => void };

/** Six boxes, with the field that takes the digits lying over them, unseen. */
export function CodeField({ digits, onChange, onSubmit }: Props) {
  const { c } = useTheme();
  // The box to be filled next has the accent border, in place of the hidden caret: with "12" typed
  // that is index 2, the third. With six digits no box has it.
  return (
    <View style={styles.row}>
      {PLACES.map((place) => (
        <View key={place} aria-hidden style={styles.place}>
          {place === PLACES.length / 2 && (
            <Text weight="bold" tone="muted" size={20}>
              –
            </Text>
          )}
          <View
            style={[
              styles.box,
              { backgroundColor: c.field, borderColor: place === digits.length ? c.accent : c.fieldLine },
            ]}
          >
            <Text display weight="bold" size={26} maxFontSizeMultiplier={1.3}>
              {digits[place] ?? ''}
            </Text>
          </View>
        </View>
      ))}
      <Input
        value={digits}
        onChangeText={onChange}
        onSubmitEditing={onSubmit}
        blurOnSubmit={false}
        autoFocus
        accessibilityLabel="Code"
        keyboardType="number-pad"
        returnKeyType="next"
        autoComplete="off"
        importantForAutofill="no"
        caretHidden
        style={styles.input}
      />
    </View>
  );
}

const styles = StyleSheet.create({
  row: { flexDirection: 'row', justifyContent: 'center', gap: 8, paddingVertical: 8 },
  place: { flexDirection: 'row', alignItems: 'center', gap: 8, flexShrink: 1 },
  box: {
    width: 44,
    minHeight: 56,
    flexShrink: 1,
    borderWidth: 2,
    borderRadius: 12,
    alignItems: 'center',
    justifyContent: 'center',
  },
  // A phone's screen reader passes over what isn't drawn at all.
  input: { ...StyleSheet.absoluteFill, opacity: 0.01 },
});
