import { Dimensions, type View } from 'react-native';
import { wait } from '@/core/wait';
import { placeOf } from '@/platform/placeOf';

export type Frame = { x: number; y: number; width: number; height: number };

/** The picture that was tapped last: the viewer grows out of it, and goes back into it. */
export const openedFrom: { current: View | null } = { current: null };

const MEASURED_MS = 60;

/** Where it stands in the window now; null when it can't be seen there any more. */
export function openedFromFrame(): Promise<Frame | null> {
  const view = openedFrom.current;
  if (!view) return Promise.resolve(null);
  const measured = placeOf(view).then(({ x, y, w, h }) => {
    const isSeen = w > 0 && h > 0 && y + h > 0 && y < Dimensions.get('window').height;
    return isSeen ? { x, y, width: w, height: h } : null;
  });
  // A phone may never answer for a view that is gone.
  return Promise.race([measured, wait(MEASURED_MS).then(() => null)]);
}
