import { Pressable, StyleSheet, View } from 'react-native';
import { Text } from '../controls';
import { N } from './palette';

export type SegmentOption<Id extends string = string> = {
  id: Id;
  name: string;
  /** Its share of the width, 1 unless given. */
  flex?: number;
};

type Props<Id extends string> = {
  options: readonly SegmentOption<Id>[];
  value: Id;
  onChange: (id: Id) => void;
  label: string;
};

/** One of a few, the chosen one raised. */
export function Segmented<Id extends string>({ options, value, onChange, label }: Props<Id>) {
  return (
    <View accessibilityRole="radiogroup" accessibilityLabel={label} style={styles.track}>
      {options.map(({ id, name, flex = 1 }) => {
        const on = id === value;
        return (
          <Pressable
            key={id}
            accessibilityRole="radio"
            aria-checked={on}
            hitSlop={{ top: 4, bottom: 4 }}
            accessibilityLabel={name}
            onPress={() => onChange(id)}
            style={[styles.option, { flex }, on && styles.raised]}
          >
            <Text
              size={13}
              weight={on ? 'bold' : 'medium'}
              numberOfLines={1}
              style={{ color: on ? N.ink : N.muted }}
            >
              {name}
            </Text>
          </Pressable>
        );
      })}
    </View>
  );
}

type AmberProps<Id extends string> = Props<Id> & { bg?: string; accent?: string; accentInk?: string };

/** One of a few, the chosen one filled. */
export function AmberSegmented<Id extends string>({
  options,
  value,
  onChange,
  label,
  bg = N.bg,
  accent = N.amber,
  accentInk = N.amberInk,
}: AmberProps<Id>) {
  return (
    <View
      accessibilityRole="radiogroup"
      accessibilityLabel={label}
      style={[styles.track, { backgroundColor: bg, borderRadius: 12 }]}
    >
      {options.map(({ id, name }) => {
        const on = id === value;
        return (
          <Pressable
            key={id}
            accessibilityRole="radio"
            aria-checked={on}
            hitSlop={{ top: 4, bottom: 4 }}
            accessibilityLabel={name}
            onPress={() => onChange(id)}
            style={[styles.option, styles.filled, on && { backgroundColor: accent }]}
          >
            <Text
              size={13}
              weight={on ? 'bold' : 'medium'}
              style={{ color: on ? accentInk : N.muted, textAlign: 'center' }}
            >
              {name}
            </Text>
          </Pressable>
        );
      })}
    </View>
  );
}

const styles = StyleSheet.create({
  track: { padding: 4, borderRadius: 14, backgroundColor: N.bg, flexDirection: 'row' },
  option: {
    minHeight: 40,
    minWidth: 0,
    paddingHorizontal: 4,
    borderRadius: 11,
    alignItems: 'center',
    justifyContent: 'center',
  },
  raised: { backgroundColor: N.raised, boxShadow: `0 1px 0 ${N.edge}` },
  filled: { flex: 1, paddingHorizontal: 0, borderRadius: 9 },
});
