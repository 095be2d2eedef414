/*
 * Draws a switch in two parts: one that takes the press and tells its state to screen readers, and
 * the bare mark inside it, which can be used alone. Neither keeps the state; both show the value
 * they are given.
 */
import { Pressable, StyleSheet, View } from 'react-native';
import { Icon } from '../Icon';
import { useTheme } from '../theme';

type Props = { value: boolean; onChange: (value: boolean) => void; label: string };

/**
 * A press reports the opposite of value, and the mark moves once the caller passes that back.
 */
export const Switch = ({ value, onChange, label }: Props) => (
  <Pressable
    accessibilityRole="switch"
    accessibilityLabel={label}
    aria-checked={value}
    hitSlop={8}
    onPress={() => onChange(!value)}
    style={styles.press}
  >
    <SwitchMark value={value} />
  </Pressable>
);

/** Only the look of a switch, for a row that is one as a whole. */
export function SwitchMark({ value }: { value: boolean }) {
  const { c } = useTheme();
  return (
    <View
      style={[
        styles.track,
        value
          ? { backgroundColor: c.accent, paddingHorizontal: 4, justifyContent: 'flex-end' }
          : { backgroundColor: c.surface2, borderWidth: 2, borderColor: c.faint, paddingHorizontal: 6 },
      ]}
    >
      {value ? (
        <View style={[styles.on, { backgroundColor: c.accentInk }]}>
          <Icon name="check" size={14} color={c.accent} strokeWidth={3} />
        </View>
      ) : (
        <View style={[styles.off, { backgroundColor: c.faint }]} />
      )}
    </View>
  );
}

/**
 * The knob's centre is 16 from its end of the track either way: 4 of padding and half of 24 when
 * on, 2 of border, 6 of padding and half of 16 when off. Change these sizes together with the
 * paddings above.
 */
const styles = StyleSheet.create({
  press: { borderRadius: 16 },
  track: { width: 52, height: 32, borderRadius: 16, flexDirection: 'row', alignItems: 'center' },
  on: { width: 24, height: 24, borderRadius: 12, alignItems: 'center', justifyContent: 'center' },
  off: { width: 16, height: 16, borderRadius: 8 },
});
