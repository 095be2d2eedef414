import type { ConstellationDetail } from '@/core/constellationRecords';
import type { Message } from '@/core/records';
import { useSession } from '@/core/session';
import { putDetail } from '@/core/stores/constellationDetails';
import { wait } from '@/core/wait';
import { useContextMenu } from '@/ui/night/contextMenu';
import { message, person } from '../../../test/records';
import { openMessageMenu } from './messageMenu';

const role = (id: string, kind: string, position: number) => ({ id, kind, position, name: id });
const mod = { rank: 2, permissions: ['timeoutKick', 'deleteMessages'] };
const timedOut = { timedOutUntil: '2099-01-01T00:00:00.000Z' };

/** The keys of what is offered to Maya for a message of Theo, who is a member. */
async function offered(about: Partial<Message>, me: object = {}, more: object = {}) {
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
  const done = openMessageMenu(message({ body: 'Hello', ...about }));
  await wait(0);
  const { pending } = useContextMenu.getState();
  const { items = [], reactions } = pending?.question ?? {};
  pending?.answer(null);
  await done;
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
  expect(await offered(about, me)).toMatch(typeof keys === 'string' ? new RegExp(`^${keys}$`) : keys);
});

const trail = { thread: { id: 't', title: 'Hello', replyCount: 2 } };

test('where trails are for the staff, others can only open them', async () => {
  const nebulas = [{ id: 'n', name: 'talk', conversationId: 'chat', threadsStaffOnly: true }];
  expect(await offered({}, {}, { nebulas })).not.toContain('Trail');
  expect(await offered(trail, timedOut, { nebulas })).toContain('openTrail');
  expect(await offered({}, mod, { nebulas })).toContain('startTrail');
});

test('nothing is forwarded out of a constellation that keeps its words', async () => {
  expect(await offered({}, {}, { forwarding: false })).not.toContain('forward');
});
