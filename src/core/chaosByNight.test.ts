import { openNetwork } from '../../test/badNetwork';
import { BAD, dice, differences, SECONDS, SEED, SLOW } from '../../test/chaos';
import { eventually, localService, openClient } from '../../test/client';
import type { Message, SessionUser } from './records';
import { wait } from './wait';

/**
 * People write in a constellation and in a group, and change whatever can be changed there: roles, nebulas, friends,
 * names, who is in it. One of them has two devices, and calls fail or come late. In the end every client has to say,
 * without a reload, what a new sign-in says.
 */
const NAMES = ['nova', 'ada', 'ben', 'cleo'];

const service = localService({ pageSize: 10 });

type Client = ReturnType<typeof openClient>;

/** Everything that an app starts, and the tabs of the night side. */
function start(client: Client) {
  client.keepWords();
  client.startConstellations();
  client.startRealtime();
  client.startSocial();
  client.startCommunity();
}

type World = { cid: string; group: string; code: string; ids: Record<string, string> };

async function arrive(username: string, { cid, group, code, ids }: World, seed: number) {
  const roll = dice(seed);
  const pick = <T>(list: readonly T[]) => list[Math.floor(roll() * list.length)];
  const { token, user } = await service.sessionOf(username);
  const network = await openNetwork(service.address(), dice(seed + 1));
  const client = openClient(network.address);
  await client.startSession(token, user, false);
  start(client);
  const { api, cx } = client;
  const isKeeper = username === 'nova';
  const others = NAMES.filter((name) => name !== username && name !== 'nova');
  const deeds: string[] = [];

  const detail = () => client.useCx.getState().details[cid];
  const nebulas = () => detail()?.nebulas ?? [];
  const textNebula = () => pick(nebulas().filter(({ kind }) => kind === 'text'));
  const readable = (id: string) =>
    client.chatMessages(id).list.filter((one) => !client.isLocal(one) && !one.deleted);
  const mine = (id: string) => readable(id).filter(({ senderId }) => senderId === user.id);
  const anyChat = () => (roll() < 0.25 ? group : (textNebula()?.conversationId ?? group));
  const words = () => `${username} ${deeds.length}${roll() < 0.4 ? ` @${pick(NAMES)}` : ''}`;

  const openThread = async (tid: string, chatId: string) => {
    client.rememberThread(tid, chatId);
    await client.loadThread(cid, tid);
    await client.reloadLatest(tid);
  };
  const anyThread = () => pick(Object.values(client.useThreads.getState()).map(({ thread }) => thread));

  const everybody = {
    write() {
      const chat = anyChat();
      client.sendText(chat, words(), roll() < 0.3 ? pick(readable(chat).slice(-8)) : null);
    },
    edit() {
      const message = pick(mine(anyChat()).slice(-6));
      if (message) client.setBody(message, `${message.body} @${pick(NAMES)}`);
    },
    async remove() {
      const message = pick(mine(anyChat()).slice(-6));
      const result = message && (await api.deleteMessage(message.conversationId, message.id));
      if (result?.ok) client.updateMessage(result.data);
    },
    async look() {
      const nebula = textNebula();
      if (!nebula) return;
      client.setViewing(nebula.conversationId);
      await client.reloadLatest(nebula.conversationId);
      await client.markNebulaRead(cid, nebula);
      client.setViewing(null);
    },
    readGroup() {
      client.reloadLatest(group);
      client.markChatRead(group);
    },
    scrollUp: () => client.loadOlder(anyChat()),
    markUnread() {
      const message = pick(readable(anyChat()).slice(-5));
      if (message) client.markUnread(message);
    },
    async trail() {
      const nebula = textNebula();
      const parent = nebula && pick(readable(nebula.conversationId).slice(-5));
      if (!parent) return;
      const result = await client.threadsApi.start(cid, nebula.id, { parentMessageId: parent.id });
      if (result.ok) await openThread(result.data.thread.id, nebula.conversationId);
    },
    async signal() {
      const forum = nebulas().find(({ kind }) => kind === 'forum');
      if (!forum) return;
      const wish = { title: words(), tagIds: [] };
      const result = await client.threadsApi.start(cid, forum.id, wish);
      if (!result.ok) return;
      const { id: threadId } = result.data.thread;
      await openThread(threadId, forum.conversationId);
      await client.sendReply({ chatId: forum.conversationId, threadId, body: words(), also: false });
    },
    async lookIntoThread() {
      const nebula = pick(nebulas().filter(({ kind }) => kind !== 'voice'));
      if (!nebula) return;
      const result = await client.threadsApi.list(cid, nebula.id);
      const thread = result.ok && pick(result.data.threads);
      if (!thread) return;
      await openThread(thread.id, nebula.conversationId);
      await client.readThread(cid, thread.id);
    },
    async answer() {
      const thread = anyThread();
      const chatId = nebulas().find(({ id }) => id === thread?.nebulaId)?.conversationId;
      if (!thread || !chatId) return;
      await client.sendReply({ chatId, threadId: thread.id, body: words(), also: roll() < 0.2 });
    },
    async pin() {
      const nebula = textNebula();
      const isPinned = client.useCx.getState().pins.some((one) => one.nebula.id === nebula?.id);
      if (nebula) await client.pinNebula({ id: cid }, nebula, !isPinned);
    },
    async mute() {
      const nebula = textNebula();
      if (nebula) await client.muteNebula({ id: cid }, nebula, nebula.mutedUntil ? null : '8h');
    },
    async beOtherwise() {
      const status = pick(['online', 'away', 'dnd', 'invisible'] as const);
      const result = await client.change(client.myStatusPlace, { status }, () => api.setMyStatus({ status }));
      if (result.ok) client.putMyStatus(result.data);
    },
    rename: () => api.updateProfile({ displayName: `${username} ${deeds.length}`, bio: null }),
    async unfriend() {
      const other = pick(others) ?? '';
      const isFriend = client.useStore.getState().friends.friends.some(({ id }) => id === ids[other]);
      if (isFriend && roll() < 0.3) await api.removeFriend(ids[other] ?? '');
      else if (!isFriend) await api.sendFriendRequest(other);
    },
    async leave() {
      if (!detail() || roll() < 0.5) return;
      const result = await cx.leave(cid);
      if (result.ok) client.leftConstellation(cid);
    },
  };
  type Deed = () => unknown;
  const { leave: _, unfriend: __, ...keeping } = everybody;
  const keeper: Record<string, Deed> = {
    ...keeping,
    async giveRole() {
      const who = pick(others) ?? '';
      const held = detail()?.members.find((member) => member.user.id === ids[who])?.roleIds ?? [];
      const owl = detail()?.roles.find(({ name }) => name === 'Night owl')?.id ?? '';
      await client.runDetail(cx.setMemberRoles(cid, ids[who] ?? '', held.includes(owl) ? [] : [owl]));
    },
    async kick() {
      if (roll() < 0.5) await client.runDetail(cx.kick(cid, ids[pick(others) ?? ''] ?? ''));
    },
    async renameNebula() {
      const nebula = textNebula();
      if (nebula) await client.runDetail(cx.updateNebula(cid, nebula.id, { name: `sky-${deeds.length}` }));
    },
    async addOrCloseNebula() {
      const added = nebulas().filter(({ name }) => name.startsWith('new-'));
      const fields = { categoryId: null, topic: null, readOnly: false, visibility: 'everyone', roleIds: [] };
      const call = added[1]
        ? cx.removeNebula(cid, added[1].id)
        : cx.addNebula(cid, { ...fields, kind: 'text', name: `new-${deeds.length}` } as never);
      await client.runDetail(call);
    },
    async changeGroup() {
      const who = ids[pick(others) ?? ''] ?? '';
      const chat = client.useStore.getState().conversations[group];
      if (chat?.members.some(({ id }) => id === who)) await api.removeMember(group, who);
      else await api.addMembers(group, [who]);
    },
    renameGroup: () => client.renameGroup(group, `All ${deeds.length}`),
  };
  const habits: Record<string, Deed> = isKeeper ? keeper : everybody;
  const often = [
    'write',
    'write',
    'write',
    'look',
    'look',
    'answer',
    'lookIntoThread',
    'readGroup',
    'remove',
  ];

  async function live(until: number, { bad }: { bad: boolean }) {
    network.be({ ...BAD, ...(!bad && SLOW) });
    while (Date.now() < until) {
      if (!detail()) roll() < 0.2 ? client.joinByCode(code) : client.loadDetail(cid);
      const name = pick([...often, ...Object.keys(habits)]) ?? '';
      deeds.push(name);
      habits[name]?.();
      await wait(roll() * 200);
      const fate = bad ? roll() : 1;
      if (fate < 0.01) network.cut();
      else if (fate < 0.02) network.fallSilent(roll() * 2000);
    }
  }

  return {
    username,
    user,
    client,
    live,
    heal: () => network.be({}),
    async settle() {
      await eventually(() => {
        for (const [id, { status }] of Object.entries(client.useOutbox.getState().items)) {
          // Refused, as the place is closed by now.
          if (status === 'failed') client.discard(id);
        }
        expect(client.useOutbox.getState().items).toEqual({});
      }, 20_000);
    },
    async leave() {
      await client.endSessionLocally();
      network.close();
    },
  };
}

/** What somebody's client says by now, a line for each thing. */
function sayings(client: Client, known: Client): Record<string, unknown> {
  const { conversations, friends, presence, myStatus, people } = client.useStore.getState();
  const { cards, invites, pins, mentionsUnread, news, details } = client.useCx.getState();
  const isFriend = (id: string) => friends.friends.some((friend) => friend.id === id);
  const named = Object.keys(known.useStore.getState().people);
  const all: [string, unknown][] = [
    ['me', client.useSession.getState().user],
    ['my status', myStatus],
    ...Object.values(conversations).map((chat): [string, unknown] => [`chat ${chat.name ?? chat.id}`, chat]),
    ['friends', friends.friends.map(({ presence: _, ...friend }) => friend)],
    ['requests', [friends.incoming, friends.outgoing]],
    ['presences', friends.friends.map(({ id }) => [id, presence[id]?.status])],
    ['names', named.map((id) => people[id]?.displayName)],
    // Who is there and who talks changes by the clock, and is told with the next answer.
    ['cards', cards.map(({ onlineCount, sky, ...card }) => card)],
    ['invites', invites],
    ['pins', pins],
    ['mentions', mentionsUnread],
    ['news', news],
    ['inbox', client.useCommunity.getState().inbox],
    ['glows', client.useSocial.getState()],
    ...Object.values(details).flatMap((detail): [string, unknown][] => [
      ['constellation', { ...detail, members: null, nebulas: null }],
      ...detail.nebulas.map((nebula): [string, unknown] => [`nebula ${nebula.name}`, nebula]),
      ...detail.members.map((member): [string, unknown] => [
        `member ${member.user.username}`,
        isFriend(member.user.id) ? member : { ...member, status: null, activity: null, playing: null },
      ]),
    ]),
  ];
  return Object.fromEntries(all);
}

async function scrollBack(client: Client, id: string): Promise<Message[]> {
  while (client.chatMessages(id).hasMore && client.chatMessages(id).list.length > 0)
    await client.loadOlder(id);
  return client.chatMessages(id).list;
}

const byId = (list: Message[]) => Object.fromEntries(list.map((message) => [message.id, message]));

/** Somebody's client beside one that has just signed in. */
async function compare(who: string, client: Client, { cid }: World, user: SessionUser): Promise<string[]> {
  const { token } = await service.sessionOf(who);
  const fresh = openClient(service.address());
  await fresh.startSession(token, user, false);
  start(fresh);
  for (const id of Object.keys(client.useCx.getState().details)) await fresh.loadDetail(id);
  if (!client.useCx.getState().details[cid]) await client.loadDetail(cid);
  await fresh.refreshMe();
  let faults: string[] = [];
  await eventually(() => {
    faults = differences(who, sayings(client, fresh), sayings(fresh, fresh));
    expect(faults).toEqual([]);
  }, 8000).catch(() => {});

  for (const [id, { loaded, list }] of Object.entries(client.useStore.getState().messages)) {
    if (!loaded) continue;
    const home = list[0]?.conversationId ?? id;
    if (home !== id) fresh.rememberThread(id, home);
    await fresh.reloadLatest(id);
    const [held, truth] = [await scrollBack(client, id), await scrollBack(fresh, id)];
    const kind = client.useStore.getState().conversations[id] ? 'group' : home === id ? 'nebula' : 'thread';
    faults.push(...differences(`${who}, messages of ${kind} ${id}`, byId(held), byId(truth)));
  }
  await fresh.endSessionLocally();
  return faults;
}

test(
  `every client says what a new sign-in says (seed ${SEED})`,
  async () => {
    console.info(`Chaos by night for ${SECONDS} s with CHAOS_SEED=${SEED}`);
    const roll = dice(SEED);
    const code = 'abcdef1234';
    const { people, chats, constellations } = await service.steer<{
      people: Record<string, string>;
      chats: Record<string, string>;
      constellations: string[];
    }>('seed', {
      people: NAMES.map((username) => ({ username })),
      friendships: NAMES.flatMap((one, at) => NAMES.slice(at + 1).map((other) => [one, other])),
      chats: [{ key: 'group', members: NAMES, name: 'All' }],
      messages: [{ chat: 'All', count: 25 }],
      constellations: [
        {
          name: 'Sky',
          owner: 'nova',
          template: 'friends',
          forum: true,
          members: { ada: ['Night owl'], ben: ['Moderator'], cleo: [] },
          links: [code],
        },
      ],
    });
    const world = { cid: constellations[0] ?? '', group: chats.group ?? '', code, ids: people };
    const all = await Promise.all(
      ['nova', 'ada', 'ada', 'ben', 'cleo'].map((name) => arrive(name, world, roll() * 1e9)),
    );
    // Only some see it, and who does changes.
    const [nova] = all;
    const sky = await nova?.client.loadDetail(world.cid);
    const owl = sky?.roles.find(({ name }) => name === 'Night owl')?.id ?? '';
    const gate = { visibility: 'roles' as const, roleIds: [owl] };
    await nova?.client.cx.updateNebula(world.cid, sky?.nebulas[1]?.id ?? '', gate);

    const end = Date.now() + SECONDS * 1000;
    await Promise.all(all.map((one) => one.live(end - SECONDS * 400, { bad: true })));
    await Promise.all(all.map((one) => one.live(end, { bad: false })));
    for (const one of all) one.heal();
    await Promise.all(all.map((one) => one.settle()));
    await wait(4000);

    const faults = await Promise.all(
      all.map(({ username, client, user }) => compare(username, client, world, user)),
    );
    for (const one of all) await one.leave();
    expect(faults.flat()).toEqual([]);
  },
  (SECONDS + 90) * 1000,
);
