import { useEffect, useEffectEvent } from 'react';
import { onSystemBack } from '@/platform/systemBack';
import { useKeyCommand } from './keyCommands';

/** As long as it's wanted, the phone's back button and a keyboard's Escape do this instead of leaving the screen. */
export function useBack(back: () => void, wanted = true) {
  const go = useEffectEvent(back);
  useKeyCommand('escape', back, wanted);
  useEffect(() => {
    if (!wanted) return;
    return onSystemBack(() => {
      go();
      return true;
    });
  }, [wanted]);
}
