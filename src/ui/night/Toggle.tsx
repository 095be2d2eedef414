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

export function Toggle({ value, onChange, label, disabled = false, amber }: Props) {
  const track = value ? (amber ? N.amber : N.green) : N.edge;
  return (
    <Pressable
      accessibilityRole="switch"
      accessibilityLabel={label}
      aria-checked={value}
      disabled={disabled}
      hitSlop={10}
      onPress={() => onChange(!value)}
      style={[styles.track, { backgroundColor: track, opacity: disabled ? 0.45 : 1 }]}
    >
      <View style={[styles.knob, { left: value ? 21 : 3, backgroundColor: value ? '#fff' : N.ink2 }]} />
    </Pressable>
  );
}

const styles = StyleSheet.create({
  track: { width: 46, height: 28, borderRadius: 14 },
  knob: { position: 'absolute', top: 3, width: 22, height: 22, borderRadius: 11 },
});
