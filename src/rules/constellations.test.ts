/*
 * Checks tag cleaning, milestones, nebula gates and the accent fallback by calling each function
 * directly. Rows of inputs and expected results drive the first three. The tests share no state
 * beyond two constant gates, so their order doesn't matter.
 */
import { accentOf } from './constellationColors';
import { cleanTag, milestoneReached } from './constellations';
import { canSeeNebula, type Gate } from './gates';

// In '# chill' the space behind the sign survives as the first character, which must be a letter
// or digit, hence null.
test.each([
  ['#Co-op', 'co-op'],
  ['  ##Raids  ', 'raids'],
  ['# chill', null],
  ['rock & roll', 'rock & roll'],
  ['a_b', null],
  ['hello!', null],
  ['x'.repeat(20), 'x'.repeat(20)],
  ['x'.repeat(21), null],
])('the tag "%s"', (typed, tag) => expect(cleanTag(typed)).toBe(tag));

// From 40 to 120 both 50 and 100 are passed, and the larger counts.
test.each([
  [9, 10, 10],
  [10, 10, null],
  [40, 120, 100],
  [999, 5000, 1000],
  [1000, 2000, null],
])('from %i to %i members', (before, after, milestone) =>
  expect(milestoneReached(before, after)).toBe(milestone),
);

const open: Gate = { visibility: 'everyone', roleIds: ['x'] };
const forNight: Gate = { visibility: 'roles', roleIds: ['night'] };
test.each<[string, boolean, string[], Gate | null, Gate | null, boolean]>([
  ['no gates', false, [], null, null, true],
  ['open gates that name roles', false, [], open, open, true],
  ['a role of the nebula', false, ['night'], forNight, open, true],
  ['without that role', false, ['day'], forNight, open, false],
  ['shut by the category', false, ['night'], open, { visibility: 'roles' }, false],
  ['a manager', true, [], forNight, { visibility: 'roles' }, true],
])('seeing a nebula: %s', (_, manages, roles, nebula, category, seen) =>
  expect(canSeeNebula(manages, new Set(roles), nebula, category)).toBe(seen),
);

test('an accent that is none is gold', () => {
  expect([{ accent: 'mint' }, { accent: 'green' }, {}].map((one) => accentOf(one).name)).toEqual([
    'Mint',
    'Firefly gold',
    'Firefly gold',
  ]);
});
