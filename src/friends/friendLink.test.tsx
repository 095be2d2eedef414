/*
 * Tests sharing and the hook that shows the link, with the server and the share sheet mocked.
 * Answers are queued one by one, so a request too many or too few shows in the counts or in the
 * shared address. Changes around the mounted hook go through settle, which gives React and the
 * query client time to catch up.
 */
import { act, renderHook } from '@testing-library/react-native';
import { api } from '@/core/api';
import { openShareSheet } from '@/core/device/share';
import { emitLive } from '@/core/live/bus';
import type { Person, SessionUser } from '@/core/records';
import { endSessionLocally, startSession } from '@/core/session';
import { wait } from '@/core/wait';
import { resetFriendLink, shareFriendLink, useMyFriendLink } from './friendLink';

// Opens by default; a single test step overrides it with false.
jest.mock('@/core/device/share', () => ({ openShareSheet: jest.fn(async () => true) }));
jest.mock('@/core/api', () => ({ api: { myFriendLink: jest.fn(), resetFriendLink: jest.fn() } }));

const load = jest.mocked(api.myFriendLink);
const sheet = jest.mocked(openShareSheet);

const link = (code: string, joined = 0) => ({ ok: true, data: { code, joined } }) as const;
const lastShared = () => sheet.mock.lastCall?.[0].url;

/** The query client tells of changes a moment later. */
const settle = (change: () => unknown) =>
  act(async () => {
    await change();
    // Inside act, so that the renders this delay brings are applied before the test reads them.
    await wait(5);
  });

const arrive = (id: string) => startSession(id, { id, username: id, displayName: id } as SessionUser, false);

// Clears the recorded calls but keeps the implementations, so the sheet still answers true.
beforeEach(() => jest.clearAllMocks());
afterEach(() => settle(endSessionLocally));

test('shares the newest link of whoever is signed in, by one sheet, or says why it cannot', async () => {
  await arrive('maya');
  load.mockResolvedValueOnce({ ok: false, error: 'server_error', message: 'Not now.' });
  expect(await shareFriendLink()).toBe('Not now.');

  load.mockResolvedValueOnce(link('maya-a1b2c3'));
  // Null means shared. Both taps get it, though one sheet was opened.
  expect(await Promise.all([shareFriendLink(), shareFriendLink()])).toEqual([null, null]);
  expect(sheet).toHaveBeenCalledTimes(1);
  expect(lastShared()).toMatch(/maya-a1b2c3$/);

  jest.mocked(api.resetFriendLink).mockResolvedValueOnce(link('maya-new111'));
  expect(await resetFriendLink('maya-a1b2c3')).toBeNull();
  sheet.mockResolvedValueOnce(false);
  expect(await shareFriendLink()).toBe("Couldn't open sharing on this phone.");
  expect(lastShared()).toMatch(/maya-new111$/);
  // One request failed and one brought the first link. After the reset the new link was shared
  // without a third.
  expect(load).toHaveBeenCalledTimes(2);

  await endSessionLocally();
  await arrive('theo');
  // Theo needs an answer of his own, as Maya's link doesn't outlast her session.
  load.mockResolvedValueOnce(link('theo-a1b2c3'));
  await shareFriendLink();
  expect(lastShared()).toMatch(/theo-a1b2c3$/);
});

test('counts who joins, but only where somebody sees it', async () => {
  await arrive('maya');
  emitLive('friend:joined', { id: 'juno' } as Person);
  // No hook is mounted yet, so the event causes no request.
  expect(load).not.toHaveBeenCalled();

  load.mockResolvedValueOnce(link('maya-a1b2c3'));
  const { result } = renderHook(useMyFriendLink);
  // Changes nothing itself, but waits until the first link has arrived.
  await settle(() => {});
  // Queued before the event, which makes the mounted hook ask again; the count then goes from 0 to
  // 1.
  load.mockResolvedValueOnce(link('maya-a1b2c3', 1));
  await settle(() => emitLive('friend:joined', { id: 'juno' } as Person));
  expect(result.current.data?.joined).toBe(1);
});
