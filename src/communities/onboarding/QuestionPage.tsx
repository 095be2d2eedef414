/*
 * Lays out one onboarding question: a progress bar, a heading with a hint on how to answer, and
 * the cards to pick from. It holds no state: `picked` and `onPick` go straight through to
 * `QuestionCards`, and moving from question to question is left to the caller.
 */
import { StyleSheet, View } from 'react-native';
import type { OnboardingQuestion } from '@/core/constellationRecords';
import { Text } from '@/ui/controls';
import { Caps } from '@/ui/night/Caps';
import { N } from '@/ui/night/palette';
import { StepTitle } from '../welcome/StepTitle';
import { pickHint } from './onboarding';
import { QuestionCards } from './QuestionCards';

type Props = {
  question: OnboardingQuestion;
  /** From 1. */
  number: number;
  /**
   * Counts the questions alone, while the bar draws one part more. With `count` 3 and `number` 2
   * there are four parts, of which those at 0 and 1 are amber; on question 3 the fourth is still
   * plain.
   */
  count: number;
  picked: string[];
  onPick: (picked: string[]) => void;
};

export const QuestionPage = ({ question, number, count, picked, onPick }: Props) => (
  <>
    <View accessible role="img" accessibilityLabel={`Question ${number} of ${count}`} style={styles.bar}>
      {/* The last part stands for what comes after the questions. */}
      {Array.from({ length: count + 1 }, (_, at) => (
        // biome-ignore lint/suspicious/noArrayIndexKey: a part is its place
        <View key={at} style={[styles.part, at < number && { backgroundColor: N.amber }]} />
      ))}
    </View>
    <View style={styles.head}>
      <Caps>{`QUESTION ${number} OF ${count}`}</Caps>
      <StepTitle text={question.title} />
      <Text size={14} tone="muted">
        {`${pickHint(question)} ${question.required ? '' : 'You can skip this. '}You can change this later.`}
      </Text>
    </View>
    <QuestionCards q={question} picked={picked} onPick={onPick} />
  </>
);

const styles = StyleSheet.create({
  bar: { flexDirection: 'row', gap: 6 },
  part: { flex: 1, height: 5, borderRadius: 3, backgroundColor: N.line2 },
  head: { gap: 6, paddingTop: 10, paddingBottom: 4 },
});
