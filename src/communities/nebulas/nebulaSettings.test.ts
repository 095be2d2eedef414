/*
 * Runs the settings and the menu of a nebula in a real client against a local test service.
 * `member` seeds a constellation, signs somebody in and loads it; `steer` then makes the service
 * refuse, hold or lose chosen answers. That way the tests can fix the order in which a change, its
 * answer and an older copy arrive, and look at the store in between.
 */
import { wait } from '@/core/wait';
import { eventually, localService } from '../../../test/client';

const { steer, signIn, calls } = localService();

const NOTHING = { x: 0, y: 0, w: 1, h: 1 };

/** Somebody in a constellation with one nebula, and what they can do there. */
async function member(username: string, nebulas = 0) {
  const [cid = ''] = (
    await steer<{ constellations: string[] }>('seed', {
      people: [{ username }, { username: `${username}-owner` }],
      constellations: [{ name: 'Yard', owner: `${username}-owner`, members: { [username]: [] }, nebulas }],
    })
  ).constellations;
  const client = await signIn(username);
  client.startRealtime();
  client.startConstellations();
  await client.loadDetail(cid);
  const c = () => client.useCx.getState().details[cid];
  // Finds the nebula anew on each call, so an expectation sees the store as it is then and not an
  // earlier copy.
  const nebula = () => {
    const found = c()?.nebulas.find(({ kind }) => kind === 'text');
    if (!found) throw new Error('The constellation has no nebula.');
    return found;
  };
  return { cid, client, c, nebula };
}

test('a mute shows at once, and a refused one gives back the end that was there', async () => {
  const { cid, client, nebula } = await member('quinn');
  const mute = (duration: '1h' | 'forever' | null) => client.muteNebula({ id: cid }, nebula(), duration);
  const first = mute('1h');
  // Not awaited yet: this is what shows before the service has answered.
  expect(client.isQuiet(nebula())).toBe(true);
  await first;
  const end = nebula().mutedUntil;

  await steer('answer', {
    method: 'PUT',
    path: '/conversations/*/mute',
    status: 409,
    body: { message: 'No.' },
  });
  const refused = mute('forever');
  // The end of the second mute is already showing, though it's about to be refused.
  expect(nebula().mutedUntil).not.toBe(end);
  await refused;
  // Back to the end that the service gave for the hour, and not to null.
  expect(nebula().mutedUntil).toBe(end);
  expect(client.useCx.getState().toast).toBe('No.');

  // A copy from before the answer doesn't undo it.
  await steer('answer', { method: 'DELETE', path: '/conversations/*/mute', hold: 'unmute' });
  const unmuted = mute(null);
  // Loads the constellation while the unmute is still held, so the copy may still carry the old
  // end.
  await client.loadDetail(cid);
  expect(nebula().mutedUntil).toBeNull();
  await steer('release', { hold: 'unmute' });
  await unmuted;
  expect(nebula().mutedUntil).toBeNull();
});

test('what is new in a pinned nebula still counts when the late answer to another pin comes after it', async () => {
  const { cid, client, c, nebula } = await member('perla', 2);
  const [owner] = [await signIn('perla-owner')];
  const { id, conversationId } = nebula();
  await client.pinNebula({ id: cid }, nebula(), true);
  const unread = () => client.useCx.getState().pins.find((pin) => pin.nebula.id === id)?.nebula.unreadCount;
  expect(unread()).toBe(0);
  const other = c()?.nebulas.find((one) => one.kind === 'text' && one.id !== id);
  // Holds the answer to the second pin, whose list of pins would replace the one in the store.
  await steer('answer', { method: 'PUT', path: '/constellations/**', hold: 'pin', late: true });
  const pinned = other && client.pinNebula({ id: cid }, other, true);
  // Lets that request get on its way before the news is written, so its answer can be older than
  // the news.
  await wait(100);
  await owner.api.sendMessage(conversationId, { body: 'News' });
  await eventually(() => expect(unread()).toBe(1));
  // All that the message itself calls out of date has been asked for.
  await wait(2000);
  await steer('release', { hold: 'pin' });
  await pinned;
  // The late list may bring back a count of 0. `setPinned` asks for the pins again after every
  // answer, and that has to end at 1.
  await eventually(() => expect(unread()).toBe(1));
});

test('a level shows at once, and a refusal gives back the one of the server', async () => {
  const { cid, client, nebula } = await member('rosa');
  // A copy that was asked for before the change comes after it.
  await steer('answer', { method: 'GET', path: `/constellations/${cid}`, hold: 'copy', late: true });
  const asked = await calls();
  const loaded = client.loadDetail(cid);
  // The copy must have been asked for before the level changes, or it would not be an old one.
  await eventually(async () =>
    expect((await asked()).map(({ path }) => path)).toContain(`/constellations/${cid}`),
  );
  await client.setNebulaNotify({ id: cid }, nebula(), 'none');
  await steer('release', { hold: 'copy' });
  await loaded;
  expect(nebula().notify).toBe('none');

  await steer('answer', { method: 'PUT', path: '/constellations/*/nebulas/*/notify', status: 500 });
  const refused = client.setNebulaNotify({ id: cid }, nebula(), null);
  // Null is shown at once, as following the constellation's own level.
  expect(nebula().notify).toBeNull();
  await refused;
  // Falls back to "none", the last level that the service accepted.
  expect(nebula().notify).toBe('none');
});

test('the dock takes eight nebulas, and the menu says so', async () => {
  const { cid, client, c, nebula } = await member('sven', 9);
  const menu = async () => {
    // Not awaited, since it settles only once the menu is answered. The question is there as soon
    // as the call returns.
    client.nebulaMenu({ id: cid }, nebula(), NOTHING, null);
    const { pending } = client.useContextMenu.getState();
    // Pinning or unpinning is the last item of the menu.
    return { pending, pin: pending?.question.items.at(-1) };
  };
  const others = c()?.nebulas.filter(({ id, kind }) => kind === 'text' && id !== nebula().id) ?? [];
  // Seven others are pinned, which leaves one place of the eight for the nebula whose menu opens.
  for (const other of others.slice(0, 7)) await client.pinNebula({ id: cid }, other, true);
  const open = await menu();
  expect(open.pin).toMatchObject({ key: 'pin', detail: '7 of 8', disabled: false });
  open.pending?.answer('pin');
  await eventually(() => expect(client.useCx.getState().pins).toHaveLength(8));
  expect((await menu()).pin).toMatchObject({ key: 'unpin' });

  // Calls `pinNebula` directly, as the menu would have this item disabled. It would be the ninth.
  await client.pinNebula({ id: cid }, others[7] ?? nebula(), true);
  expect(client.useCx.getState().toast).toBe('You can pin at most 8 nebulas.');
});

test('"Mark as read" is heard also right after "Mark unread", and where its answer is lost', async () => {
  const { cid, client, nebula } = await member('rune');
  const owner = await signIn('rune-owner');
  const { conversationId: chatId } = nebula();
  await owner.api.sendMessage(chatId, { body: 'News' });
  await eventually(() => expect(nebula().unreadCount).toBe(1));
  // Puts the chat in the state that "Mark unread" leaves, in which marking as read does nothing
  // until the hold ends.
  await client.holdUnread(chatId, async () => true);
  await steer('answer', { method: 'POST', path: '/conversations/*/read', lost: true });
  const chosen = client.nebulaMenu({ id: cid }, nebula(), NOTHING, null);
  client.useContextMenu.getState().pending?.answer('read');
  await chosen;
  // No toast means that one of the two tries came through, and the user hears nothing of the lost
  // answer.
  expect([nebula().unreadCount, client.useCx.getState().toast]).toEqual([0, null]);
});

test('the sheet of a nebula belongs to one user', async () => {
  const { cid, client, nebula } = await member('tove');
  client.nebulaMenu({ id: cid }, nebula(), NOTHING, null);
  client.useContextMenu.getState().pending?.answer('mute');
  const open = () => client.useNebulaSheet.getState().open;
  // The menu's "mute" only opens the sheet and changes no setting by itself.
  await eventually(() => expect(open()).toEqual({ constellationId: cid, nebulaId: nebula().id }));
  await client.endSessionLocally();
  expect(open()).toBeNull();
});

test('a menu closes together with its nebula', async () => {
  const { cid, client, nebula } = await member('ulla');
  const asked = client.nebulaMenu({ id: cid }, nebula(), NOTHING, null);
  const owner = await signIn('ulla-owner');
  await owner.cx.removeNebula(cid, nebula().id);
  // Nobody answers this menu. It settles because the removal changes the store, and `runMenuWhile`
  // then answers null.
  await asked;
  expect(client.useContextMenu.getState().pending).toBeNull();
});
