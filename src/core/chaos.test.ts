/*
 * Runs four simulated phones against one local service and compares what they hold with the
 * service's own state. Each phone draws its deeds from seeded dice and talks through a network of
 * its own that delays, fails, cuts or falls silent. The test first lets all of them live in bad
 * conditions, then in slow ones, then heals the networks and waits for the outboxes to empty.
 * After that it compares sent texts, counts, order and each message. All phones add to one shared
 * list of faults, which must be empty at the end.
 */
import { openNetwork } from '../../test/badNetwork';
import { BAD, dice, differences, inJson, SECONDS, SEED, SLOW } from '../../test/chaos';
import { eventually, localService, openClient } from '../../test/client';
import type { Conversation, Message } from './records';
import { wait } from './wait';

/**
 * People write, edit, react, delete and read in two chats at once, each through a bad network of their own. In the end
 * every one of them must hold exactly what the service holds. `npm run chaos` takes longer over it than the other tests
 * do.
 */
const NAMES = ['ada', 'ben', 'cleo'];
const EMOJI = ['🔥', '👍', '🌙'];

/**
 * Small pages make the 35 seeded messages of a chat span several of them, so loading older ones is
 * put to work.
 */
const service = localService({ pageSize: 10 });

type Client = ReturnType<typeof openClient>;

/** Somebody with a phone, whose app ends and starts again. */
async function arrive(username: string, chats: string[], seed: number, faults: string[]) {
  const roll = dice(seed);
  // An empty list gives undefined, so callers check what they get. With three entries, a roll of
  // 0.5 gives index 1.
  const pick = <T>(list: readonly T[]) => list[Math.floor(roll() * list.length)];
  const { token, user } = await service.sessionOf(username);
  let client: Client;
  let network: Awaited<ReturnType<typeof openNetwork>>;
  // Lives outside the client, so that the next start of the app finds what the last one stored.
  let texts = new Map<string, string>();
  /** Client ids of all that was sent. */
  const sent: string[] = [];

  // The client needs the network's address, so the network opens first. The watcher subscribes
  // before the session starts, to see the very first messages too. The network's dice begin anew
  // with each start, while roll runs on.
  async function startApp() {
    network = await openNetwork(service.address(), dice(seed + 1));
    client = openClient(network.address, texts);
    watchDeleted(client, (body) => faults.push(`${username} can read again what was deleted: ${body}`));
    await client.startSession(token, user, true);
    client.startRealtime();
    client.keepWords();
  }
  async function endApp() {
    network.close();
    // The phone keeps them; only what is left of the app here is signed out.
    texts = new Map(texts);
    await client.endSessionLocally();
  }
  await startApp();

  // Leaves out messages that are still local, so that deeds refer to those the service knows.
  const held = (chat: string) => client.chatMessages(chat).list.filter((one) => !client.isLocal(one));
  const readable = (chat: string) => held(chat).filter(({ deleted }) => !deleted);
  const mine = (chat: string) => readable(chat).filter(({ senderId }) => senderId === user.id);

  function write(chat: string) {
    const mention = roll() < 0.2 ? ` @${pick(NAMES)}` : '';
    const quoted = roll() < 0.4 ? pick(readable(chat).slice(-8)) : null;
    client.sendText(chat, `${username} ${sent.length}${mention}`, quoted);
    // Read straight after sendText, before anything else can run, so the last item in the outbox
    // is this text. The id is compared with what arrived at the end.
    sent.push(Object.values(client.useOutbox.getState().items).at(-1)?.clientId ?? '');
  }
  function react(chat: string) {
    const message = pick(readable(chat).slice(-12));
    if (message) client.setReaction(message, pick(EMOJI) ?? '', roll() < 0.7);
  }
  function edit(chat: string) {
    const message = pick(mine(chat));
    if (message) client.setBody(message, `${message.body}!`);
  }
  function remove(chat: string) {
    const message = pick(mine(chat));
    if (message) client.setDeleted(message);
  }
  function read(chat: string) {
    client.setViewing(chat);
    client.reloadLatest(chat);
    client.markChatRead(chat);
  }
  const leave = () => client.setViewing(null);
  const scrollUp = (chat: string) => client.loadOlder(chat);
  // Repeats set the odds: of twelve entries four write and three react, so a third of the deeds
  // are new texts.
  const habits = [write, write, write, write, react, react, react, edit, remove, scrollUp, read, leave];

  async function live(until: number, { bad }: { bad: boolean }) {
    network.be(bad ? BAD : SLOW);
    while (Date.now() < until) {
      // Not awaited, so deeds overlap with one another and with the faults of the network.
      pick(habits)?.(pick(chats) ?? '');
      await wait(roll() * 120);
      if (!bad) continue;
      // One roll picks at most one fault: below 0.01 a cut, below 0.02 a silence of up to three
      // seconds, below 0.023 a restart. So 0.021 restarts the app.
      const fate = roll();
      if (fate < 0.01) network.cut();
      else if (fate < 0.02) network.fallSilent(roll() * 3000);
      else if (fate < 0.023) {
        await endApp();
        await startApp();
        // The restart opened a new network, which has to be told again to be bad.
        network.be(BAD);
      }
    }
  }

  return {
    username,
    chats,
    sent,
    live,
    leave: endApp,
    heal: () => network.be({}),
    /** Nothing is on its way any more. */
    async settle() {
      // Failed texts are retried, not dropped, since each one sent must have arrived by the end.
      // The check repeats until the outbox is empty.
      await eventually(() => {
        for (const [id, { status }] of Object.entries(client.useOutbox.getState().items)) {
          if (status === 'failed') client.retry(id);
        }
        expect(client.useOutbox.getState().items).toEqual({});
      }, 20_000);
    },
    async scrollBack(chat: string) {
      while (client.chatMessages(chat).hasMore) await client.loadOlder(chat);
      return client.chatMessages(chat).list;
    },
    counts: (chat: string) => countsOf(client.useStore.getState().conversations[chat]),
    // Asks the service at its own address, past this person's network and client, so the answer
    // doesn't depend on what is under test.
    async trueCounts(chat: string) {
      const answer = await fetch(`${service.address()}/conversations`, {
        headers: { Authorization: `Bearer ${token}` },
      });
      const { conversations } = (await answer.json()) as { conversations: Conversation[] };
      return countsOf(conversations.find(({ id }) => id === chat));
    },
  };
}

/** Once somebody's phone has heard that a message was deleted, its text mustn't show again, not even for a moment. */
function watchDeleted(client: Client, report: (body: string) => void) {
  // Only grows, and outlives each change of the store, so a text that comes back much later is
  // still noticed.
  const deleted = new Set<string>();
  client.useStore.subscribe(({ messages }, before) => {
    // The same object means that this change of the store didn't touch messages.
    if (messages === before.messages) return;
    for (const { list } of Object.values(messages)) {
      for (const message of list) {
        // While I'm deleting it, its words are still held.
        if (message.deleted && !message.body) deleted.add(message.id);
        // A quote carries its own copy of the text, so it is checked under the id of the message
        // it quotes.
        for (const { id, body } of message.replyTo ? [message, message.replyTo] : [message])
          if (body && deleted.has(id)) report(body);
      }
    }
  });
}

const countsOf = (chat?: Conversation) =>
  chat && { unread: chat.unreadCount, mentions: chat.mentionCount, last: chat.lastMessage };

test(
  `every client holds what the service holds (seed ${SEED})`,
  async () => {
    console.info(`Chaos for ${SECONDS} s with CHAOS_SEED=${SEED}`);
    const roll = dice(SEED);
    const faults: string[] = [];
    const { chats } = await service.steer<{ chats: Record<string, string> }>('seed', {
      people: NAMES.map((username) => ({ username })),
      friendships: [
        ['ada', 'ben'],
        ['ada', 'cleo'],
        ['ben', 'cleo'],
      ],
      chats: [
        { key: 'direct', members: ['ada', 'ben'] },
        { key: 'group', members: NAMES, name: 'All' },
      ],
      messages: [
        { chat: 'ada+ben', count: 35 },
        { chat: 'All', count: 35 },
      ],
    });
    const { direct = '', group = '' } = chats;
    // One person has two phones.
    const people = await Promise.all(
      ['ada', 'ada', 'ben', 'cleo'].map((name) =>
        arrive(name, name === 'cleo' ? [group] : [direct, group], roll() * 1e9, faults),
      ),
    );

    const end = Date.now() + SECONDS * 1000;
    // The last quarter is kept for the slow phase. With 20 seconds, the bad phase ends after 15
    // and the slow one fills the last 5.
    await Promise.all(people.map((one) => one.live(end - SECONDS * 250, { bad: true })));
    // A lost connection makes clients look at everything again. Without one, nothing mends what went wrong.
    await Promise.all(people.map((one) => one.live(end, { bad: false })));
    for (const one of people) one.heal();
    await Promise.all(people.map((one) => one.settle()));
    // settle looks at the outbox alone. This leaves time for what doesn't pass through it.
    await wait(4000);

    // Messages without a client id drop out, so the list can be held against the ids the phones
    // noted.
    const arrived = [direct, group].flatMap((chat) =>
      (service.state().chats.get(chat)?.messages ?? []).flatMap(({ clientId }) => clientId ?? []),
    );
    const sent = people.flatMap((one) => one.sent);
    console.info(`${sent.length} messages`);
    // Sorted, because people write at the same time. Both are lists, not sets, so a text that
    // arrived twice shows up.
    expect(arrived.sort()).toEqual(sent.sort());

    for (const one of people) {
      for (const chat of one.chats) {
        const where = `${one.username}, ${chat === group ? 'group' : 'direct'}`;
        const truth = inJson(service.state().chats.get(chat)?.messages ?? []);
        faults.push(...differences(`${where}, counts`, one.counts(chat), await one.trueCounts(chat)));
        const held = await one.scrollBack(chat);
        faults.push(...differences(`${where}, order`, bodies(held), bodies(truth)));
        for (const message of truth) {
          const copy = held.find(({ id }) => id === message.id);
          // A missing copy is skipped here, as the comparison of order has already reported it.
          if (copy) faults.push(...differences(`${where}, "${message.body}"`, copy, message));
        }
      }
    }
    for (const one of people) await one.leave();
    expect(faults).toEqual([]);
  },
  (SECONDS + 90) * 1000,
);

/**
 * A message with an empty text is stood for by its id, so it still counts in the order.
 */
const bodies = (list: Message[]) => list.map(({ body, id }) => body || id);
