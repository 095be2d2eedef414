import { useKeyboardHeight } from '@/platform/keyboardHeight';

/**
 * How much a list above the tab bar leaves free at its end, at least so much: while one searches, the phone's keyboard
 * lies over it, and who was found last would stay behind that.
 */
export const useListFoot = (least: number) => Math.max(least, useKeyboardHeight());
