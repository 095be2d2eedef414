import { useNavigation } from 'expo-router';
import { useEffect, useRef } from 'react';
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
