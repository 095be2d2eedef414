import { use } from 'react';
import { confirm } from './overlays';
import { useBack } from './useBack';
import { InFrontContext } from './useWhileSeen';

/** The way back from a form: it asks first when something would be lost. */
export function useAskToLeave(isChanged: boolean, leave: () => void): () => Promise<void> {
  const back = async () => {
    const sure =
      !isChanged || (await confirm({ title: 'Discard changes?', confirmLabel: 'Discard', danger: true }));
    if (sure) leave();
  };
  useBack(back, use(InFrontContext) && isChanged);
  return back;
}
