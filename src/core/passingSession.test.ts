/*
 * Plays several runs of the app against a local service, to see that a session which is over also
 * ends on the server, even when the first try fails. Each call of start is a new run, and
 * localStorage carries over what the last one left. The server is asked directly whether a token
 * still works, apart from what any client believes.
 */
import { eventually, localService, openClient } from '../../test/client';

/**
 * Jest lets a mock factory use an outer variable only when its name begins with "mock". It isn't
 * emptied between tests.
 */
const mockPhone: string[] = [];
jest.mock('@/platform/nativeModule', () => ({
  nativeModule: { clearPush: () => mockPhone.push('clearPush') },
}));
// A phone's, which keeps what a browser doesn't.
jest.mock('@/platform/lastWords', () => jest.requireActual('../platform/lastWords.ts'));

const { address, steer, sessionOf } = localService();
beforeEach(() => localStorage.clear());

/** The app begins, and finds what the last run left on the phone. */
async function start() {
  const client = openClient(address());
  // Comes first, because followPassingSessions clears personal things only if the status is
  // "signedOut" by then.
  await client.restoreSession();
  await client.followPassingSessions();
  return client;
}

const isKnown = async (token: string) => {
  const { status } = await fetch(`${address()}/auth/me`, { headers: { Authorization: `Bearer ${token}` } });
  return status === 200;
};

test('a session that is not to be kept is over at the next start, on the phone and on the server', async () => {
  const first = await start();
  const { token, user } = await sessionOf('maya');
  // With `false` the session isn't kept, so the change of token alone writes it to the last words.
  await first.startSession(token, user, false);
  await first.prefs.set('recentEmoji', ['🌻']);
  expect(mockPhone).toEqual([]);

  // Killed without a word. The next start has no network, and the one after it belongs to somebody else.
  await steer('answer', { method: 'POST', path: '/auth/logout', status: 503 });
  const second = await start();
  expect(second.useSession.getState().status).toBe('signedOut');
  expect(mockPhone).toEqual(['clearPush']);
  expect(await second.prefs.get('recentEmoji', [])).toEqual([]);
  // The 503 leaves the token among the ended ones, to be tried again.
  expect(await isKnown(token)).toBe(true);
  const theo = await sessionOf('theo');
  await second.startSession(theo.token, theo.user, true);
  await second.prefs.set('recentEmoji', ['🌙']);

  const third = await start();
  // followPassingSessions doesn't wait for its calls to the server, hence the polling.
  await eventually(async () => expect(await isKnown(token)).toBe(false));
  expect(await isKnown(theo.token)).toBe(true);
  expect(third.useSession.getState().user?.username).toBe('theo');
  // Maya's token was still left over at this start, but Theo is signed in, so his things must
  // stay.
  expect(await third.prefs.get('recentEmoji', [])).toEqual(['🌙']);
  await eventually(() => expect(localStorage.getItem('session.ending')).toBeNull());
});

test('who logs out without a network is logged out on the server at the next start', async () => {
  const first = await start();
  const { token, user } = await sessionOf('priya');
  await first.startSession(token, user, true);
  await steer('answer', { method: 'POST', path: '/auth/logout', status: 503 });
  // A kept session isn't a passing one: its token has to be left behind by the logout itself.
  await first.logout();
  expect(first.useSession.getState().status).toBe('signedOut');
  expect(await isKnown(token)).toBe(true);
  await start();
  await eventually(async () => expect(await isKnown(token)).toBe(false));
  await eventually(() => expect(localStorage.getItem('session.ending')).toBeNull());
});
