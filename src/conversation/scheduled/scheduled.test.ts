/*
 * Checks how open edits survive a new list from the server, first on plain data, then with two
 * sessions of one user.
 */
import { eventually, localService } from '../../../test/client';
import { withEdits } from './scheduled';

const { steer, signIn } = localService();

const item = (id: string, edited?: string) => ({ id, body: 'Cake', sendAt: '', failed: null, edited });

test('what went out while I changed it stays, and what I only looked at goes', () => {
  // Neither 'changed' nor 'opened' is in the server's list, but only the first has new words to
  // lose. 'sent' has no edit and goes.
  const held = [item('changed', 'Pie'), item('opened', 'Cake'), item('waits', 'Tart'), item('sent')];
  // Takes the `edited` key out altogether. The server's item is spread last, so a key holding
  // undefined would wipe out the edit of 'waits'.
  const told = [{ ...item('waits'), body: 'Cakes' }, item('new')].map(({ edited, ...told }) => told);
  expect(withEdits(held, told)).toEqual([
    item('changed', 'Pie'),
    { ...item('waits', 'Tart'), body: 'Cakes' },
    item('new'),
  ]);
});

test('what was sent from another device is no longer held, though nobody looks', async () => {
  const { chats } = await steer<{ chats: { chat: string } }>('seed', {
    people: [{ username: 'ann' }, { username: 'bo' }],
    friendships: [['ann', 'bo']],
    chats: [{ key: 'chat', members: ['ann', 'bo'] }],
  });
  const [phone, other] = [await signIn('ann'), await signIn('ann')];
  phone.startRealtime();
  await eventually(() => expect(phone.useStore.getState().synced.conversations).toBe(true));
  await other.api.scheduleMessage(chats.chat, 'Cake', new Date(Date.now() + 3_600_000).toISOString());
  const waiting = await other.api.listScheduled(chats.chat);
  if (!waiting.ok) throw new Error(waiting.message);
  // Filled by hand, as no component is mounted, and the live handler passes over chats without a
  // held list.
  phone.changeWriting(chats.chat, (now) => ({ ...now, scheduled: waiting.data }));
  await other.sendNow(chats.chat, waiting.data[0]?.id ?? '');
  await eventually(() => expect(phone.useWriting.getState()).toEqual({}));
});
