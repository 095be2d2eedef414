import { Pressable, StyleSheet, useWindowDimensions, View } from 'react-native';
import { useTheme } from '../theme';
import { Text } from './Text';

type Props<Id extends string> = {
  label: string;
  options: readonly { id: Id; name: string }[];
  /** Missing until it's known: nothing can be chosen before. */
  value?: Id;
  onChange: (id: Id) => void;
};

/** Room for the longest word of a name: large text breaks between words, or puts an option below, but breaks no word. */
export const wordWidth = (name: string) => 8 * (1 + Math.max(...name.split(' ').map(({ length }) => length)));

/** One of a few, side by side, the chosen one filled. */
export function Segmented<Id extends string>({ label, options, value, onChange }: Props<Id>) {
  const { c } = useTheme();
  const { fontScale } = useWindowDimensions();
  return (
    <View
      accessibilityRole="radiogroup"
      accessibilityLabel={label}
      style={[styles.track, { backgroundColor: c.surface }]}
    >
      {options.map(({ id, name }) => {
        const isChosen = id === value;
        return (
          <Pressable
            key={id}
            accessibilityRole="radio"
            aria-checked={isChosen}
            disabled={value === undefined}
            onPress={() => !isChosen && onChange(id)}
            style={[
              styles.option,
              { minWidth: wordWidth(name) * Math.min(fontScale, 1.3) },
              isChosen && { backgroundColor: c.accent },
            ]}
          >
            <Text
              size={14}
              maxFontSizeMultiplier={1.3}
              weight={isChosen ? 'bold' : 'medium'}
              tone={isChosen ? 'accentInk' : 'ink2'}
              style={styles.name}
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
  track: { flexDirection: 'row', flexWrap: 'wrap', padding: 4, borderRadius: 16 },
  option: {
    flex: 1,
    minHeight: 44,
    paddingHorizontal: 4,
    borderRadius: 12,
    alignItems: 'center',
    justifyContent: 'center',
  },
  name: { textAlign: 'center' },
});
