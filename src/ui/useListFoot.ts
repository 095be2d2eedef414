import { useKeyboardHeight } from '@/platform/keyboardHeight';
import { useTabTip } from './layout';

/**
 * How much a list above the tab bar leaves free at its end, at least so much, and room for the tip that may stand there:
 * while one searches, the phone's keyboard lies over it, and who was found last would stay behind that.
 */
export const useListFoot = (least: number) =>
  Math.max(least + useTabTip((s) => s.height), useKeyboardHeight());
