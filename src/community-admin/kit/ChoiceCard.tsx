/*
 * Draws one option of a radio group as a pressable card with a name and an explanation. It holds
 * no choice itself: the parent says whether it is on and changes that when `onPress` is called.
 * With `beside` the radio mark goes, and only the amber border shows the choice.
 */
import { Pressable, StyleSheet, useWindowDimensions, View } from 'react-native';
import { Text, wordWidth } from '@/ui/controls';
import { N } from '@/ui/night/palette';
import { Radio } from '@/ui/night/Radio';
import { useStrongEdge } from '@/ui/night/useStrongEdge';

type Props = {
  name: string;
  /** What it means. */
  what: string;
  on: boolean;
  onPress: () => void;
  /**
   * Read out in place of the name and the explanation, so it has to carry whatever of them
   * matters.
   */
  accessibilityLabel: string;
  /** Stands beside the others, without a mark, with room for this word of theirs. In large text, below them. */
  beside?: string;
};

/** One of a few, each of which needs a word. */
export function ChoiceCard({ name, what, on, onPress, accessibilityLabel, beside }: Props) {
  const edge = useStrongEdge();
  // The least width grows with the text size: a word 60 wide at a scale of 1.5 needs 2 * 14 + 90 =
  // 118.
  const { fontScale } = useWindowDimensions();
  return (
    <Pressable
      accessibilityRole="radio"
      accessibilityLabel={accessibilityLabel}
      aria-checked={on}
      onPress={onPress}
      style={({ pressed }) => [
        styles.card,
        edge,
        beside && [styles.beside, { minWidth: 2 * PADDING + wordWidth(beside) * fontScale }],
        on && { borderColor: N.amber },
        pressed && { backgroundColor: N.card2 },
      ]}
    >
      {!beside && <Radio on={on} />}
      <View style={styles.texts}>
        <Text size={15} weight="bold">
          {name}
        </Text>
        <Text size={13} tone="muted">
          {what}
        </Text>
      </View>
    </Pressable>
  );
}

/**
 * Shared by the style and the least width above, which must agree for the word to fit.
 */
const PADDING = 14;

const styles = StyleSheet.create({
  card: {
    minHeight: 60,
    paddingHorizontal: PADDING,
    paddingVertical: 10,
    borderRadius: 16,
    borderWidth: 1.5,
    borderColor: N.line2,
    backgroundColor: N.card,
    flexDirection: 'row',
    alignItems: 'center',
    gap: 12,
  },
  beside: { flex: 1, alignItems: 'flex-start' },
  texts: { flexShrink: 1, minWidth: 0, gap: 2 },
});
