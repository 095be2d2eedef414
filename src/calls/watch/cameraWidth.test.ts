/*
 * Works back from a camera's width to how many are seen in the room, and compares that with what
 * was meant.
 */
import { cameraWidth, FULL, GAP, SMALL } from './cameraWidth';

test.each([
  ['two', 213, 2, FULL, 2],
  ['three on a usual phone', 213, 3, FULL, 3],
  ['three on a small one', 183, 3, SMALL, 3],
  ['four on a big one', 235, 4, FULL, 4],
  ['half of the fourth on a small one', 183, 4, SMALL, 3.5],
  ['half of the fourth of many', 235, 9, FULL, 3.5],
])('beside a film one sees %s', (_, room, count, most, seen) => {
  const step = cameraWidth(room, count, most) + GAP;
  // The last camera needs no gap behind it, so one is added to the room.
  const whole = Math.min(count, Math.floor((room + GAP) / step));
  // The part of the next camera that still shows: in 183 with four, the width is 45, and 183 − 3 ×
  // 53 leaves 24, about half.
  const cut = whole < count ? (room - whole * step) / (step - GAP) : 0;
  expect(whole + cut).toBeCloseTo(seen, 1);
});
