import { use } from 'react';
import { type Unsaved, useAskToClose } from './unsavedForms';
import { useBack } from './useBack';
import { InFrontContext } from './useWhileSeen';

/** The way back from a screen, or from a form that is only a part of one. */
export function useAskToLeave(unsaved: Unsaved, leave: () => void): () => Promise<void> {
  const back = useAskToClose(unsaved, leave);
  useBack(back, use(InFrontContext) && Boolean(unsaved));
  return back;
}
