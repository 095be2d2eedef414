import { useIsFocused, useNavigation } from 'expo-router';
import { useEffect, useEffectEvent, useRef } from 'react';
import { onSystemBack } from '@/platform/systemBack';
import { useKeyCommand } from '@/ui/keyCommands';
import { dismissTopOverlay } from '@/ui/overlays';
import { goBack } from '@/ui/Screen';
import { forgetEdits } from './profileEdits';

/** Leaves the editor, once. What was changed goes when it is out of sight. */
export function useLeaving() {
  const navigation = useNavigation();
  const isDone = useRef(false);
  useEffect(
    () => () => {
      if (isDone.current) forgetEdits();
    },
    [],
  );
  return () => {
    if (isDone.current || !navigation.isFocused()) return;
    isDone.current = true;
    // While it was being saved, somebody may have been asked whether to discard it.
    dismissTopOverlay();
    goBack();
  };
}

/** The phone's back button asks as the one in the header does, and so does a keyboard's Escape. */
export function useSystemBack(isChanged: boolean, cancel: () => void) {
  const asks = useIsFocused() && isChanged;
  const back = useEffectEvent(cancel);
  useKeyCommand('escape', cancel, asks);
  useEffect(() => {
    if (!asks) return;
    return onSystemBack(() => {
      back();
      return true;
    });
  }, [asks]);
}
