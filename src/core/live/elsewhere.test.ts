/*
 * Checks that two devices of one person and a friend's client end up with the same picture when
 * answers, events and lists cross or get lost. Each test calls arrive for a fresh group and direct
 * chat, acts on one client and waits with eventually until a store shows the effect. Only the
 * first device, `here`, goes through the network that can be disturbed; `there` and the friend
 * reach the service directly. Where the order matters, an answer is held with steer and released
 * later under the same name.
 */
import { openNetwork } from '../../../test/badNetwork';
import { eventually, localService } from '../../../test/client';
import { wait } from '../wait';

const { address, signIn, steer } = localService();

/**
 * Counts up with each arrive, so that every test has users and a group of its own on the one
 * service: me1, friend1 and third1, then me2 and so on.
 */
let names = 0;

/** Three friends in a group, and two devices of mine. */
async function arrive() {
  const number = ++names;
  const [me, friend, third] = ['me', 'friend', 'third'].map((name) => `${name}${number}`) as [
    string,
    string,
    string,
  ];
  // The answer maps keys to ids: chats by the key given here, people by user name. The lookups at
  // the end of arrive rely on that.
  const { chats, people } = await steer<Record<'chats' | 'people', Record<string, string>>>('seed', {
    people: [me, friend, third].map((username) => ({ username })),
    friendships: [
      [me, friend],
      [friend, third],
    ],
    chats: [
      { key: 'group', members: [friend, third, me], name: `Group ${number}` },
      { key: 'direct', members: [me, friend] },
    ],
  });
  // A constant instead of a random source gives the network the same number at every draw, so each
  // run goes alike.
  const network = await openNetwork(address(), () => 0.5);
  const devices = [await signIn(me, network.address), await signIn(me)] as const;
  // Both devices are connected and have their lists before a test begins. Otherwise a first load
  // could bring the very state that an event is expected to bring.
  for (const client of devices) {
    client.startRealtime();
    await eventually(() => expect(client.useStore.getState().connected).toBe(true));
    await client.refreshAll();
  }
  const other = await signIn(friend);
  const { group = '', direct = '' } = chats;
  return {
    here: devices[0],
    there: devices[1],
    friend: other,
    network,
    group,
    direct,
    myId: people[me] ?? '',
    friendId: people[friend] ?? '',
  };
}

test.each(['dnd', 'invisible', 'online'] as const)('I am "%s" on all my devices', async (status) => {
  const { here, there, network } = await arrive();
  // Away comes first, so that the next status is a real change in all three cases, 'online' too.
  await there.api.setMyStatus({ status: 'away' });
  await eventually(() => expect(here.useStore.getState().myStatus?.status).toBe('away'));
  // 'invisible' is the delicate case: events.ts takes an 'offline' presence of mine for
  // 'invisible' before it compares.
  await there.api.setMyStatus({ status });
  await eventually(() => expect(here.useStore.getState().myStatus?.status).toBe(status));
  network.close();
});

test('a status that was stored shows, though its answer got lost and the second try was refused', async () => {
  const { here, there, network } = await arrive();
  const { myStatusPlace, api } = here;
  network.be({ answerLost: 1 });
  const answer = here.change(myStatusPlace, { status: 'dnd' }, () => api.setMyStatus({ status: 'dnd' }));
  await eventually(() => expect(there.useStore.getState().myStatus?.status).toBe('dnd'));
  // Refused only now, when the other device has shown that the status is stored. Set earlier, it
  // could refuse the first try itself.
  network.be({ refused: 1 });
  expect(await answer).toMatchObject({ ok: false });
  // The change reports a failure, and still the status must not fall back to the one before, as it
  // was stored after all.
  expect(here.useStore.getState().myStatus?.status).toBe('dnd');
  network.close();
});

test('what I am now stays so when the answer to what I chose before comes late', async () => {
  const { here, there, network } = await arrive();
  // With `late` the service does its work first and only the answer waits, so the other device can
  // see 'away' before the release.
  await steer('answer', { method: 'PATCH', path: '/users/me/status', hold: 'old', late: true });
  const answer = here.setStatus('away');
  await eventually(() => expect(there.useStore.getState().myStatus?.status).toBe('away'));
  // The newer choice reaches `here` as an event before the answer to 'away' is let go, which makes
  // that answer the older news.
  await there.setStatus('dnd');
  await eventually(() => expect(here.useStore.getState().myStatus?.status).toBe('dnd'));
  await steer('release', { hold: 'old' });
  await answer;
  expect(here.useStore.getState().myStatus?.status).toBe('dnd');
  network.close();
});

test('what I choose stays so when an older status comes after the event, and its own answer gets lost', async () => {
  const { here, there, network } = await arrive();
  // The two holds sit at different points. The PATCH has no `late` and waits before the status is
  // stored; the GET has it, so it reads the status from before the change and then waits with
  // that.
  await steer('answer', { method: 'PATCH', path: '/users/me/status', hold: 'slow' });
  await steer('answer', { method: 'GET', path: '/users/me/status', hold: 'old', late: true });
  network.be({ answerLost: 1 });
  const answer = here.setStatus('dnd');
  // Lets the PATCH leave while answers still get lost, before be({}) clears the way for the GET.
  await wait(50);
  network.be({});
  const older = here.refreshStatus();
  await wait(50);
  // From here on 'dnd' is stored and told live, its answer is lost, and last of all the GET brings
  // the status from before. That last one must not win over the event.
  await steer('release', { hold: 'slow' });
  await eventually(() => expect(there.useStore.getState().myStatus?.status).toBe('dnd'));
  await steer('release', { hold: 'old' });
  await older;
  expect(here.useStore.getState().myStatus?.status).toBe('dnd');
  await answer;
  network.close();
});

test('a device that was away learns my new name', async () => {
  const { here, there, network } = await arrive();
  // Behind other apps the connection closes, so the new name is set while no event can reach this
  // device. It has to be learnt on coming back.
  here.setFront(false);
  await eventually(() => expect(here.useStore.getState().connected).toBe(false));
  await there.api.updateProfile({ displayName: 'Otherwise', bio: null });
  here.setFront(true);
  await eventually(() => expect(here.useSession.getState().user?.displayName).toBe('Otherwise'));
  network.close();
});

test('what an event told comes, though the first calls for it fail', async () => {
  const { here, friend, group, network } = await arrive();
  network.be({ refused: 1 });
  await friend.renameGroup(group, 'Tea');
  // So often do others ask in a busy moment, and put off nothing by that.
  for (let i = 0; i < 3; i++) expect(await here.refreshConversations()).toBe(false);
  network.be({});
  // The limit is what counts here: had each of the failed calls above made the pause before the
  // next try longer, the name could come too late for 4000 ms.
  await eventually(() => expect(here.useStore.getState().conversations[group]?.name).toBe('Tea'), 4000);
  network.close();
});

test('a friend’s answer stays unread when the answer to my own older message comes after it', async () => {
  const { here, friend, direct, network } = await arrive();
  const path = `/conversations/${direct}/messages`;
  // My message is stored at once and only its answer waits, so the friend can load it below while
  // `here` still has it in the outbox.
  await steer('answer', { method: 'POST', path, hold: 'slow', late: true });
  const silence = network.fallSilent(300);
  here.sendText(direct, 'Are you there?');
  await eventually(async () => {
    const page = await friend.api.loadMessages(direct);
    expect(page.ok && page.data.messages).toHaveLength(1);
  });
  await friend.api.sendMessage(direct, { body: 'Yes' });
  await silence;
  const unread = () => here.useStore.getState().conversations[direct]?.unreadCount;
  await eventually(() => expect(unread()).toBe(1));
  await steer('release', { hold: 'slow' });
  // An empty outbox shows that the late answer was taken in. It concerns a message older than
  // 'Yes', so the count of 1 has to survive it.
  await eventually(() => expect(here.useOutbox.getState().items).toEqual({}));
  expect(unread()).toBe(1);
  network.close();
});

test('what I mark unread on one device stays so, though another one shows that chat', async () => {
  const { here, there, friend, direct, network } = await arrive();
  const chat = ({ useStore } = here) => useStore.getState().conversations[direct];
  const unread = () => chat()?.unreadCount;
  here.setViewing(direct);
  // As the chat on screen does.
  here.useStore.subscribe(() => {
    // This reader would wipe out the 1 as soon as it shows up, unless the conversation:unread
    // handler holds the read mark off.
    if (unread()) here.markChatRead(direct);
  });
  const sent = await friend.api.sendMessage(direct, { body: 'Shall we?' });
  const read = { lastMessage: { body: 'Shall we?' }, unreadCount: 0 };
  // `there` must first show the message as read. Before that, marking it unread would change
  // nothing and prove nothing.
  await eventually(() => expect(chat(there)).toMatchObject(read));
  await there.api.markUnread(direct, sent.ok ? sent.data.id : '');
  await eventually(() => expect(unread()).toBe(1));
  // Time enough for `here` to send a read mark, were it still free to. The count is then asked of
  // the service, as a store could hide that the mark was sent.
  await wait(500);
  const list = await there.api.listConversations();
  expect(list.ok && list.data.find(({ id }) => id === direct)?.unreadCount).toBe(1);
  network.close();
});

test('what I have just read stays read, though an older list of chats comes after that', async () => {
  const { here, friend, direct, network } = await arrive();
  await friend.api.sendMessage(direct, { body: 'Look' });
  const unread = () => here.useStore.getState().conversations[direct]?.unreadCount;
  await eventually(() => expect(unread()).toBe(1));
  // The read mark waits before it takes effect, while the list is read with the count of 1 and
  // held after that.
  await steer('answer', { method: 'POST', path: `/conversations/${direct}/read`, hold: 'read' });
  await steer('answer', { method: 'GET', path: '/conversations', hold: 'list', late: true });
  const read = here.markChatRead(direct);
  const listed = here.refreshConversations();
  // Both calls have to reach the service before the first release. A list read after the mark
  // would bring 0 anyway.
  await wait(100);
  await steer('release', { hold: 'read' });
  await read;
  await steer('release', { hold: 'list' });
  await listed;
  expect(unread()).toBe(0);
  network.close();
});

test('what I read in a tunnel is read everywhere afterwards, but not what came meanwhile', async () => {
  const { here, there, friend, direct, group, network } = await arrive();
  const unread = ({ useStore }: typeof here) =>
    [direct, group].map((id) => useStore.getState().conversations[id]?.unreadCount);
  const say = (chatId: string) => friend.api.sendMessage(chatId, { body: 'News' });
  await Promise.all([say(direct), say(group)]);
  await eventually(() => expect([unread(here), unread(there)].flat()).toEqual([1, 1, 1, 1]));
  await Promise.all([here.loadLatest(direct), here.loadLatest(group)]);
  const tunnel = network.beGone(1000);
  // The friend's client doesn't go through the tunnel, so the group gets a message that `here`
  // can't have read.
  await Promise.all([here.markChatRead(direct), here.markChatRead(group), say(group)]);
  expect(unread(here)).toEqual([0, 0]);
  here.sendText(direct, 'I see');
  await tunnel;
  // The direct chat ends at 0 on both devices. The group ends at 2, the message from before the
  // tunnel and the one from meanwhile (1 + 1): the mark made in the tunnel clears nothing there
  // once something newer has come.
  await eventually(() => expect([unread(here), unread(there)].flat()).toEqual([0, 2, 0, 2]), 15_000);
  network.close();
});

test('a chat that was closed and read since doesn’t wait for its old lanterns', async () => {
  const { here, there, friend, group, network } = await arrive();
  const say = (body: string, lantern = false) => friend.api.sendMessage(group, { body, lantern });
  await say('For all of us', true);
  await here.api.closeChat(group, true);
  await say('Look up');
  // Waits until `here` holds the closing and the newer message together, so that the reading that
  // follows comes after both.
  await eventually(() => {
    const held = here.useStore.getState().conversations[group];
    expect(held).toMatchObject({ closedAt: expect.any(String), lastMessage: { body: 'Look up' } });
  });
  await here.markChatRead(group);
  await say('News');
  await there.loadLatest(group);
  there.setViewing(group);
  // The lantern was lit before the chat was closed and read. Did it still count, the other device
  // wouldn't see the chat though it shows the newest messages.
  await eventually(() => expect(there.seesChat(group)).toBe(true));
  network.close();
});

test('whoever is back in a group reads what was written meanwhile, and is offered its call', async () => {
  const { here, friend, group, myId, network } = await arrive();
  const say = async (body: string) => {
    const result = await friend.api.sendMessage(group, { body });
    return result.ok ? result.data.id : '';
  };
  const first = await say('Before');
  await here.loadLatest(group);
  await friend.api.removeMember(group, myId);
  // The chat has to be gone here first, so that the deletion and 'Meanwhile' happen while this
  // device is out of the group.
  await eventually(() => expect(here.useStore.getState().conversations[group]).toBeUndefined());
  await friend.api.deleteMessage(group, first);
  await say('Meanwhile');
  const call = await friend.api.startCall(group, false);
  expect(call.ok).toBe(true);
  await friend.api.addMembers(group, [myId]);
  await eventually(() => expect(here.useStore.getState().calls[group]).toBeDefined());
  await here.loadLatest(group);
  const bodies = here.chatMessages(group).list.flatMap(({ body, event }) => (event ? [] : body));
  // The deleted first message comes back as an empty body. Its text was loaded before the removal
  // and must not outlive it.
  expect(bodies).toEqual(['', 'Meanwhile']);
  network.close();
});

test('what I change on one device shows on the other: who is free for me, whose streams I mute, whether we see what is read', async () => {
  const { here, there, friend, friendId, direct, myId, network } = await arrive();
  here.startFriendsLive();
  const isFree = () => here.useSocial.getState().hanging.some(({ userId }) => userId === friendId);
  const readAt = () =>
    [here, there].map((one) => one.useStore.getState().conversations[direct]?.partnerReadAt);
  await friend.api.hang([myId]);
  await friend.api.markRead(direct);
  await here.refreshSocial();
  // Each value must be there before it's taken away, or the null and false expected below would
  // prove nothing.
  await eventually(() =>
    expect([isFree(), ...readAt()]).toEqual([true, expect.any(String), expect.any(String)]),
  );

  await there.setLiveAlertsMuted(friendId, true);
  await eventually(() => expect(here.useFriendsLive.getState().muted).toEqual([friendId]));
  await there.changePrivacy({ readReceipts: false });
  // Whoever sends no read receipts sees none either: the partner's read time goes on both devices.
  await eventually(() => expect(readAt()).toEqual([null, null]));
  await there.api.removeFriend(friendId);
  await eventually(() => expect(isFree()).toBe(false));
  network.close();
});
