/*
 * Checks the words and ages of inbox items against a fixed noon, then the reading of items and the
 * answering of join requests against a local service. The table tests are pure: each row builds
 * what it needs and compares one string. The last test is a chain, where each step relies on the
 * marks and requests that the steps before it left behind.
 */
import type { InboxItem } from '@/core/constellationRecords';
import { localService } from '../../../test/client';
import { ageOf, titleOf, wordsOfItem } from './itemWords';

const { steer, signIn, calls } = localService();

/**
 * Months count from 0, so this is May 1, 2030, at noon local time. It is a Wednesday, and the
 * expected weekdays below hang on that.
 */
const NOON = new Date(2030, 4, 1, 12).getTime();
const HOUR = 3_600_000;
const item = (about: Partial<InboxItem>) =>
  ({ key: 'k', kind: 'mention', constellation: { id: 'c', name: 'Yard' }, ...about }) as InboxItem;
/**
 * Hours may be negative or a fraction: -1 is 11:00, and 0.1 is six minutes past noon.
 */
const event = (inHours: number) =>
  ({ title: 'Quiz', startsAt: new Date(NOON + inHours * HOUR).toISOString(), going: 2, mine: null }) as never;

test.each([
  ['Quiz is today', item({ event: event(11) })],
  // By the calendar, though it is less than a day away.
  ['Quiz is tomorrow', item({ event: event(13) })],
  ['Quiz is tomorrow', item({ event: event(35) })],
  ['Quiz is on Friday', item({ event: event(37) })],
  ['Quiz is on Tuesday', item({ event: event(6 * 24) })],
  ['Quiz is on Wednesday, May 8', item({ event: event(7 * 24) })],
  ['Quiz is happening now', item({ key: 'e:live', event: event(-1) })],
  ['Quiz starts soon', item({ key: 'e:soon', event: event(0.1) })],
  ['Ann replied to you', item({ kind: 'reply', sender: { displayName: 'Ann Lee' } as never })],
])('%s', (expected, about) => {
  expect(titleOf(about, NOON)).toBe(expected);
});

// Five days back is Friday, April 26, still named by its weekday. Seven days back is past the
// limit and gets a date.
test.each([
  [-5, 'now'],
  [59, 'now'],
  [61, '1m'],
  [5400, '1h'],
  [5 * 86_400, 'Fri'],
  [7 * 86_400, 'Apr 24'],
])('after %i s an item is from "%s"', (seconds, expected) => {
  expect(ageOf(new Date(NOON - seconds * 1000).toISOString(), NOON)).toBe(expected);
});

test('a reply quotes what it answers, and a request may come without a note', () => {
  expect(wordsOfItem(item({ text: 'Me', repliedTo: 'Who?' }))).toBe('↪ “Who?” — Me');
  expect(wordsOfItem(item({ request: { user: {} as never, note: '' } }))).toBe('No note.');
});

test('what I do with an item shows at once, and only a refusal takes it back', async () => {
  const { constellations } = await steer<{ constellations: string[] }>('seed', {
    people: ['gil', 'hana', 'ivo'].map((username) => ({ username })),
    constellations: [{ name: 'Yard', owner: 'gil', visibility: 'approval' }],
  });
  const cid = constellations[0] as string;
  for (const name of ['hana', 'ivo']) await (await signIn(name)).cx.join(cid, `I am ${name}`);
  const gil = await signIn('gil');
  const answer = await gil.community.inbox('all');
  const items = answer.ok ? answer.data.items : [];
  // Newest first: ivo asked after hana, so his request leads.
  const [ivo, hana] = items as [InboxItem, InboxItem];
  // Lays the current marks over the items fetched once above, so any change it shows comes from
  // the marks alone.
  const shown = () => gil.withMarks(items, gil.useMarks.getState());

  // Not awaited yet: the next line must see the mark while the call is still on its way.
  const reading = gil.markItemRead(ivo);
  expect(shown()).toMatchObject([{ unread: false }, { unread: true }]);
  await reading;
  await steer('answer', { method: 'POST', path: '/constellations/inbox/read', status: 500 });
  await gil.markItemRead(hana);
  expect(shown()).toMatchObject([{ unread: false }, { unread: true }]);

  const path = '/constellations/*/requests/*/approve';
  await steer('answer', { method: 'POST', path, status: 409 });
  await gil.answerJoinRequest(hana, 'approve');
  expect(shown()).toHaveLength(2);
  const asked = await calls();
  // The first call puts hana's key among those being answered before it waits, so the second
  // returns early and one POST is counted.
  await Promise.all([gil.answerJoinRequest(hana, 'approve'), gil.answerJoinRequest(hana, 'approve')]);
  expect((await asked()).filter(({ method }) => method === 'POST')).toHaveLength(1);
  const left = await gil.community.inbox('requests');
  expect(left.ok && left.data.items.map(({ key }) => key)).toEqual([ivo.key]);

  // Ivo's key is still marked as read here, so the empty list shows that the end of the session
  // resets the marks.
  await gil.endSessionLocally();
  expect(gil.useMarks.getState().read).toEqual([]);
});
