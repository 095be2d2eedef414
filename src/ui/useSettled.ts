import { useSteady } from '@/core/useSteady';

const DOUBLE_TAP_MS = 350;

/**
 * False for a moment after something else has come into place. A double tap on what stood there before must not
 * press what nobody has seen yet. With `atOnce`, what is there from the beginning can be pressed: for the rows of a
 * list, which come up when the one above them goes.
 */
export function useSettled(inPlace: string | number, atOnce = false): boolean {
  return useSteady(inPlace, DOUBLE_TAP_MS, atOnce ? inPlace : null) === inPlace;
}
