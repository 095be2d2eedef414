/*
 * Checks who is greeted, which steps they get and what roles open, on bare records with no server.
 * The last test runs two signed-in clients against a local service, to see how a late answer to
 * the welcome meets a newer change.
 */
import type { ConstellationDetail, Role } from '@/core/constellationRecords';
import { eventually, localService } from '../../../test/client';
import { needsWelcome, opensWith, stepsOf } from './welcome';

const { steer, signIn, calls } = localService();

const role = (id: string, selfAssign: boolean) => ({ id, selfAssign }) as Role;
/**
 * By default somebody who is to be greeted. What a case gives comes last and wins, even when it is
 * undefined.
 */
const detail = (about: object) =>
  ({
    welcomedAt: null,
    welcome: { screen: true },
    me: { owner: false },
    roles: [role('admin', false)],
    ...about,
  }) as ConstellationDetail;

// Null means not greeted yet; undefined means that the server doesn't say, and then nobody is
// greeted.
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

// The admin role can't be picked, so it adds no step. In the last case racer could be, but enabled
// questions empty the list.
test.each([
  ['only tells about itself', {}, ['about']],
  ['has rules', { rules: ['Be kind.'] }, ['about', 'rules']],
  ['has roles to pick', { rules: ['Be kind.'], ...picked }, ['about', 'rules', 'roles']],
  ['gives roles for answers', { ...picked, onboarding: { enabled: true, questions: [] } }, ['about']],
])('the steps of one that %s', (_, about, expected) => {
  expect(stepsOf(detail(about))).toEqual(expected);
});

// b gives garage and track, then a adds pit-lane; its garage is there already.
test('what two roles open is named once, in the order of the picks', () => {
  const unlocks = { a: ['pit-lane', 'garage'], b: ['garage', 'track'] };
  expect(opensWith(unlocks, ['b', 'a'])).toEqual(['garage', 'track', 'pit-lane']);
});

test('what changes while I am welcomed stays so', async () => {
  const { constellations } = await steer<{ constellations: [string] }>('seed', {
    people: [{ username: 'host' }, { username: 'guest' }],
    constellations: [{ name: 'Yard', owner: 'host', members: { guest: [] } }],
  });
  const [cid] = constellations;
  const [host, guest] = [await signIn('host'), await signIn('guest')];
  await guest.loadDetail(cid);
  const color = () => guest.useCx.getState().details[cid]?.color;
  const asked = await calls();
  // Holds the answer to the welcome back, so that it arrives after the host's change.
  await steer('answer', { method: 'POST', path: '/constellations/*/welcome', late: true, hold: 'late' });
  const welcomed = guest.finishWelcome(cid, true, []);
  // The colour may change only once the request has been made, or there would be no older answer
  // to test.
  await eventually(async () => expect(await asked()).toHaveLength(1));
  await host.cx.update(cid, { color: 'violet' });
  // The guest has the new colour before the held answer is let go, which must not bring the old
  // one back.
  await guest.loadDetail(cid);
  await steer('release', { hold: 'late' });
  await welcomed;
  await eventually(() => expect(color()).toBe('violet'));
});
