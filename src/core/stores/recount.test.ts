/*
 * Signs in a keeper and a member at a local service and compares what the member's stores hold
 * with what the keeper has done. Each test begins with `meet`, which seeds a constellation, closes
 * its second nebula to all but one role and connects the member live; the counter of names is
 * shared by the tests. The keeper then acts through the api, and `eventually` waits until the
 * change has reached the member. `told` gathers the mention counts and quotes from several stores,
 * so that a place left out of step shows.
 */
import { eventually, localService } from '../../../test/client';
import type { Message } from '../records';

const { signIn, steer } = localService();

type Client = Awaited<ReturnType<typeof signIn>>;

let names = 0;

/** A keeper and a member of a constellation, in whose second nebula only those with a role are. */
async function meet() {
  // The counter goes up before the first name is made, and the second reads it as it is then: the
  // first meeting has keeper1 and member1, the next keeper2 and member2.
  const [keeper, member] = [`keeper${++names}`, `member${names}`];
  const { people, constellations } = await steer<{
    people: Record<string, string>;
    constellations: string[];
  }>('seed', {
    people: [{ username: keeper }, { username: member }],
    friendships: [[keeper, member]],
    constellations: [
      { name: 'Sky', owner: keeper, template: 'friends', members: { [member]: ['Night owl'] } },
    ],
  });
  const cid = constellations[0] ?? '';
  const [owner, me] = [await signIn(keeper), await signIn(member)];
  const { roles = [], nebulas = [] } = (await owner.loadDetail(cid)) ?? {};
  const owl = roles.find(({ name }) => name === 'Night owl')?.id ?? '';
  // Skips the first nebula and takes the second. The empty ids keep the destructuring from failing
  // when there is none.
  const [, { id: nid, conversationId: chatId } = { id: '', conversationId: '' }] = nebulas;
  await owner.cx.updateNebula(cid, nid, { visibility: 'roles', roleIds: [owl] });
  // What listens is started first, and the wait for the connection comes before any test acts: a
  // message sent earlier might not come live.
  me.startConstellations();
  me.startRealtime();
  me.startCommunity();
  await eventually(() => expect(me.useStore.getState().connected).toBe(true));
  await me.loadDetail(cid);
  const say = async (body: string) => {
    const result = await owner.api.sendMessage(chatId, { body });
    return (result.ok && result.data) as Message;
  };
  return { owner, me, cid, nid, chatId, myId: people[member] ?? '', name: member, say };
}

/** Every place that tells how often I'm named, and quotes it. */
function told({ useCx, useCommunity }: Client) {
  // `inbox` is undefined until an inbox is held, and `nebulas` covers just the constellations
  // whose details are loaded.
  const { mentionsUnread, cards, news, details } = useCx.getState();
  return {
    mentions: mentionsUnread,
    inbox: useCommunity.getState().inbox?.mentions,
    cards: cards.map(({ mentionCount }) => mentionCount),
    news: news.map(({ last }) => last?.text),
    nebulas: Object.values(details).flatMap(({ nebulas }) => nebulas.map(({ mentionCount }) => mentionCount)),
  };
}

type Meeting = Awaited<ReturnType<typeof meet>>;

// Each row takes the mention away by another route. The function gets the whole meeting and the
// message, and the test awaits what it returns.
test.each<[string, (now: Meeting, message: Message) => Promise<unknown>]>([
  ['deleted', ({ owner, chatId }, { id }) => owner.api.deleteMessage(chatId, id)],
  ['closed to me with a role', ({ owner, cid, myId }) => owner.cx.setMemberRoles(cid, myId, [])],
  ['in a nebula that is gone', ({ owner, cid, nid }) => owner.cx.removeNebula(cid, nid)],
  ['where I was removed', ({ owner, cid, myId }) => owner.cx.kick(cid, myId)],
])('what named me counts nowhere and can be read nowhere once it is %s', async (_, undo) => {
  const now = await meet();
  const { me, name, say } = now;
  const message = await say(`Hello @${name}`);
  // The counts have to be seen at 1 first. Otherwise the check for nothing below could pass before
  // the mention had even come.
  await eventually(() =>
    expect(told(me)).toMatchObject({ mentions: 1, inbox: 1, cards: [1], news: [message.body] }),
  );
  await undo(now, message);
  await eventually(() => {
    const { mentions, inbox, cards, news, nebulas } = told(me);
    // Zeros and undefined are both dropped, so a card that is gone passes as well as one that
    // counts 0: [0, 0, 0] becomes [], while [0, 1, 0] leaves [1] and fails.
    expect([mentions, inbox, ...cards, ...nebulas].filter(Boolean)).toEqual([]);
    expect(news).not.toContain(message.body);
  });
});

test('an edit that names me counts, and an answer in a trail until I have read it there', async () => {
  const { owner, me, cid, nid, chatId, name, say } = await meet();
  const { id } = await say('Hello');
  // The message named nobody when it was sent, so the 1 can only come from the edit.
  await owner.api.editMessage(chatId, id, `Hello @${name}`);
  await eventually(() => expect(told(me)).toMatchObject({ mentions: 1, inbox: 1, cards: [1] }));
  const trail = await owner.threadsApi.start(cid, nid, { parentMessageId: id });
  const tid = trail.ok ? trail.data.thread.id : '';
  await owner.threadsApi.send(chatId, tid, `And @${name}`);
  await eventually(() => expect(told(me)).toMatchObject({ mentions: 2, inbox: 2 }));
  // Of the two mentions, the one in the trail goes and the one in the nebula's own chat stays: 2
  // becomes 1.
  await me.readThread(cid, tid);
  await eventually(() => expect(told(me)).toMatchObject({ mentions: 1, inbox: 1 }));
});

test('what named me is only new in its nebula once I have read all of the inbox, on whatever device', async () => {
  const { me, cid, name, say } = await meet();
  await say(`Hello @${name}`);
  // Index 1 is the nebula that `meet` has closed and in which `say` writes.
  const counts = () => [told(me), me.useCx.getState().details[cid]?.nebulas[1]];
  const named = { mentions: 1, inbox: 1, cards: [1] };
  await eventually(() => expect(counts()).toMatchObject([named, { unreadCount: 1, mentionCount: 1 }]));
  // A second client of the same person reads the inbox, so the first has to learn of it from the
  // server. The message itself stays unread: `unreadCount` keeps its 1 while `mentionCount` falls
  // to 0.
  await (await signIn(name)).community.inboxReadAll();
  const read = { mentions: 0, inbox: 0, cards: [0] };
  await eventually(() => expect(counts()).toMatchObject([read, { unreadCount: 1, mentionCount: 0 }]));
});

test('a friend is called anew also where they are quoted from a constellation that was never opened', async () => {
  const { owner, me, say } = await meet();
  // Without details there is no list of members to take the new name from: the quote in the news
  // must be changed itself.
  me.useCx.setState({ details: {} });
  await say('Hello');
  const quoted = () => me.useCx.getState().news.map(({ last }) => last?.sender?.displayName);
  await eventually(() => expect(quoted()).toHaveLength(1));
  await owner.api.updateProfile({ displayName: 'Skipper' });
  await eventually(() => expect(quoted()).toEqual(['Skipper']));
});

test('whoever has become a friend is called as they are by now', async () => {
  const { owner, me, cid, myId, name } = await meet();
  const ownerId = owner.useSession.getState().user?.id ?? '';
  const called = () =>
    me.useCx.getState().details[cid]?.members.find(({ user }) => user.id === ownerId)?.user.displayName;
  await me.refreshFriends();
  // The rename waits until the friendship is seen to have ended, so that it falls in the time
  // between. A request from each side then makes them friends again.
  await owner.api.removeFriend(myId);
  await eventually(() => expect(me.useStore.getState().friends.friends).toEqual([]));
  await owner.api.updateProfile({ displayName: 'Captain' });
  await me.api.sendFriendRequest(owner.useSession.getState().user?.username ?? '');
  await owner.api.sendFriendRequest(name);
  await eventually(() => expect(called()).toBe('Captain'));
});

test('what was written and deleted while I was out of a nebula is as it is by now once I am back', async () => {
  const { owner, me, cid, chatId, myId, say } = await meet();
  const first = await say('Before');
  await me.loadLatest(chatId);
  // Noted before they are taken away, since the same roles are given back later.
  const roles = me.useCx.getState().details[cid]?.members.find(({ user }) => user.id === myId)?.roleIds ?? [];
  await owner.cx.setMemberRoles(cid, myId, []);
  const isIn = () => me.useCx.getState().chats[chatId] !== undefined;
  // Only once the chat is gone from the member's store do the deletion and 'Meanwhile' follow, so
  // neither can be applied to a chat that is still held.
  await eventually(() => expect(isIn()).toBe(false));
  await owner.api.deleteMessage(chatId, first.id);
  await say('Meanwhile');
  await owner.cx.setMemberRoles(cid, myId, roles);
  await eventually(() => expect(isIn()).toBe(true));
  await say('After');
  // As a screen does: what fetches all chats after a lost connection may be at it.
  await me.reloadLatest(chatId);
  // A deleted message keeps its row with an empty body, so 'Before' stands there as ''.
  expect(me.chatMessages(chatId).list.map(({ body }) => body)).toEqual(['', 'Meanwhile', 'After']);
});
