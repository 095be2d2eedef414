/*
 * Sample people and messages for the toolkit screen: a long group chat with one example after
 * another of what a message can contain, and a short direct chat for the states of sending.
 * Messages are made by a helper that moves a shared clock on with each call, so the order in which
 * the lists are written is their order in time. The clock is set anew between the two lists, and
 * they have to be built in that order.
 */
import { newMessage } from '@/core/newMessage';
import type { Message, Person } from '@/core/records';

/**
 * The lists below write this id out as the sender and in mentions, so changing it here alone would
 * turn those messages into somebody else's.
 */
export const me = 'maya';

const person = (id: string, displayName: string): Person => ({
  id,
  username: id,
  displayName,
  avatarVersion: null,
});

/**
 * "gone" and "x" appear in the group without being here, as examples of people the chat doesn't
 * know.
 */
export const people: Record<string, Person> = {
  maya: person('maya', 'Maya Lind'),
  theo: person('theo', 'Theo Baker'),
  ines: person('ines', 'Inês de Almeida e Vasconcelos'),
};

/**
 * The keys are the ids of the last three messages in `direct`. A message gets its state by that
 * match, so an id has to be changed in both places.
 */
export const outbox = {
  'local-1': { status: 'sending' },
  'local-2': { status: 'sending', slow: true },
  'local-3': { status: 'failed' },
} as const;

/**
 * 26 hours back, so the group's messages, a minute apart, lie on an earlier day than today.
 */
let at = Date.now() - 26 * 3_600_000;

/** Each comes a minute after the one before it. */
function message(senderId: string, body: string, more: Partial<Message> = {}): Message {
  // Moved on before it's read, so the first message is a minute after the starting time. The id is
  // made from the same number and therefore differs from call to call.
  at += 60_000;
  const createdAt = new Date(at).toISOString();
  // `more` comes last and may replace anything, the id included, as "jumped" and the "local-"
  // messages do.
  return newMessage({ id: `m${at}`, conversationId: 'chat', senderId, body, createdAt, ...more });
}

/**
 * The id "quoted" belongs to no message in the lists, so a reply here has nothing to lead to.
 */
const reply = (senderId: string, body: string, more = {}) => ({
  id: 'quoted',
  senderId,
  body,
  deleted: false,
  attachment: null,
  ...more,
});

const edited = { editedAt: new Date().toISOString() };

/**
 * The entries are evaluated from top to bottom, each moving `at` on. An argument that reads `at`,
 * as the forwarded message's time does, is evaluated before its own call and so gets the time of
 * the message before. The other forward has "never" for a time, which is no date. The ended call
 * lasted 754 seconds, 12 minutes and 34 seconds. "jumped" is the id that the toolkit screen
 * highlights.
 */
export const group: Message[] = [
  message('theo', '', { event: { type: 'created', name: 'Lake house' } }),
  message('theo', 'Who is bringing the kayaks?'),
  message('theo', 'I have room for two on the roof'),
  message('theo', 'and the big one fits in the van', {
    reactions: [{ emoji: '👍', userIds: ['maya', 'ines', 'x'] }],
  }),
  message('maya', 'Me!'),
  message(
    'maya',
    'The red one needs a new seat, but it floats. I tried it on Sunday and only got a little wet.',
    {
      reactions: [
        { emoji: '❤️', userIds: ['theo'] },
        { emoji: '😂', userIds: ['theo', 'maya'] },
      ],
    },
  ),
  message(
    'ines',
    '@maya can you send me the address? See https://example.com/lake/house?from=chat#map, please.',
    {
      mentions: ['maya'],
    },
  ),
  message('maya', 'Sure, @theo has it too (https://example.com/a)', {
    replyTo: reply('ines', '@maya can you send me the address?'),
  }),
  message('ines', 'Thanks', {
    replyTo: reply(
      'maya',
      'Sure, **here** it is: a long answer that goes on for more than two lines, so that it has to be cut somewhere in the middle of it all, politely',
    ),
  }),
  message('gone', 'I left, but my words stay', edited),
  message('theo', '🎉🎉'),
  message('maya', '🏊'),
  message(
    'theo',
    '**Bold**, *leaning*, ~~struck~~, `inline code` and ||two words|| with [brackets]\n> a quote\n> of two lines\nand on',
  ),
  message(
    'maya',
    '**Bold**, *leaning*, ~~struck~~, `inline code` and ||two words|| https://example.com\n> a quote\n> of two lines\nand on',
  ),
  message(
    'theo',
    'Try this:\n```js\n// greets\nconst hello = (name) => "Hi " + name;\nconsole.log(hello("lake"), 42, true, "a line that is much too long for the bubble");\n```',
  ),
  message('maya', '```\n{"kayaks": 3, "seats": null}\n```'),
  message('ines', '', { deleted: true }),
  message('maya', '', { deleted: true, lantern: true }),
  message('ines', 'This one glows', { lantern: true }),
  message('theo', 'I saw this', {
    forwarded: { name: 'Ada', where: 'Boats', at: new Date(at).toISOString() },
  }),
  message('maya', 'and this', { forwarded: { name: 'Ada', at: 'never' } }),
  message('ines', 'The list', {
    attachments: [{ id: 'a', kind: 'file', name: 'packing-list.pdf', size: 48_200 }],
  }),
  message('maya', '', {
    attachments: [
      { id: 'b', kind: 'image', name: 'lake.jpg', size: 2_400_000 },
      { id: 'c', kind: 'file', name: 'voice.m4a', size: 90_000, voice: { durationMs: 12_000, peaks: [] } },
    ],
  }),
  message('ines', 'GIF', { gif: { id: 'quivel9moving', title: 'Duck', width: 400, height: 300 } }),
  message('maya', 'GIF', {
    gif: { id: 'quivel9moving', title: 'Duck', width: 400, height: 300 },
    replyTo: reply('ines', 'Who is swimming first?'),
  }),
  message('theo', 'https://example.com/lake', {
    linkPreview: {
      url: 'https://example.com/lake',
      title: 'The lake house, with room for eight and their kayaks',
      description: 'Two minutes from the water, ten from bread.',
      image: null,
    },
  }),
  message('maya', 'Tonight on cfx.re/join/harbor'),
  message('theo', '', { event: { type: 'call', video: true, status: 'missed', durationSec: null } }),
  message('theo', '', { event: { type: 'call', video: false, status: 'ended', durationSec: 754 } }),
  message('ines', 'Found it!', { id: 'jumped' }),
  message('maya', 'averyveryveryveryveryveryveryveryveryveryveryveryveryverylongwordwithoutanyplacetobreak'),
];

// 400 seconds ago. The six messages that follow take six minutes, so the last one is 40 seconds
// old and none lies in the future; a seventh would.
at = Date.now() - 400_000;

export const direct: Message[] = [
  message('theo', 'Hi'),
  message('theo', 'Are you there?'),
  message('maya', 'Just got home'),
  message('maya', 'On its way', { id: 'local-1' }),
  message('maya', 'Taking its time', { id: 'local-2' }),
  message('maya', 'Never made it', { id: 'local-3' }),
];
