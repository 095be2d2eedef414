const DOUBLE_TAP_MS = 350;
/** A finger that taps twice comes down again so near. */
const NEAR = 24;

/** `at` is when it happened, in ms. The app may hear of it later, while it still draws what the tap before has opened. */
type Touch = { thing: unknown; x: number; y: number; at: number };

let last: Touch | undefined;

/**
 * Asked for each touch: whether it follows another one at once, in the same place, and meets something else than that
 * did. Nobody has seen that yet, so it isn't meant for it.
 */
export function isStray(touch: Touch): boolean {
  const isSecond =
    last && touch.at - last.at < DOUBLE_TAP_MS && Math.hypot(touch.x - last.x, touch.y - last.y) < NEAR;
  const thing = isSecond ? last?.thing : touch.thing;
  last = { ...touch, thing };
  return touch.thing !== thing;
}
