import type { Attachment, Message } from '@/core/records';
import { gifFallback } from '@/rules';
import { directChat, history, leaveUnread, mentionsIn, previewOf } from '../chats';
import type { Service } from '../frame';
import { type Chat, idOf, newAccount, newChat } from '../state';
import { DAY, HOUR, MINUTE, SECOND, stamp } from '../time';
import { joined, lastSeen, PASSWORD, people } from './people';
import { portrait, scene } from './pictures';
import { hummedPeaks, humming } from './sounds';
import { type Extras, type Line, SMALL_TALK, type Tale, type Talk, tales } from './story';

const UNITS: Record<string, number> = { d: DAY, h: HOUR, m: MINUTE };

/** "12d 18:30" is half past six in the evening, twelve days ago; "25m" is 25 minutes ago. */
function timeOf(since: string) {
  const [, number, unit = 'm', hour, minute] = /^(\d+)([dhm])(?: (\d+):(\d+))?$/.exec(since) ?? [];
  const at = new Date(Date.now() - Number(number) * (UNITS[unit] ?? 0));
  return hour ? at.setHours(Number(hour), Number(minute), 0, 0) : at.getTime();
}

function attach(service: Service, chat: Chat, senderId: string, { photos = [], voice, file }: Extras) {
  const add = (about: Omit<Attachment, 'id' | 'size'>, type: string, bytes: Uint8Array) => {
    const id = idOf(`${chat.id} ${about.name} ${service.state.uploads.size}`);
    const attachment: Attachment = { id, size: bytes.length, ...about };
    service.state.uploads.set(id, {
      attachment,
      conversationId: chat.id,
      ownerId: senderId,
      type,
      bytes,
      sent: true,
    });
    return attachment;
  };
  return [
    ...photos.map((name, i) => {
      const [width, height] = i % 2 ? [640, 960] : [960, 640];
      const { type, bytes } = scene(name, width, height);
      return add({ kind: 'image', name, width, height }, type, bytes);
    }),
    ...(voice
      ? [
          add(
            {
              kind: 'file',
              name: 'Voice message.wav',
              voice: { durationMs: voice * SECOND, peaks: hummedPeaks(voice) },
            },
            'audio/wav',
            humming(voice),
          ),
        ]
      : []),
    ...(file
      ? [add({ kind: 'file', name: file[0] }, 'application/octet-stream', new Uint8Array(file[1]))]
      : []),
  ];
}

function tell(service: Service, chat: Chat, [since, ...lines]: Talk) {
  const start = timeOf(since);
  const told: Message[] = [];
  lines.forEach((line: Line, i) => {
    const [text, extras] = typeof line === 'string' ? [line, {}] : line;
    const { react = {}, reply, photos, voice, file, pinned, ...more } = extras;
    const [name = '', body = ''] = text.split(/: ?(.*)/s);
    const senderId = idOf(name);
    const quoted = reply ? told.at(-reply) : undefined;
    const [message] = history(chat, [
      {
        id: idOf(`${chat.id} ${since} ${i}`),
        senderId,
        body: more.poll ? `📊 ${more.poll.question}` : more.gif ? gifFallback(more.gif) : body,
        createdAt: stamp(start + i * 70 * SECOND + ((i * 37) % 50) * SECOND),
        mentions: mentionsIn(service, chat, body),
        replyTo: quoted ? previewOf(quoted) : null,
        reactions: Object.entries(react).map(([emoji, names]) => ({
          emoji,
          userIds: names.split(' ').map(idOf),
        })),
        attachments: attach(service, chat, senderId, { photos, voice, file }),
        ...more,
      },
    ]);
    if (message) told.push(message);
    if (message && pinned) chat.pins.unshift(message.id);
  });
}

function chatOfTale(service: Service, { members, name, photo }: Tale): Chat {
  const [first = '', second = ''] = members.map(idOf);
  if (members.length === 2) return directChat(service, first, second);
  const createdAt = stamp(Date.now() - 60 * DAY);
  const about = { id: idOf(`group ${name}`), kind: 'group' as const, createdBy: first, name, createdAt };
  const chat = newChat({ ...about, photo: photo ? scene(photo, 512, 512) : null }, members.map(idOf));
  service.state.chats.set(chat.id, chat);
  return chat;
}

/** A small world with some weeks behind it, always as of now. */
export function seedWorld(service: Service) {
  const { state } = service;
  people().forEach(({ look, seen, ...about }, i) => {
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
    if (mine && tale.pinned) mine.pinnedAt = stamp(Date.now() - 30 * DAY + state.chats.size);
    if (mine && tale.muted) mine.mutedUntil = '2100-01-01T00:00:00.000Z';
  }

  maya.onlineAlerts.add(idOf('theo'));
  maya.blocked.add(idOf('ezra'));
  maya.asked.add(idOf('greta'));
  person('milo').asked.add(maya.id);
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
