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

/** The same, but for Escape alone: who goes back while something shows by itself means the screen. */
export function useEscape(close: () => void, wanted = true) {
  const run = useEffectEvent(close);
  useKeyCommand('escape', close, wanted, 1);
  useEffect(() => {
    if (!wanted) return;
    return onSystemBack((byEscape) => {
      if (byEscape) run();
      return byEscape;
    });
  }, [wanted]);
}
