/*
 * Offers the two values of a video's control as a pair of radio buttons. It keeps no state: the
 * parent passes the chosen value and hears of a press through `onChange`, so the look changes only
 * when a new value comes back.
 */
import { Pressable, StyleSheet, View } from 'react-native';
import type { WatchState } from '@/core/records';
import { Text } from '@/ui/controls';
import { useTheme } from '@/ui/theme';

type Control = WatchState['control'];

/**
 * `as const` keeps the ids as literal types, so that one which isn't a `Control` fails to compile
 * at `onChange`.
 */
const CHOICES = [
  { id: 'everyone', name: 'Everyone' },
  { id: 'starter', name: 'Only me' },
] as const;

/** The colour of watching together, whatever accent somebody has chosen. */
const ORANGE = '#F47A1F';
const QUESTION = 'Who can pause and skip';

/** Who may pause and skip the video that I start. */
export function ControlChoice({ value, onChange }: { value: Control; onChange: (control: Control) => void }) {
  const { c } = useTheme();
  return (
    <View style={styles.group}>
      <Text weight="bold">{QUESTION}</Text>
      <View accessibilityRole="radiogroup" accessibilityLabel={QUESTION} style={styles.row}>
        {CHOICES.map(({ id, name }) => {
          const isChosen = id === value;
          return (
            <Pressable
              key={id}
              accessibilityRole="radio"
              aria-checked={isChosen}
              onPress={() => onChange(id)}
              style={[styles.choice, { borderColor: c.line }, isChosen && styles.chosen]}
            >
              <Text weight={isChosen ? 'bold' : 'regular'}>{name}</Text>
            </Pressable>
          );
        })}
      </View>
    </View>
  );
}

/**
 * The `1F` after the colour's six digits is its alpha, 31 of 255 or about 12 percent. `chosen`
 * comes last in the style array, so its border wins over the theme's.
 */
const styles = StyleSheet.create({
  group: { gap: 8 },
  row: { flexDirection: 'row', gap: 10 },
  choice: {
    flex: 1,
    minHeight: 48,
    borderWidth: 1,
    borderRadius: 14,
    alignItems: 'center',
    justifyContent: 'center',
  },
  chosen: { borderWidth: 2, borderColor: ORANGE, backgroundColor: `${ORANGE}1F` },
});
