/*
 * Shows a poll with its choices, shares and voters, and lets the viewer vote or close it. PollCard
 * gathers the distinct voters once and gives their number to each Option, which works out its own
 * bar and percentage from the poll. Votes and closing go through the message store; nothing is
 * kept in state here, so the card follows the message it is given. When the store reports a
 * failure, the viewer is told why.
 */
import { Pressable, StyleSheet, View } from 'react-native';
import Animated from 'react-native-reanimated';
import type { Message, Poll } from '@/core/records';
import { closePoll, toggleVote } from '@/core/stores/changeMessage';
import { byPress } from '@/platform/buttons';
import { plural } from '@/rules';
import { Text, TextButton } from '@/ui/controls';
import { Icon } from '@/ui/Icon';
import { useReduceMotion } from '@/ui/motion';
import { inform } from '@/ui/overlays';
import { useTheme } from '@/ui/theme';
import type { CardProps } from '../cards';
import { LONG_PRESS_MS } from '../longPress';
import { type People, shortName, useNamed } from '../names';
import { useSurroundings } from '../surroundings';
import { Card } from './Card';

/** A question with choices. A vote shows at once. */
export function PollCard({ message, onLongPress }: CardProps) {
  const { meId, canAct } = useSurroundings();
  const { poll, senderId } = message;
  if (!poll) return null;
  const { question, options, multi, closedAt } = poll;
  const voters = votersOf(poll);
  // Both voting and closing hang on this. Without it the choices get no onPress and are disabled,
  // and the maker sees no close button.
  const isOpen = canAct && !closedAt;
  // Closed is tested first, so a closed poll no longer says how many choices one may pick.
  return (
    <Card label="Poll" icon="poll" right={closedAt ? 'Closed' : multi ? 'Pick any' : 'Pick one'}>
      <Text display size={17}>
        {question}
      </Text>
      <View
        role={multi ? 'group' : 'radiogroup'}
        accessibilityLabel={question}
        {...byPress}
        style={styles.options}
      >
        {options.map((_, index) => (
          <Option
            // biome-ignore lint/suspicious/noArrayIndexKey: the server knows a choice by its place
            key={index}
            poll={poll}
            index={index}
            voters={voters.length}
            onPress={isOpen ? () => vote(message, index) : undefined}
            onLongPress={onLongPress}
          />
        ))}
      </View>
      <View style={styles.footer}>
        <Voters ids={voters} />
        {senderId === meId && isOpen && (
          <TextButton compact label="Close poll" onPress={() => close(message)} />
        )}
      </View>
    </Card>
  );
}

/**
 * A choice is named by its place in the list, so the options must be shown in the order in which
 * the message holds them.
 */
async function vote(message: Message, index: number) {
  const result = await toggleVote(message, index);
  if (!result.ok) await inform("Couldn't vote", result.message);
}

async function close(message: Message) {
  const result = await closePoll(message);
  if (!result.ok) await inform("Couldn't close it", result.message);
}

/**
 * The Set counts a person once, even if they picked several choices: votes of [a, b] and [a] give
 * two voters. The order is that of first appearance, choice by choice, and Voters names people in
 * it.
 */
const votersOf = ({ options }: Poll) => [...new Set(options.flatMap(({ votes }) => votes))];

type OptionProps = {
  poll: Poll;
  index: number;
  /** Everybody who voted at all. */
  voters: number;
  /** Undefined while I may not vote. */
  onPress?: () => void;
  onLongPress: () => void;
};

function Option({ poll, index, voters, onPress, onLongPress }: OptionProps) {
  const { c } = useTheme();
  const { meId } = useSurroundings();
  // The fallbacks satisfy the type of an indexed read; a place without an option would show as an
  // empty choice without votes.
  const { text = '', votes = [] } = poll.options[index] ?? {};
  const isMine = votes.includes(meId);
  // The bars are measured against the leading choice, the percentages against all voters. With 3
  // and 1 votes from 4 people, the bars fill 100% and 33% while the labels say 75% and 25%. The 1
  // prevents a division by zero before the first vote. If several picks are allowed, the
  // percentages may add up to more than 100.
  const lead = Math.max(1, ...poll.options.map((option) => option.votes.length));
  return (
    <Pressable
      accessibilityRole={poll.multi ? 'checkbox' : 'radio'}
      accessibilityLabel={`${text}, ${plural(votes.length, 'vote')}`}
      aria-checked={isMine}
      disabled={!onPress}
      delayLongPress={LONG_PRESS_MS}
      onPress={onPress}
      onLongPress={onLongPress}
      style={({ pressed }) => [
        styles.option,
        { borderColor: isMine ? c.accent : c.line },
        pressed && styles.pressed,
      ]}
    >
      <Bar share={votes.length / lead} color={isMine ? c.accentSoft : c.surface2} />
      <View
        style={[
          styles.marker,
          { borderRadius: poll.multi ? 6 : 10 },
          isMine
            ? { backgroundColor: c.accent, borderColor: c.accent }
            : { backgroundColor: c.sheet, borderColor: c.fieldLine },
        ]}
      >
        {isMine && <Icon name="check" size={12} color={c.accentInk} strokeWidth={3.4} />}
      </View>
      <Text size={15} style={styles.text}>
        {text}
      </Text>
      <Text size={13} weight="bold" tone="muted" style={styles.share}>
        {voters > 0 && `${Math.round((votes.length / voters) * 100)}%`}
      </Text>
    </Pressable>
  );
}

/** Behind a choice. It grows and shrinks with the votes. */
function Bar({ share, color }: { share: number; color: string }) {
  // With reduced motion the width jumps to its new value, as the transition then lasts 0 ms.
  const still = useReduceMotion((s) => s.on);
  return (
    // A phone takes the share of what a choice leaves within its padding.
    <View style={StyleSheet.absoluteFill}>
      <Animated.View
        style={[
          styles.bar,
          { width: `${share * 100}%`, backgroundColor: color },
          { transitionProperty: 'width', transitionDuration: still ? 0 : 320 },
        ]}
      />
    </View>
  );
}

function Voters({ ids }: { ids: readonly string[] }) {
  const { meId } = useSurroundings();
  // The line is made within useNamed, from the people it hands over, as the names of the voters
  // are needed here and not just their ids.
  const line = useNamed((people) => votersLine(ids, people, meId));
  return (
    <Text size={12} tone="faint" style={styles.text}>
      {line}
    </Text>
  );
}

/**
 * Counts people, not picks, and names the first three at most: with five voters it says "5 votes"
 * and three names, without a hint at the other two.
 */
function votersLine(ids: readonly string[], people: People, meId: string) {
  if (ids.length === 0) return 'No votes yet';
  const first = ids.slice(0, 3).map((id) => shortName(people, id, meId));
  return `${plural(ids.length, 'vote')} · ${first.join(', ')}`;
}

/**
 * The hidden overflow of a choice clips the bar to the rounded corners. The text takes the free
 * width, which lines the percentages up at the right.
 */
const styles = StyleSheet.create({
  options: { gap: 6 },
  option: {
    minHeight: 44,
    flexDirection: 'row',
    alignItems: 'center',
    gap: 10,
    paddingHorizontal: 10,
    paddingVertical: 8,
    borderWidth: 1.5,
    borderRadius: 14,
    overflow: 'hidden',
  },
  pressed: { opacity: 0.8 },
  bar: { flex: 1 },
  marker: { width: 20, height: 20, borderWidth: 1.5, alignItems: 'center', justifyContent: 'center' },
  text: { flex: 1, minWidth: 0 },
  /** As wide before the first vote: the choice would break anew, and move what one reads below. */
  share: { minWidth: 36, textAlign: 'right' },
  footer: { flexDirection: 'row', alignItems: 'center', gap: 10 },
});
