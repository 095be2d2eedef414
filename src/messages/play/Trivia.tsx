/*
 * Draws a trivia game in a message: the open question with its choices while it runs, and the
 * ranked scores when it's over. Who has answered is read from the game's picks, while what the
 * viewer chose is remembered here, because the game doesn't tell it before the answer is shown. A
 * press stores the choice and sends it through `play`; it's marked as the viewer's once the game
 * lists their pick. The host moves everybody on by revealing the answer, after which the next
 * question shows the last answer above it.
 */
import { useState } from 'react';
import { StyleSheet, View } from 'react-native';
import { type TriviaGame, triviaScores } from '@/rules';
import { Text, TextButton } from '@/ui/controls';
import { Settled } from '@/ui/Settled';
import { useTheme } from '@/ui/theme';
import { shortName, useNamed } from '../names';
import { useSurroundings } from '../surroundings';
import type { GameProps } from './GameCard';
import { MoveButton } from './MoveButton';

export function Trivia({ game, busy, play, onLongPress }: GameProps<TriviaGame>) {
  const { meId, members, canAct } = useSurroundings();
  const { questions, current, picks, host, over } = game;
  // The server keeps everybody's choice to itself until the answer is shown, mine too.
  const [mine, setMine] = useState({ question: -1, choice: -1 });
  // Undefined when `current` is past the last question, which shows the scores just as `over`
  // does. The return below has to stay after the hooks, since they must run in the same order on
  // every render.
  const open = questions[current];
  if (over || !open) return <Scores game={game} />;
  // Picks of earlier questions stay in the list, so they are filtered out. As a set, it counts a
  // person once.
  const answered = new Set(picks.filter(({ question }) => question === current).map(({ userId }) => userId));
  // Taken from the game and not from `mine`, so a choice that never arrived leaves the question
  // open for another try.
  const hasAnswered = answered.has(meId);
  // The question is stored with the choice, so that choice 2 of one question isn't marked in the
  // next. After the card has been mounted anew `mine` is back at -1: the answer is still locked
  // in, but no choice is marked.
  const choose = (choice: number) => {
    setMine({ question: current, choice });
    play({ question: current, choice });
  };
  // Counts the members without a pick instead of subtracting one number from the other. With three
  // members, and picks from one of them and from somebody who isn't a member, it's 2 and not 1.
  const waiting = members.filter(({ id }) => !answered.has(id)).length;
  // The host may show the answer as soon as one person has answered, whether or not they have done
  // so themselves. The button stays in place while a move is under way, but a press then does
  // nothing.
  return (
    <>
      {current > 0 && <LastAnswer of={questions[current - 1]} />}
      <View style={styles.line}>
        <Progress of={questions.length} current={current} />
        <Text size={12} tone="faint">
          {open.category}
        </Text>
      </View>
      <Text display size={16}>
        {open.q}
      </Text>
      {/* The host shows the answer when they like: who is just about to give theirs mustn't give it to the next question. */}
      <Settled at={current} style={[styles.choices, hasAnswered && styles.answered]}>
        {open.choices.map((text, choice) => (
          <Choice
            // biome-ignore lint/suspicious/noArrayIndexKey: the server knows a choice by its place
            key={choice}
            letter={'ABCD'[choice] ?? ''}
            text={text}
            isMine={hasAnswered && mine.question === current && mine.choice === choice}
            playing={canAct}
            onPress={canAct && !busy && !hasAnswered ? () => choose(choice) : undefined}
            onLongPress={onLongPress}
          />
        ))}
      </Settled>
      <View style={styles.line}>
        <Text accessibilityLiveRegion="polite" size={12} tone="faint" style={styles.text}>
          {!hasAnswered
            ? `${answered.size} answered`
            : waiting > 0
              ? `Answer locked in · waiting for ${waiting} more`
              : 'Answer locked in'}
        </Text>
        {meId === host && canAct && answered.size > 0 && (
          <TextButton compact label="Show answer" onPress={() => !busy && play({ reveal: true })} />
        )}
      </View>
    </>
  );
}

/**
 * A question that isn't there, or an answer that matches none of its choices, shows as "?".
 */
function LastAnswer({ of: question }: { of?: TriviaGame['questions'][number] }) {
  const { c } = useTheme();
  return (
    <View style={[styles.last, { backgroundColor: c.onlineSoft }]}>
      <Text size={13} tone="online">
        Last answer:{' '}
        <Text size={13} tone="online" weight="bold">
          {question?.choices[question.answer] ?? '?'}
        </Text>
      </Text>
    </View>
  );
}

function Progress({ of: count, current }: { of: number; current: number }) {
  const { c } = useTheme();
  return (
    <View role="img" accessibilityLabel={`Question ${current + 1} of ${count}`} style={styles.dots}>
      {Array.from({ length: count }, (_, at) => {
        // With five questions and `current` at 2, dots 0 and 1 are soft, dot 2 is in the accent
        // colour and the last two are grey lines' colour; the label says "Question 3 of 5",
        // counting from one.
        const backgroundColor = at < current ? c.accentSoft : at === current ? c.accent : c.line;
        // biome-ignore lint/suspicious/noArrayIndexKey: a dot is its place
        return <View key={at} style={[styles.dot, { backgroundColor }]} />;
      })}
    </View>
  );
}

type ChoiceProps = {
  letter: string;
  text: string;
  isMine: boolean;
  playing: boolean;
  onPress?: () => void;
  onLongPress: () => void;
};

/**
 * My own answer differs from the others by its border and fill alone, so it gets a spoken label
 * that says so.
 */
function Choice({ letter, text, isMine, playing, onPress, onLongPress }: ChoiceProps) {
  const { c } = useTheme();
  return (
    <MoveButton
      accessibilityLabel={isMine ? `${letter} ${text}, your answer` : undefined}
      playing={playing}
      onPress={onPress}
      onLongPress={onLongPress}
      style={({ pressed }) => [
        styles.choice,
        { borderColor: isMine ? c.accent : c.line },
        (isMine || (pressed && onPress)) && { backgroundColor: c.accentSoft },
      ]}
    >
      <View style={[styles.letter, { backgroundColor: c.surface }]}>
        <Text size={12} weight="bold" tone="muted">
          {letter}
        </Text>
      </View>
      <Text size={15} style={styles.text}>
        {text}
      </Text>
    </MoveButton>
  );
}

/** Everybody here who answered at all, the best first. */
function Scores({ game }: { game: TriviaGame }) {
  // People who answered but are no longer among the members are left out, both of the list and of
  // the comparison for the crown.
  const { meId, members } = useSurroundings();
  const scores = triviaScores(game);
  // The viewer comes first and is taken out of the members, so they appear once, whether or not
  // `members` contains them.
  const ids = [meId, ...members.map(({ id }) => id).filter((id) => id !== meId)];
  // A score of 0 belongs to somebody who answered and stays; undefined means no answer, and is
  // dropped. The sort is stable, so equal scores keep the order of `ids`, with the viewer ahead of
  // others on the same score.
  const ranked = ids
    .flatMap((id) => (scores[id] === undefined ? [] : [{ id, score: scores[id] }]))
    .sort((a, b) => b.score - a.score);
  // Everybody with the top score gets the crown. When nobody was right the top is 0, and the check
  // for a score above 0 keeps the crown from going to all of them.
  const top = ranked[0]?.score ?? 0;
  return (
    <>
      <Text display size={16}>
        Final scores
      </Text>
      <View role="list" style={styles.choices}>
        {ranked.map(({ id, score }) => (
          <Score
            key={id}
            userId={id}
            score={score}
            of={game.questions.length}
            won={score > 0 && score === top}
          />
        ))}
      </View>
    </>
  );
}

/**
 * `of` is the number of questions in the game, so 2 right out of 5 reads "2/5".
 */
type ScoreProps = { userId: string; score: number; of: number; won: boolean };

function Score({ userId, score, of: count, won }: ScoreProps) {
  const { c } = useTheme();
  const { meId } = useSurroundings();
  const name = useNamed((people) => shortName(people, userId, meId));
  return (
    <View role="listitem" style={[styles.score, { backgroundColor: won ? c.accentSoft : c.surface }]}>
      <Text size={15} numberOfLines={1} style={styles.text}>
        {won ? `${name} 👑` : name}
      </Text>
      <Text size={15} weight="bold">
        {score}/{count}
      </Text>
    </View>
  );
}

const styles = StyleSheet.create({
  line: { flexDirection: 'row', alignItems: 'center', justifyContent: 'space-between', gap: 10 },
  last: { alignSelf: 'flex-start', borderRadius: 14, paddingHorizontal: 12, paddingVertical: 6 },
  dots: { flexDirection: 'row', gap: 5 },
  dot: { width: 8, height: 8, borderRadius: 4 },
  choices: { gap: 6 },
  answered: { opacity: 0.7 },
  choice: {
    minHeight: 44,
    flexDirection: 'row',
    alignItems: 'center',
    gap: 10,
    paddingHorizontal: 10,
    paddingVertical: 8,
    borderWidth: 1.5,
    borderRadius: 14,
  },
  letter: { width: 22, height: 22, borderRadius: 11, alignItems: 'center', justifyContent: 'center' },
  text: { flex: 1, minWidth: 0 },
  score: {
    flexDirection: 'row',
    alignItems: 'center',
    gap: 10,
    paddingHorizontal: 12,
    paddingVertical: 9,
    borderRadius: 12,
  },
});
