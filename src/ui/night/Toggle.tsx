/*
 * Draws a switch and, separately, just its picture for rows that handle the press themselves.
 * Neither keeps the value: a press passes on the opposite of `value`, and the knob moves once the
 * caller hands that back.
 */
import { Pressable, StyleSheet, View } from 'react-native';
import { N } from './palette';

type Props = {
  value: boolean;
  onChange: (value: boolean) => void;
  label: string;
  disabled?: boolean;
  /** On is amber rather than green. */
  amber?: boolean;
};

/**
 * Dimmed as one picture when disabled; otherwise the track could show through the half-transparent
 * knob.
 */
export const Toggle = ({ value, onChange, label, disabled = false, amber }: Props) => (
  <Pressable
    needsOffscreenAlphaCompositing
    accessibilityRole="switch"
    accessibilityLabel={label}
    aria-checked={value}
    disabled={disabled}
    hitSlop={10}
    onPress={() => onChange(!value)}
    style={[styles.switch, disabled && { opacity: 0.45 }]}
  >
    <ToggleMark value={value} amber={amber} />
  </Pressable>
);

/** For a row that is a switch as a whole. */
export function ToggleMark({ value, amber }: Pick<Props, 'value' | 'amber'>) {
  // The knob keeps 3 from either end: at 21, its width of 22 reaches 43 of the track's 46.
  const track = value ? (amber ? N.amber : N.green) : N.edge;
  return (
    <View style={[styles.track, { backgroundColor: track }]}>
      <View style={[styles.knob, { left: value ? 21 : 3, backgroundColor: value ? '#fff' : N.ink2 }]} />
    </View>
  );
}

const styles = StyleSheet.create({
  switch: { borderRadius: 14 },
  track: { width: 46, height: 28, borderRadius: 14 },
  knob: { position: 'absolute', top: 3, width: 22, height: 22, borderRadius: 11 },
});
