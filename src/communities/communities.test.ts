/*
 * Checks the rules behind the night side's navigation by calling their functions directly with
 * small plain objects; nothing is rendered. They cover turning between constellations, the order
 * of the strip, the nebula opened first, and the screens that lie beneath another one or go away
 * with a constellation. Most cases are rows of a table, with the expected result last.
 */
import type { ConstellationCard, ConstellationDetail, Nebula } from '@/core/constellationRecords';
import { firstNebula } from './home/shownNebula';
import { stripList } from './home/strip';
import { swipeStep } from './home/swipes';
import { withoutConstellation } from './useRemoval';
import { wayTo } from './WithWayBack';

// Moving left is negative and steps forward by 1, moving right steps back by 1. Either distance or
// speed is enough: 60 at a speed of 100 does nothing, while only 31 at 901 turns.
test.each([
  ['a quick flick to the left', -50, -1000, 1],
  ['a slow drag to the left', -80, 0, 1],
  ['a short slow drag', 60, 100, 0],
  ['a slow drag to the right', 80, 0, -1],
  ['a quick flick to the right', 31, 901, -1],
])('%s turns to another constellation or not', (_, translationX, velocityX, expected) => {
  expect(swipeStep({ translationX, velocityX })).toBe(expected);
});

test('a constellation joined a moment ago stands first, and only once', () => {
  const cards = [{ id: 'a' }, { id: 'b' }] as ConstellationCard[];
  // The second argument is the constellation being shown. It's put in front only if the cards
  // don't have it yet.
  const names = (id: string) => stripList(cards, { id } as ConstellationDetail).map((entry) => entry.id);
  expect([names('new'), names('b')]).toEqual([
    ['new', 'a', 'b'],
    ['a', 'b'],
  ]);
  // `toBe` asks for the very same array, not an equal copy.
  expect(stripList(cards)).toBe(cards);
});

// Each entry is kind, position and, if there are any, mentions. In the first case two texts have a
// mention, and the lower position wins over the order in the list. In the second, a forum's 3
// mentions don't count against a text.
test.each([
  [
    'where somebody named me',
    [
      ['text', 0],
      ['text', 2, 1],
      ['text', 1, 1],
    ],
    2,
  ],
  [
    'the first talk',
    [
      ['forum', 0, 3],
      ['text', 2],
      ['text', 1],
    ],
    2,
  ],
  [
    'whatever there is',
    [
      ['voice', 1],
      ['forum', 0],
    ],
    0,
  ],
  ['nothing', [], undefined],
] as const)('without a pick, a constellation opens at %s', (_, kinds, expected) => {
  // The id is the place in the list, so the expected 2 means the third entry.
  const nebulas = kinds.map(([kind, position, mentionCount = 0], at) => ({
    id: at,
    kind,
    position,
    mentionCount,
  }));
  expect(firstNebula({ nebulas: nebulas as unknown as Nebula[] })?.id).toBe(expected);
});

describe('the night side without a constellation', () => {
  // The key shows that the dashboard's own entry is kept. Where there was none, the expected one
  // is new and has no key.
  const dashboard: { name: string; key: string; params?: object } = { name: 'index', key: 'first' };
  const home = (cid: string) => ({ name: '[cid]/index', params: { cid } });
  const settings = (cid: string) => ({ name: '[cid]/settings', params: { cid } });
  test.each([
    ['deep inside', [dashboard, home('a'), settings('a')], [dashboard]],
    ['deep inside, and another beneath', [dashboard, home('b'), home('a')], [dashboard]],
    ['opened without the dashboard', [home('a'), settings('a')], [{ name: 'index' }]],
    ['opened by a link', [{ ...dashboard, params: { cid: 'a' } }, home('a')], [dashboard]],
    ['in another one', [dashboard, home('a'), home('b')], [dashboard, home('b')]],
  ])('%s', (_, routes, left) => {
    // Removal always leaves a dashboard at the bottom and the last route in front. Params that
    // named the lost constellation are gone from it, and homes of others stay only if one of them
    // was in front.
    expect(withoutConstellation({ index: routes.length - 1, routes }, 'a')).toEqual({
      index: left.length - 1,
      routes: left,
    });
  });
});

test.each([
  ['thread/[tid]', false, ['[cid]/index', '[cid]/nebula/[nid]']],
  ['thread/[tid]', true, ['[cid]/index']],
  ['nebula/[nid]', false, ['[cid]/index']],
  // It shows in its constellation's home instead.
  ['nebula/[nid]', true, []],
  ['index', false, []],
])('the way back from %s, wide: %s, leads through %j', (name, wide, expected) => {
  // The way holds only what lies between the dashboard and the opened screen, neither of which is
  // part of it.
  const way = wayTo({ name: `[cid]/${name}`, params: { cid: 'c', nid: 'n' } }, wide);
  expect(way.map((screen) => screen.name)).toEqual(expected);
});
