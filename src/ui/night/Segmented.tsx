/*
 * Draws a row of options with one of them chosen, in two looks over one shared component. The
 * exported components supply only styles, inks and a line limit; the shared one lays the options
 * out, marks the chosen one and reports presses. The choice itself lives with the caller: a press
 * hands over an id, and the row looks the same until a new `value` comes back.
 */
import { Pressable, StyleSheet, useWindowDimensions, View, type ViewStyle } from 'react-native';
import { Text, wordWidth } from '../controls';
import { N } from './palette';

export type SegmentOption<Id extends string = string> = {
  /**
   * Also the React key, so it must be unique within the options.
   */
  id: Id;
  name: string;
  /** Its share of the width, 1 unless given. */
  flex?: number;
};

type Props<Id extends string> = {
  options: readonly SegmentOption<Id>[];
  /**
   * When it matches no option, none is marked.
   */
  value: Id;
  /**
   * Called for a press on the chosen option too, with the id it already has.
   */
  onChange: (id: Id) => void;
  label: string;
};

/** One of a few, the chosen one raised. */
export const Segmented = <Id extends string>(props: Props<Id>) => (
  <Segments {...props} chosen={styles.raised} chosenInk={N.ink} lines={2} />
);

type AmberProps<Id extends string> = Props<Id> & { bg?: string; accent?: string; accentInk?: string };

/** One of a few, the chosen one filled. All are as wide. */
export function AmberSegmented<Id extends string>({
  options,
  bg = N.bg,
  accent = N.amber,
  accentInk = N.amberInk,
  ...props
}: AmberProps<Id>) {
  // The options are rebuilt without `flex`, so each falls back to a share of 1: a `flex` of 2
  // given here has no effect.
  return (
    <Segments
      {...props}
      options={options.map(({ id, name }) => ({ id, name }))}
      track={{ backgroundColor: bg, borderRadius: 12 }}
      option={styles.filled}
      chosen={{ backgroundColor: accent }}
      chosenInk={accentInk}
    />
  );
}

/**
 * Laid over the base styles. `chosen` is applied after `option` and wins where both set the same
 * thing.
 */
type Look = { track?: ViewStyle; option?: ViewStyle; chosen: ViewStyle; chosenInk: string; lines?: number };

function Segments<Id extends string>({ options, value, onChange, label, ...look }: Props<Id> & Look) {
  // The minimum width grows with the font scale but stops at 1.3, the same limit as the text's
  // own. At a scale of 2, a `wordWidth` of 50 asks for 65. Options that no longer fit side by side
  // wrap onto another line.
  const { fontScale } = useWindowDimensions();
  return (
    <View accessibilityRole="radiogroup" accessibilityLabel={label} style={[styles.track, look.track]}>
      {options.map(({ id, name, flex = 1 }) => {
        const on = id === value;
        return (
          <Pressable
            key={id}
            accessibilityRole="radio"
            aria-checked={on}
            accessibilityLabel={name}
            hitSlop={{ top: 4, bottom: 4 }}
            onPress={() => onChange(id)}
            style={[
              styles.option,
              { flex, minWidth: wordWidth(name) * Math.min(fontScale, 1.3) },
              look.option,
              on && look.chosen,
            ]}
          >
            <Text
              size={13}
              weight={on ? 'bold' : 'medium'}
              numberOfLines={look.lines}
              maxFontSizeMultiplier={1.3}
              tone="muted"
              style={[styles.name, on && { color: look.chosenInk }]}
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
  track: { padding: 4, borderRadius: 14, backgroundColor: N.bg, flexDirection: 'row', flexWrap: 'wrap' },
  option: {
    minHeight: 40,
    paddingHorizontal: 4,
    borderRadius: 11,
    alignItems: 'center',
    justifyContent: 'center',
  },
  raised: { backgroundColor: N.raised, boxShadow: `0 1px 0 ${N.edge}` },
  filled: { paddingHorizontal: 0, borderRadius: 9 },
  name: { textAlign: 'center' },
});
