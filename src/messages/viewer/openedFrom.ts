import { Dimensions, type View } from 'react-native';
import { wait } from '@/core/wait';

export type Frame = { x: number; y: number; width: number; height: number };

/** The picture that was tapped last: the viewer grows out of it, and goes back into it. */
export const openedFrom: { current: View | null } = { current: null };

const MEASURED_MS = 60;

/** Where it stands in the window now; null when it can't be seen there any more. */
export function openedFromFrame(): Promise<Frame | null> {
  const measured = new Promise<Frame | null>((resolve) => {
    const view = openedFrom.current;
    if (!view) return resolve(null);
    view.measureInWindow((x, y, width, height) => {
      const window = Dimensions.get('window');
      const isSeen = width > 0 && height > 0 && y + height > 0 && y < window.height;
      resolve(isSeen ? { x, y, width, height } : null);
    });
  });
  // A phone may never answer for a view that is gone.
  return Promise.race([measured, wait(MEASURED_MS).then(() => null)]);
}
