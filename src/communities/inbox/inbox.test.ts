import type { InboxItem } from '@/core/constellationRecords';
import { eventually, localService } from '../../../test/client';
import { ageOf, titleOf, wordsOfItem } from './itemWords';
import { withFirstPage, withNextPage } from './pages';

const { steer, signIn, calls } = localService({ pageSize: 3 });

const NOON = new Date(2030, 4, 1, 12).getTime();
const HOUR = 3_600_000;
const item = (about: Partial<InboxItem>) =>
  ({ key: 'k', kind: 'mention', constellation: { id: 'c', name: 'Yard' }, ...about }) as InboxItem;
const event = (inHours: number) =>
  ({ title: 'Quiz', startsAt: new Date(NOON + inHours * HOUR).toISOString(), going: 2, mine: null }) as never;

test.each([
  ['Quiz is today', item({ event: event(11) })],
  // By the calendar, though it is less than a day away.
  ['Quiz is tomorrow', item({ event: event(13) })],
  ['Quiz is tomorrow', item({ event: event(35) })],
  ['Quiz is on Friday', item({ event: event(37) })],
  ['Quiz is happening now', item({ key: 'e:live', event: event(-1) })],
  ['Quiz starts soon', item({ key: 'e:soon', event: event(0.1) })],
  ['Ann replied to you', item({ kind: 'reply', sender: { displayName: 'Ann Lee' } as never })],
])('%s', (expected, about) => {
  expect(titleOf(about, NOON)).toBe(expected);
});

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

const at = (...times: number[]) => times.map((time) => item({ key: `${time}`, createdAt: `${time}` }));
const keys = ({ items }: { items: InboxItem[] }) => items.map(({ key }) => Number(key));

test.each([
  ['stays for whoever reads there', at(8, 7, 6, 5, 4, 3), at(9, 8, 7), true, [9, 8, 7, 6, 5, 4, 3]],
  ['goes when too much came in between', at(5, 4, 3), at(9, 8, 7), true, [9, 8, 7]],
  ['goes when there is no second page any more', at(5, 4, 3, 2), at(5, 4), false, [5, 4]],
])('a second page %s', (_, held, first, more, expected) => {
  expect(keys(withFirstPage({ items: held, more: true }, { items: first, more }))).toEqual(expected);
});

test('a next page brings nothing twice, and is dropped when the list has changed', () => {
  const [last] = at(5) as [InboxItem];
  const next = { items: at(5, 4), more: false };
  expect(keys(withNextPage({ items: at(7, 6, 5), more: true }, last, next))).toEqual([7, 6, 5, 4]);
  expect(keys(withNextPage({ items: at(9, 8, 7), more: true }, last, next))).toEqual([9, 8, 7]);
});

test('the inbox is read, answered, and gone at sign-out', async () => {
  const { constellations } = await steer<{ constellations: string[] }>('seed', {
    people: ['gil', 'hana', 'ivo', 'jo', 'kim'].map((username) => ({ username })),
    constellations: [{ name: 'Yard', owner: 'gil', visibility: 'approval' }],
  });
  const cid = constellations[0] as string;
  for (const name of ['hana', 'ivo', 'jo', 'kim']) await (await signIn(name)).cx.join(cid, `I am ${name}`);
  const gil = await signIn('gil');
  const inbox = () => gil.useInbox.getState();

  await steer('answer', {
    method: 'GET',
    path: '/constellations/inbox',
    status: 500,
    body: { message: 'Oh.' },
  });
  await gil.loadInbox();
  expect(inbox()).toMatchObject({ loaded: null, problem: 'Oh.' });
  // It's asked for again before the first answer is there.
  const path = '/constellations/inbox';
  await steer('answer', { method: 'GET', path, delayMs: 50 });
  await steer('answer', { method: 'GET', path, hold: 'newer' });
  const [older, newer] = [gil.loadInbox(), gil.loadInbox()];
  await older;
  expect(inbox()).toMatchObject({ loaded: 'all', problem: null, more: true });
  await steer('release', { hold: 'newer' });
  await newer;
  const asked = await calls();
  gil.loadMoreInbox();
  gil.loadMoreInbox();
  await eventually(() => expect(inbox().items).toHaveLength(4));
  expect(await asked()).toHaveLength(1);

  const [kim, jo] = inbox().items as [InboxItem, InboxItem];
  await gil.markItemRead(kim);
  expect(inbox().items[0]).toMatchObject({ key: kim.key, unread: false });
  await steer('answer', { method: 'POST', path: '/constellations/*/requests/*/approve', status: 409 });
  await gil.answerJoinRequest(jo, 'approve');
  expect(inbox().items).toHaveLength(4);
  await gil.answerJoinRequest(jo, 'approve');
  expect(inbox().items.map(({ key }) => key)).not.toContain(jo.key);
  await gil.markAllRead();
  expect(inbox().items.some(({ unread }) => unread)).toBe(false);
  expect(gil.useCommunity.getState().inbox?.all).toBe(0);

  // The answer for a tab that was left comes last, and changes nothing.
  await steer('answer', { method: 'GET', path: '/constellations/inbox', hold: 'slow' });
  gil.showInboxTab('mentions');
  gil.showInboxTab('requests');
  await eventually(() => expect(inbox().loaded).toBe('requests'));
  await steer('release', { hold: 'slow' });
  await gil.endSessionLocally();
  expect(inbox()).toMatchObject({ tab: 'all', loaded: null, items: [] });
});
