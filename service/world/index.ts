/*
 * Fills service.state with the seeded world: accounts first, then friendships and chats, then what
 * belongs to Maya, the stickers, the constellations and the GIFs. Accounts have to come first
 * because later steps look them up by the id made from a username. Most times are counted back
 * from now.
 */
import { directChat } from '../chats/access';
import { leaveUnread } from '../chats/reading';
import { type Chat, newChat } from '../chats/state';
import { newAccount, openSession } from '../people/state';
import type { Service } from '../server/frame';
import { idOf } from '../server/ids';
import { DAY, stamp } from '../server/time';
import { portrait, STICKER, scene, sticker } from './drawings';
import { seedConstellations } from './seedConstellations';
import { SMALL_TALK, type Tale, tales } from './story';
import { tell } from './tell';
import { devices, joined, lastSeen, PASSWORD, people } from './villagers';

function chatOfTale(service: Service, { members, name, photo }: Tale): Chat {
  const [first = '', second = ''] = members.map(idOf);
  // A pair gets its direct chat, for which the tale's name and photo play no part.
  if (members.length === 2) return directChat(service, first, second);
  const createdAt = stamp(Date.now() - 60 * DAY);
  // The id comes from the name, so two group tales need different names, or the later chat would
  // replace the earlier one in the map.
  const about = { id: idOf(`group ${name}`), kind: 'group' as const, createdBy: first, name, createdAt };
  const chat = newChat({ ...about, photo: photo ? scene(photo, 512, 512) : null }, members.map(idOf));
  service.state.chats.set(chat.id, chat);
  return chat;
}

/** A small world with some weeks behind it, always as of now. */
export function seedWorld(service: Service) {
  const { state } = service;
  people().forEach(({ look, seen, ...about }, i) => {
    // The spread stands last, so what a villager brings along wins over the values set here.
    const account = newAccount({
      id: idOf(about.username),
      password: PASSWORD,
      createdAt: joined(i),
      lastSeenAt: lastSeen({ seen, ...about }),
      avatar: look ? portrait(about.username, look) : null,
      ...about,
    });
    account.link = { code: `${account.username}-${account.id.slice(0, 6)}`, joined: i % 3 };
    state.accounts.set(account.id, account);
  });
  // An unknown name yields an account that isn't stored, so changes made to it don't reach the
  // state.
  const person = (name: string) =>
    state.accounts.get(idOf(name)) ?? newAccount({ username: name, displayName: name, password: PASSWORD });
  const maya = person('maya');
  const befriend = (one: string, other: string) => {
    person(one).friends.add(idOf(other));
    person(other).friends.add(idOf(one));
  };
  for (const pair of ACQUAINTED) befriend(...pair);

  for (const tale of tales) {
    const [first = '', second = ''] = tale.members;
    if (tale.members.length === 2) befriend(first, second);
    const chat = chatOfTale(service, tale);
    const { days = 0, first: offset = 0 } = tale.daily ?? {};
    // Goes from the oldest day to yesterday, so messages are told in order. With ago 5 the time is
    // "5d 10:15" and the first member asks; on every third day the second one does. The minutes
    // are 10 + ago, so days has to stay below 50.
    for (let ago = days; ago > 0; ago--) {
      const [one = '', other = ''] = SMALL_TALK[(offset + ago) % SMALL_TALK.length] ?? [];
      const [asks, answers] = ago % 3 ? [first, second] : [second, first];
      tell(service, chat, [
        `${ago}d ${8 + (ago % 3)}:${10 + ago}`,
        `${asks}: ${one}`,
        `${answers}: ${other}`,
      ]);
    }
    for (const talk of tale.talks) tell(service, chat, talk);
    for (const id of chat.members.keys()) leaveUnread(chat, id, id === maya.id ? (tale.unread ?? 0) : 0);
    const mine = chat.members.get(maya.id);
    // The number of chats adds a few milliseconds, so that chats pinned in the same instant still
    // differ and later ones count as pinned later.
    if (mine && tale.pinned) mine.pinnedAt = stamp(Date.now() - 30 * DAY + state.chats.size);
    if (mine && tale.muted) mine.mutedUntil = '2100-01-01T00:00:00.000Z';
  }

  for (const device of devices()) openSession(state, maya.id, device);
  maya.onlineAlerts.add(idOf('theo'));
  maya.blocked.add(idOf('ezra'));
  maya.asked.add(idOf('greta'));
  person('milo').asked.add(maya.id);
  // Only accounts stored by now get stickers. The owner's id is part of the sticker's id, so the
  // same emoji exists once for each owner.
  for (const { id } of state.accounts.values()) {
    for (const emoji of STICKERS) {
      state.stickers.set(idOf(`${id} sticker ${emoji}`), { ownerId: id, ...sticker(emoji), ...STICKER });
    }
  }
  seedConstellations(service, maya);
  state.gifs = GIFS.map((title, i) => ({
    id: `quivel${i}moving`,
    title,
    width: i % 3 === 1 ? 320 : 400,
    height: i % 3 === 2 ? 400 : 300,
  }));
}

/** Friends whose chats nobody reads here. */
const ACQUAINTED: [string, string][] = [
  ['theo', 'priya'],
  ['theo', 'aiko'],
  ['theo', 'sam'],
  ['kofi', 'lena'],
  ['kofi', 'jonas'],
  ['priya', 'aiko'],
  ['priya', 'nora'],
  ['aiko', 'sam'],
  ['lena', 'jonas'],
  ['ines', 'priya'],
];

const STICKERS = ['🦆', '🐉', '🏮', '🥐'];

/**
 * A title needs its emoji first and then a space, as gifPicture draws what stands before the first
 * space. The position goes into the id, so reordering also changes colours and moves.
 */
const GIFS = [
  '🎉 Party',
  '👋 Hello wave',
  '😂 Laughing out loud',
  '❤️ Love heart',
  '🐱 Happy cat',
  '🐶 Good dog',
  '👏 Applause well done',
  '😴 Sleepy good night',
  '☕ Coffee good morning',
  '🦆 Duck',
  '🚀 Let’s go',
  '🤷 I don’t know',
  '🌧️ Rainy day',
  '🎂 Happy birthday cake',
  '🥾 Hiking',
  '🍕 Pizza hungry',
];
