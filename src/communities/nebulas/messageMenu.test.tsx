/*
 * Opens the message menu for Maya against a made-up constellation and compares what is offered.
 * `held` fills the session and the constellation store, opens the menu, reads the pending question
 * and closes it unanswered. `offered` boils that question down to its keys in order, so a case is
 * one line of text. The last test takes the anchor from the question instead and places it in a
 * window.
 */
import type { View } from 'react-native';
import type { ConstellationDetail } from '@/core/constellationRecords';
import type { Message } from '@/core/records';
import { useSession } from '@/core/session';
import { putDetail } from '@/core/stores/constellationDetails';
import { wait } from '@/core/wait';
import { placeMenu, useContextMenu } from '@/ui/night/contextMenu';
import { message, person } from '../../../test/records';
import { openMessageMenu } from './messageMenu';

const role = (id: string, kind: string, position: number) => ({ id, kind, position, name: id });
/**
 * The same rank as Zoe's role, so this moderator stands above Theo, who has no roles, but not
 * above her.
 */
const mod = { rank: 2, permissions: ['timeoutKick', 'deleteMessages'] };
const timedOut = { timedOutUntil: '2099-01-01T00:00:00.000Z' };

/** What opens as Maya holds a message of Theo, who is a member. */
async function held(about: Partial<Message>, me: object = {}, more: object = {}, view?: View) {
  useSession.setState({ user: { ...person('maya', 'Maya Lind'), restricted: false } });
  putDetail({
    id: 'cx',
    ownerId: 'olga',
    forwarding: true,
    roles: [role('Owner', 'owner', 3), role('Moderator', 'moderator', 2), role('Member', 'member', 1)],
    members: [
      { user: person('theo', 'Theo Marchetti'), roleIds: [] },
      { user: person('zoe', 'Zoe'), roleIds: ['Moderator'] },
    ],
    nebulas: [{ id: 'n', name: 'talk', conversationId: 'chat' }],
    me: { owner: false, rank: 1, permissions: [], timedOutUntil: null, ...me },
    ...more,
  } as unknown as ConstellationDetail);
  const done = openMessageMenu(message({ body: 'Hello', ...about }), view);
  // The menu opens only after its view has been measured, which is awaited, so right after the
  // call there is no question to read yet.
  await wait(0);
  const { pending } = useContextMenu.getState();
  // Without an answer `done` would never settle. Null chooses nothing, so no action runs.
  pending?.answer(null);
  await done;
  return pending?.question;
}

/** The keys of what is offered then. */
async function offered(...how: Parameters<typeof held>) {
  const { items = [], reactions } = (await held(...how)) ?? {};
  return [...(reactions ? ['react'] : []), ...items.map(({ key }) => key)].join(' ');
}

test.each([
  ['a member', {}, {}, 'react reply copy forward startTrail unread report'],
  ['a member, of their own', { senderId: 'maya' }, {}, 'react reply copy forward startTrail edit delete'],
  ['a moderator', {}, mod, 'react reply copy forward startTrail unread report timeout moddelete'],
  [
    'a moderator, of another one',
    { senderId: 'zoe' },
    mod,
    'react reply copy forward startTrail unread report',
  ],
  [
    'a moderator, of somebody who left',
    { senderId: 'x' },
    { ...mod, permissions: ['deleteMessages'] },
    'react reply copy forward startTrail unread report moddelete',
  ],
  ['the owner, of a moderator', { senderId: 'zoe' }, { owner: true }, /timeout moddelete$/],
  ['somebody timed out', {}, timedOut, 'copy forward unread report'],
  ['somebody timed out, of their own', { senderId: 'maya' }, timedOut, 'copy forward delete'],
])('to %s', async (_, about, me, keys) => {
  // A string has to match from end to end, order included, so one item too many fails. The owner's
  // case gives a pattern and fixes only how the list ends.
  expect(await offered(about, me)).toMatch(typeof keys === 'string' ? new RegExp(`^${keys}$`) : keys);
});

const trail = { thread: { id: 't', title: 'Hello', replyCount: 2 } };

test('where trails are for the staff, others can only open them', async () => {
  const nebulas = [{ id: 'n', name: 'talk', conversationId: 'chat', threadsStaffOnly: true }];
  // The capital T covers both `startTrail` and `openTrail`.
  expect(await offered({}, {}, { nebulas })).not.toContain('Trail');
  // A trail that is there can be opened even by somebody who is timed out and may not write.
  expect(await offered(trail, timedOut, { nebulas })).toContain('openTrail');
  expect(await offered({}, mod, { nebulas })).toContain('startTrail');
});

test('nothing is forwarded out of a constellation that keeps its words', async () => {
  expect(await offered({}, {}, { forwarding: false })).not.toContain('forward');
});

test('between a photo that is too tall to be raised whole and its menu, nothing of it shows beneath', async () => {
  const measure: View['measure'] = (tell) => tell(0, 0, 390, 300, 0, 100);
  const menu = await held({}, {}, {}, { measure } as View);
  const { preview, top } = menu ? placeMenu(menu, { width: 390, height: 844, top: 24, bottom: 16 }) : {};
  // The photo is 300 high and begins at 100. Its height is cut to 220 less the gap, and the menu
  // follows after that gap, at 100 + 220 = 320.
  expect([preview, top]).toEqual([100, 320]);
});
