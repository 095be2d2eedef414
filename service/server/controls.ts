/*
 * Adds the `/_controls/` routes with which a test logs people in, plans answers, reads what was
 * sent, cuts connections, fills the world and changes settings. The handlers work directly on the
 * shared `state`, `settings` and `live` of the running service, so their effects show in the next
 * ordinary call. Seeding goes from people to chats to messages, because each step looks up by name
 * what the one before has added. Names are resolved in one place for people and one for chats, and
 * an unknown one ends the call with 404.
 */
import type { Context, Hono } from 'hono';
import type { Announcement, Message } from '@/core/records';
import { directChat, threadIn } from '../chats/access';
import { leaveUnread } from '../chats/reading';
import { type Chat, newChat } from '../chats/state';
import { previewOf } from '../chats/views';
import { history, justAfter } from '../chats/writing';
import { type SeedConstellation, seedConstellation } from '../constellations/seeding';
import { tellParent } from '../constellations/threads';
import { type Account, accountNamed, newAccount, openSession } from '../people/state';
import { sessionUser, tellPresence } from '../people/views';
import { pushLive } from '../pushes/notices';
import { addRoomControls } from '../rooms/controls';
import { portrait } from '../world/drawings';
import { attach, type Files } from '../world/files';
import { PASSWORD } from '../world/villagers';
import type { Service } from './frame';
import { done, fields, refuse, textOf } from './http';
import { idOf } from './ids';
import { isOlder } from './live';
import type { Settings } from './settings';
import { MINUTE, stamp } from './time';
import type { newTrace } from './trace';

type SeedPerson = Partial<Omit<Account, 'password'>> & { username: string; picture?: boolean };
type SeedChat = { key?: string; members: string[]; name?: string };
type SeedMessage = Partial<Message> &
  Files & {
    /** A chat's id, its `key` or name, or "maya+theo" for their direct chat. */
    chat: string;
    from?: string;
    replyToId?: string;
    minutesAgo?: number;
    /** That many numbered messages, by all members in turn. */
    count?: number;
    /** How many of them the others haven't read: 1, or 0 with a `count`. */
    unread?: number;
  };
type Seed = {
  people?: SeedPerson[];
  friendships?: [string, string][];
  requests?: [string, string][];
  blocks?: [string, string][];
  chats?: SeedChat[];
  messages?: SeedMessage[];
  constellations?: SeedConstellation[];
};

/** Lets tests steer the service. Anybody who reaches it may, so it is off unless asked for. */
export function addControls(app: Hono, service: Service, trace: ReturnType<typeof newTrace>) {
  const { state, settings, live } = service;
  // Kept for as long as the app runs, so a later seed can write to a chat of an earlier one. A key
  // that is used again points to the newer chat.
  const chatKeys = new Map<string, string>();

  const person = (name: unknown) =>
    accountNamed(state, textOf(name)) ?? refuse(404, `Nobody is called "${name}".`);
  // The type is only asserted: nothing checks the body's fields against it.
  const input = async <T>(c: Context) => (await fields(c)) as T;

  // Tries a seeded key first, then an id, then two usernames around a plus, and chat names last.
  // "maya+theo" thus goes to `directChat` unless a seeded chat already holds that key.
  function chatCalled(name: string): Chat {
    const found = state.chats.get(chatKeys.get(name) ?? name);
    if (found) return found;
    const [first, second] = name.split('+');
    if (first && second) return directChat(service, person(first).id, person(second).id);
    return [...state.chats.values()].find((chat) => chat.name === name) ?? refuse(404, `No chat "${name}".`);
  }

  function seedMessages({
    chat: name,
    from,
    replyToId,
    minutesAgo = 0,
    count,
    unread,
    photos,
    voice,
    film,
    file,
    stuck,
    ...about
  }: SeedMessage) {
    const chat = chatCalled(name);
    const members = [...chat.members.keys()];
    // Two that are seeded within a millisecond stay in their order.
    const last = minutesAgo
      ? Date.now() - minutesAgo * MINUTE
      : Math.max(Date.now(), justAfter(chat.messages.at(-1)));
    const number = count ?? 1;
    // Only a message of the same chat can be quoted. An id that isn't found there leaves the new
    // message without a quote.
    const quoted = replyToId && chat.messages.find(({ id }) => id === replyToId);
    // The messages lie a minute apart and the newest is at `last`: a `count` of 3 with
    // `minutesAgo` 10 gives 12, 11 and 10 minutes ago. The seed's own fields are spread over the
    // default body, time and attachments, but `senderId` comes after them and wins.
    const added = history(
      chat,
      Array.from({ length: number }, (_, i) => {
        // Without `from` the members take turns: with three members, the fourth message is by the
        // first again.
        const senderId = from ? person(from).id : (members[i % members.length] ?? chat.createdBy);
        // Many messages show many different photos.
        const shown = count ? photos?.map((name) => `${i + 1} ${name}`) : photos;
        const attachments = attach(service, chat, senderId, { photos: shown, voice, film, file, stuck });
        return {
          body: attachments.length > 0 ? '' : `Message ${i + 1}`,
          createdAt: stamp(last - (number - 1 - i) * MINUTE),
          ...(quoted && { replyTo: previewOf(quoted) }),
          attachments,
          ...about,
          senderId,
        };
      }),
      about.threadId,
    );
    // Messages in a thread go through `tellParent` and skip the unread step for the chat's
    // members.
    if (about.threadId) tellParent(service, chat, threadIn(chat, about.threadId));
    else for (const id of members) leaveUnread(chat, id, unread ?? (count ? 0 : 1));
    return added;
  }

  addRoomControls(app, service, person);

  app.post('/_controls/session', async (c) => {
    const account = person((await fields(c)).username);
    return c.json({ token: openSession(state, account.id).token, user: sessionUser(account) });
  });

  app.post('/_controls/answer', async (c) => {
    const { method, path, ...rest } = await fields(c);
    if (!textOf(method) || !textOf(path)) refuse(400, 'An answer needs a method and a path.');
    // `times` stands before the spread so that the body can change it. Method and path stand after
    // it, so the checked texts are what gets planned.
    trace.plan({ times: 1, ...rest, method: textOf(method).toUpperCase(), path: textOf(path) });
    return done(c);
  });

  app.post('/_controls/release', async (c) => {
    trace.release(textOf((await fields(c)).hold));
    return done(c);
  });

  app.get('/_controls/log', (c) => c.json(trace.since(Number(c.req.query('since') ?? 0))));

  app.post('/_controls/emit', async (c) => {
    const { to, event, payload } = await input<{ to: string[]; event: string; payload?: unknown }>(c);
    live.emit(
      to.map((name) => person(name).id),
      event,
      payload,
    );
    return done(c);
  });

  app.post('/_controls/cut', async (c) => {
    live.cut(person((await fields(c)).username).id);
    return done(c);
  });

  app.post('/_controls/end-session', async (c) => {
    const { id } = person((await fields(c)).username);
    // The sessions are copied into a list first, as `live.end` deletes from the same map during
    // the loop.
    for (const session of [...state.sessions.values()]) if (session.userId === id) live.end(session);
    return done(c);
  });

  /** What the service would have sent by mail or text message, newest last. */
  app.get('/_controls/letters', (c) => c.json({ letters: state.letters }));

  app.post('/_controls/seed', async (c) => {
    const seed = await input<Seed>(c);
    const people: Record<string, string> = {};
    const chats: Record<string, string> = {};
    for (const { picture, ...about } of seed.people ?? []) {
      // Another test's person of that name goes on under another; those who always live here stay.
      const namesake = accountNamed(state, about.username);
      // An account that always lives here is known by its id, which is derived from its name. Any
      // other gives up the name and gets the start of its id as a suffix, so "rosa" with an id
      // beginning 3fa85f64 becomes "rosa.3fa85f64".
      if (namesake && namesake.id !== idOf(about.username))
        namesake.username += `.${namesake.id.slice(0, 8)}`;
      // The seed's fields come last and replace the default display name.
      const account = newAccount({ displayName: about.username, password: PASSWORD, ...about });
      if (picture) account.avatar = portrait(account.username);
      state.accounts.set(account.id, account);
      people[account.username] = account.id;
    }
    // Friendship is stored on both accounts, and both sides have to be kept alike. Requests and
    // blocks below are stored only on the account that asks or blocks.
    for (const names of seed.friendships ?? []) {
      const [a, b] = names.map(person) as [Account, Account];
      a.friends.add(b.id);
      b.friends.add(a.id);
    }
    for (const [from, to] of seed.requests ?? []) person(from).asked.add(person(to).id);
    for (const [by, whom] of seed.blocks ?? []) person(by).blocked.add(person(whom).id);
    for (const { key, members, name } of seed.chats ?? []) {
      const ids = members.map((member) => person(member).id);
      const [first = '', second = ''] = ids;
      // Two members without a name get their direct chat. The same two with a name, or three
      // without one, make a group, which the first member has created.
      const isGroup = !!name || ids.length > 2;
      const chat = isGroup
        ? newChat({ kind: 'group', createdBy: first, name: name ?? null }, ids)
        : directChat(service, first, second);
      state.chats.set(chat.id, chat);
      // The same fallback names the chat in the answer: key, then name, then the usernames joined
      // by a plus, in the order given.
      chatKeys.set(key ?? name ?? members.join('+'), chat.id);
      chats[key ?? name ?? members.join('+')] = chat.id;
    }
    const messages = (seed.messages ?? []).flatMap(seedMessages).map(({ id }) => id);
    const constellations = (seed.constellations ?? []).flatMap((one) =>
      seedConstellation(service, one, person),
    );
    return c.json({ people, chats, messages, constellations });
  });

  app.post('/_controls/set', async (c) => {
    const {
      people = {},
      announcement,
      ...changes
    } = await input<
      Partial<Settings> & {
        people?: Record<string, Partial<Omit<Account, 'password'>>>;
        announcement?: Announcement | null;
      }
    >(c);
    // Checked before anything is assigned, so one misspelt setting leaves all of them unchanged.
    // `people` and `announcement` were taken out above and don't count as settings.
    const unknown = Object.keys(changes).filter((name) => !(name in settings));
    if (unknown.length > 0) refuse(400, `No such setting: ${unknown.join(', ')}.`);
    Object.assign(settings, changes);
    // Null clears the announcement and is told to everyone too; only leaving the field out keeps
    // the old one.
    if (announcement !== undefined) {
      state.announcement = announcement;
      live.everyone('announcement');
    }
    // Only the start of a pause is announced. Lifting it with null changes the setting silently.
    if (changes.paused) live.everyone('server:paused', { error: 'paused', ...changes.paused });
    if (changes.leastVersion) {
      // Connections already open passed the version check under the old setting, so those now too
      // old are told here.
      const old = live.connections().filter(({ version }) => isOlder(version, changes.leastVersion ?? ''));
      live.emit(
        old.map(({ session }) => session.userId),
        'app:update-required',
        { minVersion: changes.leastVersion },
      );
    }
    for (const [name, patch] of Object.entries(people)) {
      const account = person(name);
      // The status is merged and other fields are replaced: a patch with one status field keeps
      // the rest. The merged status is built before the assignment starts, while the account still
      // holds its old one.
      Object.assign(account, patch, patch.status && { status: { ...account.status, ...patch.status } });
      tellPresence(service, account);
      // A patch with streams describes both sources: one that it doesn't list is sent to the
      // friends as null, which means not live.
      for (const source of patch.streams ? ['twitch', 'kick'] : []) {
        const stream = patch.streams?.find((stream) => stream.source === source) ?? null;
        live.emit(account.friends, 'friend:live', { userId: account.id, source, live: stream });
        if (stream) pushLive(service, account, stream);
      }
      // Asks whether the field is there, not for its value, so ending a broadcast with null is
      // told as well.
      if ('broadcast' in patch) live.emit(account.friends, 'social:changed');
    }
    return done(c);
  });
}
