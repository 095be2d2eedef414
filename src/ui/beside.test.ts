/*
 * Runs placeBeside through a table of pressed places and sheet heights in one fixed window,
 * comparing the exact corner it returns.
 */
import { placeBeside } from './beside';

/**
 * With the 380 wide sheet and its gap of 8, left ends at 1100 - 8 - 380 = 712, and a sheet 300
 * high starts at 800 - 8 - 300 = 492 or above.
 */
const room = { width: 1100, top: 0, bottom: 800 };

test.each([
  ['below a button, in line with it', { x: 440, y: 60, w: 40, h: 40 }, 300, { left: 440, top: 108 }],
  [
    'in line with the far edge at the right of the window',
    { x: 1050, y: 10, w: 40, h: 40 },
    300,
    { left: 710, top: 58 },
  ],
  ['above what stands low', { x: 440, y: 740, w: 40, h: 40 }, 300, { left: 440, top: 432 }],
  ['above the keyboard that covers it', { x: 440, y: 900, w: 40, h: 40 }, 300, { left: 440, top: 492 }],
  [
    'to the right where it is too tall for both',
    { x: 440, y: 300, w: 200, h: 100 },
    500,
    { left: 648, top: 292 },
  ],
  [
    'to the left of what stands at the right',
    { x: 800, y: 300, w: 280, h: 100 },
    500,
    { left: 412, top: 292 },
  ],
  ['inside the window in any case', { x: 10, y: 10, w: 1080, h: 780 }, 900, { left: 8, top: 8 }],
  ['in the middle after a shortcut', null, 300, { left: 360, top: 246 }],
])('a sheet opens %s', (_, pressed, height, expected) => {
  expect(placeBeside(pressed, height, room)).toEqual(expected);
});
