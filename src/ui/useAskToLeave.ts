import { use } from 'react';
import { askToDiscard } from './unsavedForms';
import { useBack } from './useBack';
import { InFrontContext } from './useWhileSeen';

/** The way back from a form: it asks first when something would be lost. */
export function useAskToLeave(isChanged: boolean, leave: () => void): () => Promise<void> {
  const back = async () => {
    if (!isChanged || (await askToDiscard())) leave();
  };
  useBack(back, use(InFrontContext) && isChanged);
  return back;
}
