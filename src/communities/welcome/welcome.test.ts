import type { ConstellationDetail, Role } from '@/core/constellationRecords';
import { needsWelcome, opensWith, stepsOf } from './welcome';

const role = (id: string, selfAssign: boolean) => ({ id, selfAssign }) as Role;
const detail = (about: object) =>
  ({
    welcomedAt: null,
    welcome: { screen: true },
    me: { owner: false },
    roles: [role('admin', false)],
    ...about,
  }) as ConstellationDetail;

test.each([
  ['somebody new', {}, true],
  ['who was greeted', { welcomedAt: '2030-05-01T12:00:00Z' }, false],
  ['the owner', { me: { owner: true } }, false],
  ['nobody, where it is off', { welcome: { screen: false } }, false],
  ['somebody new, where nothing is said of it', { welcome: undefined }, true],
  ['nobody, where the server knows of no welcome', { welcomedAt: undefined }, false],
])('%s', (_, about, expected) => {
  expect(needsWelcome(detail(about))).toBe(expected);
});

const picked = { roles: [role('racer', true)] };

test.each([
  ['only tells about itself', {}, ['about']],
  ['has rules', { rules: ['Be kind.'] }, ['about', 'rules']],
  ['has roles to pick', { rules: ['Be kind.'], ...picked }, ['about', 'rules', 'roles']],
  ['gives roles for answers', { ...picked, onboarding: { enabled: true, questions: [] } }, ['about']],
])('the steps of one that %s', (_, about, expected) => {
  expect(stepsOf(detail(about))).toEqual(expected);
});

test('what two roles open is named once, in the order of the picks', () => {
  const unlocks = { a: ['pit-lane', 'garage'], b: ['garage', 'track'] };
  expect(opensWith(unlocks, ['b', 'a'])).toEqual(['garage', 'track', 'pit-lane']);
});
