/*
 * Lets five simulated devices of four people act at random on one constellation and one group,
 * then checks that each says what a fresh sign-in of the same person says. First all act at once
 * through bad networks. Then come rounds: outboxes settle, a witness for each person signs in anew
 * and compares, and every device does one more thing. The rounds end when time is up or a
 * difference lasts, and only then are all messages compared too. Seeded dice choose the deeds, and
 * the service is shared by everybody.
 */
import { openNetwork } from '../../test/badNetwork';
import { BAD, dice, differences, SECONDS, SEED, SLOW } from '../../test/chaos';
import { eventually, localService, openClient } from '../../test/client';
import type { Message, Person } from './records';
import { wait } from './wait';

/**
 * People write in a constellation and in a group, and change whatever can be changed there: roles, nebulas, friends,
 * names, who is in it. One of them has two devices, and calls fail or come late. In the end every client has to say,
 * without a reload, what a new sign-in says.
 */
const NAMES = ['nova', 'ada', 'ben', 'cleo'];
/** What fails is tried again, at first soon. */
const PATIENCE_MS = 15_000;
/** All messages are compared each time. */
const LOOK_EVERY_MS = 100;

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

/**
 * What all devices share: the constellation, the group, the code to join by, and ids, which leads
 * from a username to that user's id.
 */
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
  // Leaves out nova and oneself, so roles, kicks and friendships only concern the rest. For ada
  // these are ben and cleo; for nova, all three.
  const others = NAMES.filter((name) => name !== username && name !== 'nova');
  // Its length numbers the texts and names that are made up, and its last entry tells what was
  // done in a round.
  const deeds: string[] = [];

  // Read anew on each use, since the constellation can vanish from the store at any time. Without
  // it there are no nebulas, and most deeds then find nothing to do.
  const detail = () => client.useCx.getState().details[cid];
  const nebulas = () => detail()?.nebulas ?? [];
  const textNebula = () => pick(nebulas().filter(({ kind }) => kind === 'text'));
  const readable = (id: string) =>
    client.chatMessages(id).list.filter((one) => !client.isLocal(one) && !one.deleted);
  const mine = (id: string) => readable(id).filter(({ senderId }) => senderId === user.id);
  /** Nobody can open a group that isn't in their list. */
  const isInGroup = () => group in client.useStore.getState().conversations;
  // A quarter of the rolls choose the group, if it is in the list. Otherwise it's a random text
  // nebula, or an empty string when there is none.
  const anyChat = () => (roll() < 0.25 && isInGroup() ? group : textNebula()?.conversationId) ?? '';
  const words = () => `${username} ${deeds.length}${roll() < 0.4 ? ` @${pick(NAMES)}` : ''}`;

  // reloadLatest gets the thread's id alone, so the chat it belongs to has to be remembered first.
  const openThread = async (tid: string, chatId: string) => {
    client.rememberThread(tid, chatId);
    await client.loadThread(cid, tid);
    await client.reloadLatest(tid);
  };
  const anyThread = () => pick(Object.values(client.useThreads.getState()).map(({ thread }) => thread));

  // Deeds that anybody can do. Each checks first that its target is there, because others close,
  // delete and leave at the same time. Those that return a promise are waited for in actOnce; the
  // others only start something.
  const everybody = {
    write() {
      const chat = anyChat();
      if (chat) client.sendText(chat, words(), roll() < 0.3 ? pick(readable(chat).slice(-8)) : null);
    },
    edit() {
      const message = pick(mine(anyChat()).slice(-6));
      if (message) client.setBody(message, `${message.body} @${pick(NAMES)}`);
    },
    remove() {
      const message = pick(mine(anyChat()).slice(-6));
      if (message) client.setDeleted(message);
    },
    // The nebula counts as viewed until it has been loaded and marked read, and is left
    // afterwards.
    async look() {
      const nebula = textNebula();
      if (!nebula) return;
      client.setViewing(nebula.conversationId);
      await client.reloadLatest(nebula.conversationId);
      await client.markNebulaRead(cid, nebula);
      client.setViewing(null);
    },
    readGroup() {
      if (!isInGroup()) return;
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
    // Starts a thread in the forum and writes its first message. The reply needs the id that the
    // service gave the thread, so a failed start ends the deed.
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
      // False for a failed call and undefined for an empty list, so one check covers both.
      const thread = result.ok && pick(result.data.threads);
      if (!thread) return;
      await openThread(thread.id, nebula.conversationId);
      await client.readThread(cid, thread.id);
    },
    async answer() {
      const thread = anyThread();
      // A thread knows its nebula, not its chat. If the nebula is gone from the detail, no chat is
      // found and nothing is sent.
      const chatId = nebulas().find(({ id }) => id === thread?.nebulaId)?.conversationId;
      if (!thread || !chatId) return;
      await client.sendReply({ chatId, threadId: thread.id, body: words(), also: roll() < 0.2 });
    },
    async pin() {
      const nebula = textNebula();
      // Pins what isn't pinned and unpins what is, so repeated deeds go both ways.
      const isPinned = client.useCx.getState().pins.some((one) => one.nebula.id === nebula?.id);
      if (nebula) await client.pinNebula({ id: cid }, nebula, !isPinned);
    },
    async mute() {
      const nebula = textNebula();
      if (nebula) await client.muteNebula({ id: cid }, nebula, nebula.mutedUntil ? null : '8h');
    },
    beOtherwise() {
      const status = pick(['online', 'away', 'dnd', 'invisible'] as const);
      // Gets the place, the new value and a function that makes the call.
      return client.change(client.myStatusPlace, { status }, () => api.setMyStatus({ status }));
    },
    // Goes to the service directly, and its answer isn't handed to the store.
    rename: () => api.updateProfile({ displayName: `${username} ${deeds.length}`, bio: null }),
    // Friends are dropped in three of ten cases; people who aren't friends get a request. So
    // friendships keep coming and going.
    async unfriend() {
      const other = pick(others) ?? '';
      const isFriend = client.useStore.getState().friends.friends.some(({ id }) => id === ids[other]);
      if (isFriend && roll() < 0.3) await api.removeFriend(ids[other] ?? '');
      else if (!isFriend) await api.sendFriendRequest(other);
    },
    async leave() {
      if (!detail() || roll() < 0.5) return;
      const result = await cx.leave(cid);
      // The client forgets the constellation only after the service has agreed. act may later join
      // again by the code.
      if (result.ok) client.leftConstellation(cid);
    },
  };
  type Deed = () => unknown;
  // The keeper has every common deed but leaving and unfriending, so the constellation keeps its
  // owner.
  const { leave: _, unfriend: __, ...keeping } = everybody;
  const keeper: Record<string, Deed> = {
    ...keeping,
    async giveRole() {
      const who = pick(others) ?? '';
      const held = detail()?.members.find((member) => member.user.id === ids[who])?.roleIds ?? [];
      const owl = detail()?.roles.find(({ name }) => name === 'Night owl')?.id ?? '';
      // Replaces the whole list of roles: a member with the owl role ends with none, and one with
      // only another role, such as Moderator, has just the owl role afterwards. As one nebula is
      // shown by that role, this also changes who sees it.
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
      // Adds while there are fewer than two nebulas named new-, and otherwise removes the second.
      // One that renameNebula has called sky- no longer counts.
      const call = added[1]
        ? cx.removeNebula(cid, added[1].id)
        : cx.addNebula(cid, { ...fields, kind: 'text', name: `new-${deeds.length}` } as never);
      await client.runDetail(call);
    },
    async changeGroup() {
      const who = ids[pick(others) ?? ''] ?? '';
      const chat = client.useStore.getState().conversations[group];
      // Takes out who is in the group and adds who isn't. Without the chat in the store, it tries
      // to add.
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

  function act(names: string[]) {
    // Without the constellation, one time in five it joins by the code and otherwise tries to load
    // it. Neither is waited for, and the deed below goes on regardless.
    if (!detail()) roll() < 0.2 ? client.joinByCode(code) : client.loadDetail(cid);
    const name = pick(names) ?? '';
    // Noted before the deed runs, so the first text ends in 1, not 0.
    deeds.push(name);
    return habits[name]?.();
  }
  async function live(until: number) {
    network.be(BAD);
    while (Date.now() < until) {
      // Every habit is in the draw once, and those in often come on top. For people other than the
      // keeper, write has 4 of 26 entries.
      act([...often, ...Object.keys(habits)]);
      await wait(roll() * 200);
      const fate = roll();
      if (fate < 0.01) network.cut();
      else if (fate < 0.02) network.fallSilent(roll() * 2000);
    }
    // From here the network is well again, so that settle can empty the outbox.
    network.be({});
  }

  return {
    username,
    client,
    live,
    /** Does one thing, while calls fail. Answers what. */
    async actOnce() {
      // Where both name the same setting, SLOW wins.
      network.be({ ...BAD, ...SLOW });
      await act(Object.keys(habits));
      // Many deeds only start their calls. The network stays bad a little longer, so that these
      // meet the faults too.
      await wait(SLOW.delayMs);
      network.be({});
      return `${username}: ${deeds.at(-1)}`;
    },
    /** Nothing is on its way any more. */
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

/** What somebody's client says by now, of the people whom it has to know and of the constellations that are open. */
function sayings(client: Client, known: string[], open: string[]) {
  // Flattens the stores into labelled values, so that a difference can be named by its label. What
  // may rightly differ is left out or blanked: online counts, the sky, and the status of members
  // who aren't friends. Friends' presences are compared apart, by status alone.
  const { conversations, friends, presence, myStatus, people } = client.useStore.getState();
  const { cards, invites, pins, mentionsUnread, news, details } = client.useCx.getState();
  const isFriend = (id: string) => friends.friends.some((friend) => friend.id === id);
  const me = client.useSession.getState().user;
  const all: [string, unknown][] = [
    ['me', me],
    ['my status', myStatus],
    ...Object.values(conversations).map((chat): [string, unknown] => [`chat ${chat.name ?? chat.id}`, chat]),
    ['friends', friends.friends.map(({ presence: _, ...friend }) => friend)],
    ['requests', [friends.incoming, friends.outgoing]],
    ['presences', friends.friends.map(({ id }) => [id, presence[id]?.status])],
    ['names', known.map((id) => people[id])],
    // Who is there and who talks changes by the clock, and is told with the next answer.
    ['cards', cards.map(({ onlineCount, sky, ...card }) => card)],
    ['invites', invites],
    ['pins', pins],
    ['mentions', mentionsUnread],
    ['news', news],
    ['inbox', client.useCommunity.getState().inbox],
    ['glows', client.useSocial.getState()],
    ...open
      .flatMap((id) => details[id] ?? [])
      .flatMap((detail): [string, unknown][] => [
        ['constellation', { ...detail, members: null, nebulas: null }],
        ...detail.nebulas.map((nebula): [string, unknown] => [`nebula ${nebula.name}`, nebula]),
        ...detail.members.map((member): [string, unknown] => [
          `member ${member.user.username}`,
          isFriend(member.user.id) ? member : { ...member, status: null, activity: null, playing: null },
        ]),
      ]),
  ];
  // Only friends are told when somebody is called otherwise.
  const asTold = (_: string, value: unknown) => {
    // Runs for every value inside, whatever its type. Whatever has no display name passes
    // unchanged; a stranger's name is removed, as the client may rightly hold an old one.
    const person = value as Partial<Person> | null;
    const isTold = !person?.displayName || person.id === me?.id || isFriend(person.id ?? '');
    return isTold ? value : { ...person, displayName: undefined };
  };
  // The round trip through JSON drops undefined members, so a missing member and an undefined one
  // compare alike. In an array, undefined becomes null and keeps its place.
  return JSON.parse(JSON.stringify(Object.fromEntries(all), asTold));
}

/** Each page brings a message or makes sure of one. None comes any more of a nebula that closed unheard. */
async function scrollBack(client: Client, id: string): Promise<Message[]> {
  const chat = () => client.chatMessages(id);
  // The limit grows with the list: ten messages allow ten pages, and each page that brings more
  // raises it. If hasMore stays true while nothing comes, the loop still ends.
  for (let pages = 0; chat().hasMore && pages < chat().list.length; pages++) await client.loadOlder(id);
  return chat().list;
}

/**
 * Keyed by id, so that one missing message doesn't make all after it differ. The order is compared
 * apart, through idsOf.
 */
const byId = (list: Message[]) => Object.fromEntries(list.map((message) => [message.id, message]));
const idsOf = (list: Message[]) => list.map(({ id }) => id).join(' ');

/** What still differs after some time: calls that failed are tried again meanwhile, and a lost connection comes back. */
async function lasting(find: () => string[] | Promise<string[]>): Promise<string[]> {
  // Looks first and waits afterwards, so agreement at once costs no time. With 15,000 ms in steps
  // of 100 there are at most 151 looks. The time that the looks themselves take isn't counted.
  for (let left = PATIENCE_MS; ; left -= LOOK_EVERY_MS) {
    const faults = await find();
    if (faults.length === 0 || left <= 0) return faults;
    await wait(LOOK_EVERY_MS);
  }
}

/** Somebody's device on which they sign in anew each time, to see what is so. */
async function openWitness(username: string) {
  // Connects to the service's own address, so none of the bad networks lies between.
  const client = openClient(service.address());
  start(client);
  return {
    client,
    /** Compares what other devices of theirs say, until it's the same or some time has passed. */
    async compare(others: Client[]): Promise<string[]> {
      // No two sign-ins have the same token, and what is late for one of them is known by that.
      const { token, user } = await service.sessionOf(username);
      await client.startSession(token, user, false);
      // The inbox is null until it has been loaded, and comparing before that would show a
      // difference that means nothing.
      await eventually(() => expect(client.useCommunity.getState().inbox).not.toBeNull());
      // All constellations that any of the devices holds, so that the witness has a detail to
      // compare with each.
      const opened = new Set(others.flatMap(({ useCx }) => Object.keys(useCx.getState().details)));
      await Promise.all([client.refreshAll(), ...[...opened].map(client.loadDetail)]);
      // The witness decides whose names must be known. A device that lacks one of them has null in
      // that place and differs.
      const known = Object.keys(client.useStore.getState().people);
      return lasting(() =>
        others.flatMap((other) => {
          const open = Object.keys(other.useCx.getState().details);
          // Both sides are read anew at each look, because either can still change while time
          // passes.
          return differences(username, sayings(other, known, open), sayings(client, known, open));
        }),
      );
    },
    async compareMessages(other: Client): Promise<string[]> {
      const truths = new Map<string, Message[]>();
      for (const [id, { loaded, list }] of Object.entries(other.useStore.getState().messages)) {
        // A thread's messages are kept under the thread's id, while each message names the chat it
        // was sent in. The two differ only for threads, and then the witness must learn the chat
        // before it loads.
        const home = list[0]?.conversationId;
        // Whoever opens it loads it.
        if (!loaded || !home) continue;
        if (home !== id) client.rememberThread(id, home);
        await client.reloadLatest(id);
        // Fetched once. The looks below hold the device's changing list against it.
        truths.set(id, await scrollBack(client, id));
      }
      return lasting(async () => {
        const faults: string[] = [];
        for (const [id, truth] of truths) {
          // Scrolled back at each look, as the device may have loaded its list anew with only the
          // latest page.
          const held = await scrollBack(other, id);
          const where = `${username}, messages of ${id} in ${truth[0]?.conversationId}`;
          faults.push(...differences(where, byId(held), byId(truth)));
          faults.push(...differences(`${where}, in order`, idsOf(held), idsOf(truth)));
        }
        return faults;
      });
    },
  };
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
    // The second nebula is shown to one role only. At first ada has that role while ben and cleo
    // don't, and giveRole moves it about later.
    const sky = await nova?.client.loadDetail(world.cid);
    const owl = sky?.roles.find(({ name }) => name === 'Night owl')?.id ?? '';
    const gate = { visibility: 'roles' as const, roleIds: [owl] };
    await nova?.client.cx.updateNebula(world.cid, sky?.nebulas[1]?.id ?? '', gate);

    // In the order of NAMES, so a witness and its person's devices share an index.
    const witnesses = await Promise.all(NAMES.map(openWitness));
    // Both of ada's devices come back for index 1, and one device for each other index.
    const devicesOf = (at: number) =>
      all.flatMap(({ username, client }) => (username === NAMES[at] ? client : []));
    // Runs the question for all witnesses at once. Their answers are lists of lists for each
    // witness, so two levels are flattened to get plain faults.
    const ask = async (what: (witness: (typeof witnesses)[0], devices: Client[]) => Promise<string[][]>) =>
      (await Promise.all(witnesses.map((witness, at) => what(witness, devicesOf(at))))).flat(2);

    const end = Date.now() + SECONDS * 1000;
    // Ends after 40 percent of the time, which leaves the rest for the rounds. With 20 seconds,
    // all act at once for 8.
    await Promise.all(all.map((one) => one.live(end - SECONDS * 600)));
    const faults: string[] = [];
    let deeds = ['all at once'];
    // Much that happens mends what was missed before. So from now on each does one thing, and then nobody does anything.
    for (let isOver = false; !isOver; ) {
      await Promise.all(all.map((one) => one.settle()));
      const found = await ask(async (witness, devices) => [await witness.compare(devices)]);
      // The deeds of the round before head its differences, so that a fault points to what led to
      // it.
      if (found.length > 0) faults.push(`After ${deeds.join(', ')}:`, ...found);
      // Stops at the first round with faults, since later deeds could mend or hide them.
      isOver = Date.now() > end || faults.length > 0;
      if (isOver)
        faults.push(...(await ask((witness, devices) => Promise.all(devices.map(witness.compareMessages)))));
      // compare starts a session each round, so the last one is ended first.
      for (const { client } of witnesses) await client.endSessionLocally();
      // One deed for each device, all at the same time. What they answer becomes the heading of
      // the next round.
      if (!isOver) deeds = await Promise.all(all.map((one) => one.actOnce()));
    }
    for (const one of all) await one.leave();
    expect(faults).toEqual([]);
  },
  (SECONDS + 90) * 1000,
);
