/*
 * Draws the answers of a question as pressable cards and reports each press as a whole new list of
 * picked ids. Nothing is stored here: the caller owns `picked`, and a card shows as chosen only
 * once the reported list has come back through the props. `multi` decides both the rule of a press
 * and what a screen reader is told: checkboxes in a group, or radios in a radiogroup.
 */
import { Pressable, StyleSheet, View } from 'react-native';
import type { OnboardingQuestion } from '@/core/constellationRecords';
import { haptic } from '@/core/device/haptic';
import { toggled } from '@/core/toggled';
import { hexA } from '@/rules';
import { Text } from '@/ui/controls';
import { N } from '@/ui/night/palette';
import { useStrongEdge } from '@/ui/night/useStrongEdge';

type Props = {
  q: OnboardingQuestion;
  /**
   * Ids of answers, not their labels. An id that none of the present answers has marks no card.
   */
  picked: string[];
  /** Hears the picked answers in the order in which they were picked. */
  onPick: (picked: string[]) => void;
};

/** The answers to a question of a constellation, to be picked. In large text, all the room is for their words. */
export function QuestionCards({ q: { title, multi, required, answers }, picked, onPick }: Props) {
  // Stands before `styles.picked` in the list of styles, so the amber frame of a picked card wins
  // over whatever border this sets.
  const edge = useStrongEdge();
  function press(id: string) {
    haptic.select();
    // With `multi`, `toggled` works out the next list. Otherwise a press replaces the list: with
    // ['a'] picked, pressing b reports ['b']. Pressing a again reports [] for an optional question
    // but ['a'] for a required one, so a required choice can be changed but not cleared.
    if (multi) onPick(toggled(picked, id));
    else onPick(picked.includes(id) && !required ? [] : [id]);
  }

  return (
    <View role={multi ? 'group' : 'radiogroup'} accessibilityLabel={title} style={styles.cards}>
      {answers.map(({ id, label, description, emoji }) => {
        const on = picked.includes(id);
        return (
          <Pressable
            key={id}
            accessibilityRole={multi ? 'checkbox' : 'radio'}
            accessibilityLabel={description ? `${label}, ${description}` : label}
            aria-checked={on}
            onPress={() => press(id)}
            style={({ pressed }) => [
              styles.card,
              edge,
              pressed && { backgroundColor: N.card2 },
              on && styles.picked,
            ]}
          >
            {!!emoji && (
              <Text size={22} allowFontScaling={false}>
                {emoji}
              </Text>
            )}
            <View style={styles.texts}>
              <Text size={15} weight="bold">
                {label}
              </Text>
              {!!description && (
                <Text size={13} tone="muted">
                  {description}
                </Text>
              )}
            </View>
            {on && (
              <Text size={17} weight="bold" allowFontScaling={false} tone="accent">
                ✓
              </Text>
            )}
          </Pressable>
        );
      })}
    </View>
  );
}

/**
 * From outer edge to content, a plain card has 15 + 1 = 16 at the sides and 11 + 1 = 12 above and
 * below. A picked one has 14 + 2 and 10 + 2, so a change to one border or padding needs its
 * counterpart changed too.
 */
const styles = StyleSheet.create({
  cards: { gap: 10 },
  card: {
    minHeight: 62,
    paddingHorizontal: 15,
    paddingVertical: 11,
    flexDirection: 'row',
    alignItems: 'center',
    gap: 12,
    borderRadius: 16,
    borderWidth: 1,
    borderColor: N.line2,
    backgroundColor: N.card,
  },
  // The thicker frame takes its room from the padding: nothing moves.
  picked: {
    borderWidth: 2,
    borderColor: N.amber,
    backgroundColor: hexA(N.amber, 0.12),
    paddingHorizontal: 14,
    paddingVertical: 10,
  },
  texts: { flex: 1, minWidth: 0, gap: 2 },
});
