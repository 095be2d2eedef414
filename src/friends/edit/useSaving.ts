/*
 * Runs one save from the name check to leaving the editor. It waits for pictures, sends the
 * patches the form has worked out, and then decides by two questions: whether the editor is still
 * in front, and whether the edits in the store are still those that were sent.
 */
import { useNavigation } from 'expo-router';
import { useState } from 'react';
import { Keyboard } from 'react-native';
import { displayNameProblem } from '@/rules';
import { inform } from '@/ui/overlays';
import { useBusy } from '@/ui/useBusy';
import { forgetEdits, picturesAreReady, useProfileEdits } from './profileEdits';
import { saveProfile } from './saveProfile';
import type { ProfileForm } from './useProfileForm';

/** Saves what was changed, and leaves when all of it is saved. */
export function useSaving({ now, changes, profile }: ProfileForm, leave: () => void) {
  const navigation = useNavigation();
  const { busy, run } = useBusy();
  const [problem, setProblem] = useState<string | null>(null);

  const save = async () => {
    const wrongName = displayNameProblem(now.displayName.trim());
    setProblem(wrongName);
    if (wrongName) return;
    Keyboard.dismiss();
    let sent: object = {};
    let answer: { problem: string | null } | undefined;
    const isHere = await run(async () => {
      await picturesAreReady();
      // Read after the wait: changes stems from a render that may be older than the picture just
      // finished.
      const edits = useProfileEdits.getState();
      sent = edits;
      answer = { problem: await saveProfile({ ...changes, header: edits.header, photo: edits.photo }) };
      return navigation.isFocused();
    });
    // Unset when the callback above didn't get as far as an answer.
    if (!answer) return;
    // Discarded meanwhile, or somebody else's by now.
    const isOver = useProfileEdits.getState() !== sent;
    // Compare before this line, as it puts a new object into the store.
    if (answer.problem !== null && !isOver) useProfileEdits.setState({ isUnsure: true });
    setProblem(answer.problem);
    if (isHere && answer.problem === null) leave();
    if (!isHere && !isOver) afterwards(answer.problem);
  };

  /** Something else was opened meanwhile. */
  function afterwards(problem: string | null) {
    if (problem !== null) return inform("Couldn't save your profile", problem);
    forgetEdits();
    profile.reload();
  }

  return { busy, problem, save };
}
