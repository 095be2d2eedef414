/*
 * Tests the link store without a screen, with the server and the share sheet mocked. The first
 * test holds answers back to let a reset or a change of account overtake them; the second follows
 * the count of who joined, and the messages that sharing gives back.
 */
import { api } from '@/core/api';
import { openShareSheet } from '@/core/device/share';
import { emitLive } from '@/core/live/bus';
import type { Person, SessionUser } from '@/core/records';
import { endSessionLocally, startSession } from '@/core/session';
import { loadFriendLink, resetFriendLink, shareFriendLink, useFriendLinkStore } from './friendLink';

// Answers false, as if no sheet could be opened, which is why even a loaded link ends in a message
// below.
jest.mock('@/core/device/share', () => ({ openShareSheet: jest.fn(async () => false) }));
jest.mock('@/core/api', () => ({ api: { myFriendLink: jest.fn(), resetFriendLink: jest.fn() } }));

const load = jest.mocked(api.myFriendLink);

const link = (code: string, joined = 0) => ({ ok: true, data: { code, joined } }) as const;
const held = () => useFriendLinkStore.getState().link;

/** The server answers when the test says so. */
function slowLink() {
  // Replaced at once, since a promise runs its executor while it is being constructed.
  let answer = (_reply: ReturnType<typeof link>) => {};
  load.mockReturnValueOnce(
    new Promise((resolve) => {
      answer = resolve;
    }),
  );
  return (reply: ReturnType<typeof link>) => answer(reply);
}

const arrive = (id: string) => startSession(id, { id, username: id, displayName: id } as SessionUser, false);

// The store outlives a test, so each one ends its session.
afterEach(endSessionLocally);

test('a link that was replaced or belongs to somebody else never comes back', async () => {
  await arrive('maya');
  const answerMaya = slowLink();
  const loading = loadFriendLink();
  jest.mocked(api.resetFriendLink).mockResolvedValueOnce(link('maya-new111'));
  expect(await resetFriendLink()).toBeNull();
  // The old link arrives after the new one is in place, and must not overwrite it.
  answerMaya(link('maya-old111'));
  await loading;
  expect(held()?.code).toBe('maya-new111');

  const answerLate = slowLink();
  const late = loadFriendLink(true);
  await endSessionLocally();
  await arrive('theo');
  answerLate(link('maya-new111', 1));
  await late;
  // Maya's answer came in Theo's session: neither her link nor a loading mark may be left in it.
  expect(useFriendLinkStore.getState()).toEqual({ link: null, problem: null, loading: false });
});

test('counts who joins once there is a link, and says why it cannot be shared', async () => {
  await arrive('maya');
  load.mockClear();
  load.mockResolvedValueOnce({ ok: false, error: 'server_error', message: 'Not now.' });
  expect(await shareFriendLink()).toBe('Not now.');
  emitLive('friend:joined', { id: 'juno' } as Person);
  // The one call is the failed share's own. With no link held, somebody joining asks for nothing.
  expect(load).toHaveBeenCalledTimes(1);

  load.mockClear();
  load.mockResolvedValueOnce(link('maya-a1b2c3'));
  const loading = loadFriendLink();
  const taps = [shareFriendLink(), shareFriendLink()];
  expect(await Promise.all(taps)).toEqual(Array(2).fill("Couldn't open sharing on this phone."));
  await loading;
  // Loading and both taps share one request, and the two taps one sheet.
  expect([load, openShareSheet].map((call) => jest.mocked(call).mock.calls.length)).toEqual([1, 1]);
  load.mockResolvedValueOnce(link('maya-a1b2c3', 1));
  emitLive('friend:joined', { id: 'juno' } as Person);
  // Lets the promises behind the event finish before the count is read.
  await new Promise(process.nextTick);
  expect(held()?.joined).toBe(1);
});
