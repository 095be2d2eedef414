/*
 * Follows a session through its life: kept or not, restored, ended, and raced by late answers.
 * Opening a second client over the same localStorage plays the next start of the app, so storage
 * is emptied before each test. The first tests need no server; the last group logs in at a local
 * service, which `steer` tells to give a chosen answer or to hold one back until it is released.
 */
import { eventually, localService, openClient } from '../../test/client';
import type { SessionUser } from './records';
import { wait } from './wait';

const MAYA: SessionUser = {
  id: 'u1',
  username: 'maya',
  displayName: 'Maya',
  avatarVersion: null,
  restricted: false,
};

const saved = () => [localStorage.getItem('session.token'), localStorage.getItem('session.user')];

/** The keystore refuses that many reads, as it does while the phone is locked. */
function lockStorage(reads: number) {
  // The count is shared by all keys. One try of `restoreSession` reads the token and the user, so
  // it uses up two.
  const { getItem } = localStorage;
  let left = reads;
  localStorage.getItem = (key) => {
    if (left-- > 0) throw new Error('locked');
    return getItem(key);
  };
  return () => {
    localStorage.getItem = getItem;
  };
}

beforeEach(() => localStorage.clear());

test('a kept session comes back at the next start, another one leaves nothing', async () => {
  const first = openClient('');
  await first.startSession('t1', MAYA, true);
  const next = openClient('');
  expect(next.useSession.getState().status).toBe('starting');
  await next.restoreSession();
  expect(next.useSession.getState()).toMatchObject({ status: 'signedIn', token: 't1', user: MAYA });
  await next.startSession('t2', MAYA, false);
  // Starting without `keep` writes null to both keys, which also removes what the session before
  // had saved.
  expect(saved()).toEqual([null, null]);
  // `setUser` starts a save without awaiting it. That save looks for a stored token first, finds
  // none and writes no user.
  next.useSession.getState().setUser({ ...MAYA, displayName: 'M' });
  await Promise.resolve();
  expect(saved()).toEqual([null, null]);
});

// Restoring needs both a token and a user that parses. For '{' `parseUser` catches the error and
// returns null, as if nothing were stored.
test.each([
  ['no user', { 'session.token': 't' }],
  ['a broken user', { 'session.token': 't', 'session.user': '{' }],
  ['no token', { 'session.user': JSON.stringify(MAYA) }],
])('%s in storage means signed out', async (_, stored) => {
  for (const [key, value] of Object.entries(stored)) localStorage.setItem(key, value);
  const client = openClient('');
  await client.restoreSession();
  expect(client.useSession.getState()).toMatchObject({ status: 'signedOut', token: null });
});

test('a locked keystore is asked again, in the background only once the app is back', async () => {
  const client = openClient('');
  await client.startSession('t1', MAYA, true);
  const next = openClient('');
  // Enough for two failed tries: the first in the background, which then waits for the app to come
  // to the front, and the second there, after which a timer of 2 × 300 ms leads to the third.
  const unlock = lockStorage(4);
  next.setFront(false);
  const restored = next.restoreSession();
  await wait(400);
  expect(next.useSession.getState().status).toBe('starting');
  next.setFront(true);
  await restored;
  unlock();
  expect(next.useSession.getState().status).toBe('signedIn');
});

test('a sign-out empties the storage, then the state, then tells each listener once', async () => {
  const client = openClient('');
  await client.startSession('t1', MAYA, true);
  const heard: unknown[] = [];
  // Notes the status and the storage at the moment of the call, which proves that both were
  // emptied before listeners are told.
  const listener = () => heard.push([client.useSession.getState().status, ...saved()]);
  // Added first, so that its error would keep the next listener from hearing if it weren't caught.
  client.onSignOut(() => {
    throw new Error('broken');
  });
  client.onSignOut(listener);
  client.onSignOut(listener);
  // Both calls find the user signed in and empty the storage. The slower one then sees that the
  // token has changed and returns before telling anybody.
  await Promise.all([client.endSessionLocally('Why.'), client.endSessionLocally('Why.')]);
  expect(heard).toEqual([['signedOut', null, null]]);
  // Already signed out and without a note of its own, this call leaves the earlier note standing.
  await client.endSessionLocally();
  expect(client.useSession.getState().signedOutNote).toBe('Why.');
  await client.startSession('t2', MAYA, false);
  expect(client.useSession.getState().signedOutNote).toBeNull();
});

test('preferences: null is a value, none deletes, nonsense reads as the fallback', async () => {
  const { prefs } = openClient('');
  // Null is stored as the text "null", which isn't a missing value; `set` without a value deletes
  // the key instead.
  await prefs.set('a', null);
  expect(await prefs.get('a', 'fallback')).toBeNull();
  await prefs.set('a');
  expect(await prefs.get('a', 'fallback')).toBe('fallback');
  localStorage.setItem('pref.a', 'nonsense');
  expect(await prefs.get('a', 'fallback')).toBe('fallback');
  await prefs.set('a', [1]);
  // One refused read is made up for by the second one in `prefs.get`. There is no third: two
  // refusals would give the fallback.
  const unlock = lockStorage(1);
  expect(await prefs.get('a', 'fallback')).toEqual([1]);
  unlock();
});

describe('with the service', () => {
  const { address, state, steer } = localService();

  const form = { identifier: 'maya', password: 'starlight1', keepSignedIn: true, restore: false };

  test('signing in, with wrong details first, and out again while the server is away', async () => {
    const client = openClient(address());
    const wrong = await client.login({ ...form, password: 'wrong' });
    expect(wrong).toMatchObject({ ok: false, message: expect.any(String) });
    expect(await client.login(form)).toMatchObject({ ok: true, user: { username: 'maya' } });
    expect(saved()[0]).toBe(client.useSession.getState().token);
    // Logging out must work on this device even when the server answers with an error.
    await steer('answer', { method: 'POST', path: '/auth/logout', status: 500 });
    await client.logout();
    expect(client.useSession.getState()).toMatchObject({ status: 'signedOut', signedOutNote: null });
    expect(saved()).toEqual([null, null]);
  });

  // Each row is matched as a part of the result, so it names only the fields it is about. A 200
  // without a token or a second step counts as a server error.
  test.each([
    [200, {}, { reason: 'server_error', message: 'Something went wrong. Try again.' }],
    [200, { twoStep: { challenge: 'c' } }, { reason: 'two_step', message: '', twoStep: { challenge: 'c' } }],
    [403, { error: 'deletion_scheduled', message: 'M', deleteAfter: '2030' }, { deleteAfter: '2030' }],
    [403, { message: 'M' }, { reason: 'server_error', message: 'M' }],
    [429, {}, { reason: 'too_many_requests' }],
  ])('a %i to a log-in: %j', async (status, body, expected) => {
    const client = openClient(address());
    await steer('answer', { method: 'POST', path: '/auth/login', status, body });
    expect(await client.login(form)).toMatchObject({ ok: false, ...expected });
  });

  test('who I am, asked before somebody else signed in, changes nothing', async () => {
    const client = openClient(address());
    await client.login(form);
    const held = { method: 'GET', path: '/auth/me', hold: 'me', late: true };
    await steer('answer', held);
    const asked = client.refreshMe();
    // Lets the request leave while the first user is still signed in.
    await wait(50);
    await client.endSessionLocally();
    await client.login({ ...form, identifier: 'theo' });
    await steer('release', { hold: 'me' });
    await asked;
    // The held answer is about maya. `refreshMe` asks `current()` before it touches the user, so
    // theo stays.
    expect(client.useSession.getState().user?.username).toBe('theo');
  });

  test('a late answer to a log-in that was given up takes nobody’s place', async () => {
    const client = openClient(address());
    await steer('answer', { method: 'POST', path: '/auth/login', hold: 'login', late: true });
    const late = client.login(form);
    await wait(50);
    await client.login({ ...form, identifier: 'theo' });
    const sessions = state().sessions.size;
    await steer('release', { hold: 'login' });
    expect((await late).ok).toBe(false);
    expect(client.useSession.getState().user?.username).toBe('theo');
    // The given-up log-in had made a session at the service too. It is ended in the background,
    // after `login` has returned, hence the repeated look.
    await eventually(() => expect(state().sessions.size).toBe(sessions - 1));
  });
});
