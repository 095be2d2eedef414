/*
 * Checks the cell sizes and column counts of gridLayout, first without cameras and then with them.
 * Both tables derive landscape from the area being wider than high.
 */
import { gridLayout } from './gridLayout';

// What a phone leaves between the header and the controls.
const UPRIGHT = { width: 390, height: 559 };
const SIDEWAYS = { width: 750, height: 233 };

// Two upright: 559 less both insets is 539, and (539 - 8) / 2 gives 265.5. Five sideways reach at
// most 102.5 in height, below 110, so the fixed four columns apply.
test.each([
  ['one fills the area', 1, UPRIGHT, { columns: 1, w: 370, h: 539 }],
  ['two stand one above the other', 2, UPRIGHT, { columns: 1, w: 370, h: 265.5 }],
  ['four', 4, UPRIGHT, { columns: 2, w: 181, h: 265.5 }],
  ['nine', 9, UPRIGHT, { columns: 3, w: 118, h: 174.33 }],
  ['thirteen scroll', 13, UPRIGHT, { columns: 3, w: 118, h: 153.4 }],
  ['three sideways', 3, SIDEWAYS, { columns: 3, w: 238, h: 213 }],
  [
    'five sideways are too small either way, so they scroll',
    5,
    SIDEWAYS,
    { columns: 4, w: 176.5, h: 132.375 },
  ],
  ['nobody yet', 0, UPRIGHT, { columns: 1, w: 370, h: 539 }],
  [
    'of two that are as good, the one with fewer columns',
    2,
    { width: 420, height: 420 },
    { columns: 1, w: 400, h: 196 },
  ],
])('%s', (_, count, area, cell) => {
  const { columns, w, h } = gridLayout(area, count, area.width > area.height);
  expect({ columns, w, h: Math.round(h * 1000) / 1000 }).toEqual({
    ...cell,
    h: expect.closeTo(cell.h, 1),
  });
});

// Three at 412 by 711: one column scores 110 + 168.75, two score 110 + 192 and win. Without
// cameras it would be 225 against 192.
test.each([
  ['three on a wider phone: whole faces instead of strips', 3, { width: 412, height: 711 }, 2],
  ['two', 2, { width: 412, height: 711 }, 1],
  ['seven on a small phone still fit', 7, { width: 360, height: 524 }, 2],
  ['three sideways', 3, SIDEWAYS, 3],
])('with cameras, %s', (_, count, area, columns) => {
  expect(gridLayout(area, count, area.width > area.height, true).columns).toBe(columns);
});
