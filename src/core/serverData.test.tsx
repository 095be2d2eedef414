/*
 * Runs the asking hooks against calls that the tests answer or refuse at a moment of their
 * choosing, so that changes, sign-outs and further askings can fall in between. The hooks share
 * one query client for the whole module, which is why each test signs in first and signs out
 * afterwards: signing out empties the client and stops a retry that is still due. The numbers of
 * calls matter as much as the data, since they show which askings were joined or spared.
 */
import { act, renderHook, waitFor } from '@testing-library/react-native';
import { message } from '../../test/records';
import { settle, slowCall } from '../../test/slowCall';
import { emitLive } from './live/bus';
import type { Message, SessionUser } from './records';
import { askAgain, putAnswer, useServer, useServerPages } from './serverData';
import { endSessionLocally, startSession } from './session';

const user = { id: 'maya', username: 'maya', displayName: 'Maya' } as SessionUser;

beforeEach(() => startSession('token', user, false));
// Signing out resets queries that a mounted hook may still watch, so the state change has to
// happen inside `act`.
afterEach(() => act(() => endSessionLocally()));

test('a refusal is told and can be asked again, and a later one leaves the data there', async () => {
  const { ask, answer, refuse } = slowCall<string[]>();
  const { result } = renderHook(() => useServer(['devices'], ask));
  await refuse('Not now.');
  expect(result.current).toMatchObject({ data: undefined, problem: { message: 'Not now.' } });

  await settle(() => result.current.reload());
  await answer(['phone']);
  expect(result.current).toMatchObject({ data: ['phone'], problem: null });

  // Connecting again asks for whatever is on screen, which makes the third call. Its failure sets
  // `problem` but leaves the phone in `data`.
  await settle(() => emitLive('connected', undefined));
  await refuse('Not now.');
  expect(result.current).toMatchObject({ data: ['phone'], problem: { message: 'Not now.' } });
  expect(ask).toHaveBeenCalledTimes(3);
});

test('an answer that is older than a change never stays', async () => {
  const { ask, answer } = slowCall<string>();
  const { result } = renderHook(() => useServer(['link'], ask));
  // `void` holds back the promise, which resolves only once the asking is answered, and that
  // happens further down. The first asking goes on despite the change, so `askAgain` has a second
  // one follow it.
  await settle(() => void askAgain(['link']));
  await answer('before the change');
  await answer('after it');
  expect(result.current.data).toBe('after it');

  await settle(() => result.current.reload());
  // The reload is still open here. `putAnswer` cancels it before writing, so its late answer can't
  // replace 'new'.
  await settle(() => putAnswer(['link'], 'new'));
  await answer('after it');
  expect(result.current.data).toBe('new');
});

test('what is on screen is asked for until it came, and what never was by whoever reads that it failed', async () => {
  const pins = slowCall<string>();
  const bans = slowCall<string>();
  const { result } = renderHook(() => [
    useServer(['pins'], pins.ask, { told: true }),
    useServer(['bans'], bans.ask),
  ]);
  // The first retry is due after 1.5 seconds, longer than `waitFor` waits by default.
  const isAskedAgain = ({ ask }: typeof pins, times: number) =>
    waitFor(() => expect(ask).toHaveBeenCalledTimes(times), { timeout: 5000 });
  // Pins stand beside something else: nobody would miss them.
  await bans.refuse('Not now.');
  // Both failed without data, but only what is marked as told is retried then. The problem stays
  // visible while the second asking runs.
  await pins.refuse('Not now.');
  await isAskedAgain(pins, 2);
  expect(result.current).toMatchObject([{ problem: { message: 'Not now.' } }, {}]);
  await pins.answer('one');
  expect(bans.ask).toHaveBeenCalledTimes(1);

  await settle(() => result.current[1]?.reload());
  await bans.answer('nobody');
  // Now bans has data, so a failed refresh is retried by itself: first asking, reload, this one
  // and the retry make four.
  await settle(() => void askAgain(['bans']));
  await bans.refuse('Not now.');
  await isAskedAgain(bans, 4);
  await bans.answer('somebody');
  expect(result.current).toMatchObject([{ data: 'one' }, { data: 'somebody', problem: null }]);
});

test('what one user was shown is gone for the next, and so is what comes for them later', async () => {
  const { ask, answer } = slowCall<string>();
  const { result } = renderHook(() => useServer(['bans'], ask));
  await answer("maya's");
  // Leaves a call open when the session ends, so that an answer arrives after it.
  await settle(() => result.current.reload());
  await settle(endSessionLocally);
  expect(result.current.data).toBeUndefined();
  await answer("maya's");
  expect(result.current.data).toBeUndefined();
});

test('pages join, however often the end is reached, also while they are being refreshed', async () => {
  const { ask, answer } = slowCall<{ ids: number[]; hasMore: boolean }>();
  const { result } = renderHook(() => useServerPages(['log'], ask, ({ ids }) => ids.at(-1)));
  const ids = () => result.current.pages?.flatMap((page) => page.ids);
  await answer({ ids: [9, 8], hasMore: true });
  await settle(() => emitLive('connected', undefined));
  // Both calls wait for the refresh under way and then share one fetch. It starts after 9, the end
  // of the refreshed page; starting after the old end, 8, would leave 8 out.
  act(() => {
    result.current.more();
    result.current.more();
  });
  await answer({ ids: [10, 9], hasMore: true });
  await answer({ ids: [8, 7], hasMore: false });
  expect(ids()).toEqual([10, 9, 8, 7]);
  // The last page said there are no more, so this asks nothing.
  await settle(() => result.current.more());
  expect(ask.mock.calls).toEqual([[undefined], [undefined], [9]]);
});

test('what was found stays until the next search is answered, and is there at once for the same one', async () => {
  const { ask, answer } = slowCall<{ found: string; hasMore: boolean }>();
  const { result, rerender } = renderHook(
    (text: string) => useServerPages([text], ask, () => undefined, { search: true }),
    { initialProps: 'cat' },
  );
  const found = () => result.current.pages?.[0]?.found;
  await answer({ found: 'cats', hasMore: false });
  rerender('dog');
  expect(found()).toBe('cats');
  await answer({ found: 'dogs', hasMore: false });
  expect(found()).toBe('dogs');
  // The answer for 'cat' is kept and counts as fresh for five minutes, so there is no third call.
  rerender('cat');
  expect(found()).toBe('cats');
  expect(ask).toHaveBeenCalledTimes(2);
});

test('a hit says what its message says by now, and is gone with it', async () => {
  const hits = [message({ id: 'a', body: 'cat' }), message({ id: 'b', body: 'cats' })];
  const { ask, answer } = slowCall<{ results: { message: Message }[]; hasMore: boolean }>();
  const { result } = renderHook(() => useServerPages(['hits'], ask, () => undefined));
  await answer({ results: hits.map((message) => ({ message })), hasMore: false });
  const bodies = () => result.current.pages?.flatMap(({ results }) => results.map((hit) => hit.message.body));
  // Only changes with `isOther` are taken over. The new asking they set off stays unanswered here,
  // so the bodies come from the event alone.
  const change = (fields: Partial<Message>) =>
    settle(() => emitLive('message:updated', { message: message(fields), isOther: true }));
  await change({ id: 'a', body: 'dog' });
  expect(bodies()).toEqual(['dog', 'cats']);
  await change({ id: 'b', deleted: true, body: '' });
  expect(bodies()).toEqual(['dog']);
});
