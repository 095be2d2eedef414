/*
 * Checks that a tap is stray only if it comes soon after another, close by, and meets something
 * else.
 */
import { isStray } from './secondTap';

const at = (x: number, ms: number, thing: string) => ({ thing, x, y: 0, at: ms });

beforeEach(() => {
  // The last touch outlives each test. This one lies 500 away, so the next can't count as second.
  isStray(at(500, 0, 'Somewhere else'));
});

test.each([
  ['quickly, in the same place', at(10, 340, 'Video call'), true],
  ['on what is still there', at(10, 100, 'Profile'), false],
  ['somewhere else', at(25, 100, 'Video call'), false],
  ['a little later', at(0, 360, 'Video call'), false],
])('a second tap %s', (_, second, expected) => {
  expect(isStray(at(0, 0, 'Profile'))).toBe(false);
  expect(isStray(second)).toBe(expected);
});

test('whoever goes on tapping presses nothing new until they pause', () => {
  isStray(at(0, 0, 'Profile'));
  // Each stray tap starts the 350 ms anew: 900 comes 300 after 600, but 1300 comes 400 after 900.
  expect([300, 600, 900, 1300].map((ms) => isStray(at(0, ms, 'Video call')))).toEqual([
    true,
    true,
    true,
    false,
  ]);
});
