import { useNavigation } from 'expo-router';
import { useState } from 'react';
import { Keyboard } from 'react-native';
import { displayNameProblem } from '@/rules';
import { inform } from '@/ui/overlays';
import { useBusy } from '@/ui/useBusy';
import { forgetEdits, useProfileEdits } from './profileEdits';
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
    const sent = useProfileEdits.getState();
    let answer: { problem: string | null } | undefined;
    const isHere = await run(async () => {
      answer = { problem: await saveProfile(changes) };
      return navigation.isFocused();
    });
    if (!answer) return;
    setProblem(answer.problem);
    if (!isHere) afterwards(answer.problem, sent);
    else if (answer.problem === null) leave();
  };

  /** Something else was opened meanwhile. What was discarded, or belongs to somebody else by now, is over. */
  function afterwards(problem: string | null, sent: object) {
    if (useProfileEdits.getState() !== sent) return;
    if (problem !== null) return inform("Couldn't save your profile", problem);
    forgetEdits();
    profile.reload();
  }

  return { busy, problem, save };
}
