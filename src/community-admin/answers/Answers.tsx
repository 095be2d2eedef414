/*
 * Lets a member change what they answered when they joined, one question at a time in a sheet. The
 * cards show the stored answers from c, while picks holds the unsaved choice for the open
 * question, and write sends it and tells whether it was accepted. A constellation without
 * questions falls back to plain switches for the roles one may pick, and without such roles to a
 * line of text.
 */
import { useState } from 'react';
import { Pressable, StyleSheet, View } from 'react-native';
import { isAnswered } from '@/communities/onboarding/onboarding';
import { cx } from '@/core/api';
import type { OnboardingQuestion } from '@/core/constellationRecords';
import { isSame } from '@/core/keepSame';
import { roleIdsOf } from '@/core/roles';
import { useSession } from '@/core/session';
import { Text } from '@/ui/controls';
import { Card } from '@/ui/night/Card';
import { N } from '@/ui/night/palette';
import { useLastShown } from '@/ui/night/sheetMotion';
import { useStrongEdge } from '@/ui/night/useStrongEdge';
import { Section } from '../kit/Section';
import { ToggleRow } from '../kit/ToggleRow';
import type { TabProps } from './AnswersScreen';
import { ownRoles, rolesWith } from './browsing';
import { QuestionSheet } from './QuestionSheet';

/** What I answered to each question, to be changed. */
export function Answers({ c, busy, write }: TabProps) {
  const questions = c.onboarding?.questions ?? [];
  const answersTo = ({ id }: OnboardingQuestion) => c.me.onboarding?.answers[id] ?? [];
  // Holds the id, not the question, so that the question is looked up in the newest c at each
  // render. If it is gone from there, question becomes null and the sheet is told to hide.
  const [open, setOpen] = useState<string | null>(null);
  const [picks, setPicks] = useState<string[]>([]);
  const question = questions.find(({ id }) => id === open) ?? null;
  // Closing makes question null at once. The sheet is drawn from shown instead, so it still has a
  // question to display while visible is already false.
  const shown = useLastShown(question);
  const close = () => setOpen(null);

  // Judges the open question by the picks about to be sent and the others by their stored answers,
  // because c still holds the old answer at this point. With questions A and B and B open, isDone
  // needs A's stored answer and B's picks to pass isAnswered. The sheet closes only when write
  // returns true; after a failure it stays open with the picks intact.
  async function save({ id }: OnboardingQuestion) {
    // They count as answered here, too, and aren't asked again on the constellation's home.
    const isDone = questions.every((one) => isAnswered(one, one.id === id ? picks : answersTo(one)));
    if (await write(() => cx.answerOnboarding(c.id, { [id]: picks }, isDone))) close();
  }

  if (questions.length === 0) {
    if (ownRoles(c).length > 0) return <MyRoles c={c} busy={busy} write={write} />;
    return (
      <Text size={15} tone="muted">
        This constellation has no questions right now.
      </Text>
    );
  }
  return (
    <>
      {questions.map((one) => (
        <AnswerCard
          key={one.id}
          question={one}
          picked={answersTo(one)}
          onPress={() => {
            // Starts from the stored answer each time, so picks left over from another question or
            // from a sheet closed without saving don't carry over.
            setPicks(answersTo(one));
            setOpen(one.id);
          }}
        />
      ))}
      {shown && (
        <QuestionSheet
          q={shown}
          visible={question !== null}
          picked={picks}
          isChanged={!isSame(picks, answersTo(shown))}
          onPick={setPicks}
          busy={busy}
          onSave={() => save(shown)}
          onClose={close}
        />
      )}
    </>
  );
}

/** What I chose as I was welcomed. Where there are questions, their answers give the roles. */
function MyRoles({ c, busy, write }: TabProps) {
  const meId = useSession((s) => s.user?.id ?? '');
  // Read from c and not kept as state, so a switch shows the role as held only once the detail
  // says so.
  const held = roleIdsOf(c, meId);
  const roles = ownRoles(c);
  // Each switch sends the list that rolesWith makes from the present roles. All rows wait while
  // one change is under way, so that a second list isn't built from roles about to change.
  return (
    <Section title="Roles you pick yourself">
      <Card>
        {roles.map(({ id, name }) => (
          <ToggleRow
            key={id}
            label={name}
            value={held.includes(id)}
            waits={busy}
            last={id === roles.at(-1)?.id}
            onChange={(on) => write(() => cx.myRoles(c.id, rolesWith(c, meId, id, on)))}
          />
        ))}
      </Card>
    </Section>
  );
}

type CardProps = { question: OnboardingQuestion; picked: string[]; onPress: () => void };

function AnswerCard({ question: { title, answers }, picked, onPress }: CardProps) {
  const edge = useStrongEdge();
  // Goes through the answers, not the picks, so labels keep the question's order and picks without
  // a matching answer are skipped. With answers Art and Music, picking Music first still gives
  // "Art, Music".
  const labels = answers.filter(({ id }) => picked.includes(id)).map(({ label }) => label);
  // With no label left, the card reads "Not now".
  const answer = labels.join(', ') || 'Not now';
  return (
    <Pressable
      accessibilityRole="button"
      accessibilityLabel={`${title}: ${answer}. Change`}
      onPress={onPress}
      style={({ pressed }) => [styles.card, edge, pressed && { backgroundColor: N.card2 }]}
    >
      <View style={styles.texts}>
        <Text size={15} weight="bold">
          {title}
        </Text>
        <Text size={14} tone="muted">
          {answer}
        </Text>
      </View>
      <Text size={14} weight="bold" tone="accent">
        Change
      </Text>
    </Pressable>
  );
}

const styles = StyleSheet.create({
  card: {
    minHeight: 64,
    paddingHorizontal: 14,
    paddingVertical: 12,
    flexDirection: 'row',
    alignItems: 'center',
    gap: 12,
    borderRadius: 18,
    borderWidth: 1,
    borderColor: N.line2,
    backgroundColor: N.card,
  },
  texts: { flex: 1, minWidth: 0, gap: 3 },
});
