/*
 * Fills a nebula with scripted threads, looked up by the nebula's name. For each entry `begin`
 * makes the thread and `tell` writes its talk; creation time, answer, followers and read marks are
 * then derived from the thread's messages before `tellParent` runs. A trail hangs under a message
 * that the chat already holds, so the chat's own talk has to be told first.
 */
import type { Chat, StoredThread } from '../chats/state';
import type { StoredNebula } from '../constellations/state';
import { newThread, newTrail, tellParent } from '../constellations/threads';
import type { Service } from '../server/frame';
import { idOf } from '../server/ids';
import type { Talk } from './story';
import { tell } from './tell';

/** A signal by its title, or a trail by the first words of the message that it's under. */
type Told = {
  /**
   * In a forum this is the whole title; elsewhere it is "name: first words", as in "aiko: Chapter
   * four is out".
   */
  of: string;
  /**
   * Tag names parted by spaces, so a name containing a space can't be given. Like `pinned`, this
   * is read only for a forum.
   */
  tags?: string;
  pinned?: boolean;
  /** Which of its messages is the answer, the opening one being 0. */
  answer?: number;
  /** Maya hasn't read it. */
  unread?: boolean;
  /**
   * A signal's talk includes its opening message, while a trail's holds just the replies, since
   * the opening one is already in the chat.
   */
  talk: Talk;
};

/** By the nebula's name. */
const stories: Record<string, Told[]> = {
  'swap-shelf': [
    {
      of: 'How the shelf works',
      tags: 'lend',
      pinned: true,
      talk: [
        '60d 10:00',
        'maya: The shelf stands in the porch of number 12. Put things there, write here, take things, write here too.',
        'jonas: And if I take back what I put there?',
        'maya: Then you have lent it to yourself. Very advanced',
      ],
    },
    {
      of: 'Nine jam jars, no jam',
      tags: 'give',
      talk: [
        '16d 9:30',
        'ines: Washed, with lids, one of them a little proud of its label.',
        'priya: Six for me? The plums won’t wait',
        'ines: They are on the shelf. The proud one stays for Lena',
      ],
    },
    {
      of: 'Does anybody own a very long spirit level?',
      tags: 'wanted gone',
      answer: 2,
      talk: [
        '8d 18:10',
        'sam: My shelves are straight or my floor is. I need to know which.',
        'kofi: I have a short one and confidence',
        'theo: Two metres, behind my door. It’s your floor, by the way. It’s all our floors',
        'sam: Found it, thank you. It is the floor',
      ],
    },
    {
      of: 'A cello stand, hardly stood on',
      tags: 'lend',
      unread: true,
      talk: [
        '5h',
        'lena: For a month or two, while I sit on the other one.',
        'aiko: Would it hold a lamp?',
        'lena: It would hold a lamp beautifully',
      ],
    },
  ],
  'over-the-fence': [
    {
      of: 'jonas: Whose ladder is in my hedge?',
      talk: [
        '24d 19:20',
        'theo: For the record: borrowed on Sunday, for the gutter at number 9',
        'kofi: For the record: that gutter was a kite',
        'jonas: The kite is in the hedge as well',
      ],
    },
  ],
  guides: [
    {
      of: 'The fast way round Whale Bay',
      tags: 'route',
      talk: [
        '30d 20:00',
        'aiko: Left at the lighthouse, lantern out, and let the current do it. **Two minutes ten**, without a scratch.',
        'sam: With three scratches: two minutes',
        'aiko: That is the difference between us, Sam',
      ],
    },
    {
      of: 'Bridge puzzle: which rope first?',
      tags: 'puzzle solved',
      answer: 1,
      talk: [
        '12d 21:15',
        'milo: I’ve pulled all of them. The bridge is now a boat.',
        'greta: The one that hums. Wait for the low note, then the red one',
        'milo: It was humming the whole time??',
      ],
    },
    {
      of: 'What is the green lever for?',
      tags: 'puzzle',
      unread: true,
      talk: ['90m', 'greta: I’m asking for a friend, who is under water.', 'theo: Not that one, then'],
    },
  ],
  landing: [
    {
      of: 'aiko: Chapter four is out',
      talk: [
        '21d 19:30',
        'sam: They sing in thirds!',
        'aiko: The small one is flat and I love him',
        'maya: I’ve drawn the small one',
      ],
    },
  ],
};

/** Puts the trails and signals of the past into a nebula. */
export function tellThreads(service: Service, chat: Chat, nebula: StoredNebula) {
  for (const told of stories[nebula.name] ?? []) {
    const thread = begin(chat, nebula, told);
    // A trail whose parent message isn't found is skipped without an error, so rewording that
    // message's opening means changing `of` too.
    if (!thread) continue;
    tell(service, chat, told.talk, thread);
    const [first] = thread.messages;
    // Dates the thread from its first message instead of from the moment this code runs.
    thread.createdAt = first?.createdAt ?? thread.createdAt;
    // Without an `answer` the index is -1, which finds nothing and gives null. The spirit level
    // talk has 2, which picks theo's reply about the two metres.
    thread.answerMessageId = thread.messages[told.answer ?? -1]?.id ?? null;
    for (const { senderId } of thread.messages) thread.followers.add(senderId);
    for (const id of chat.members.keys()) {
      const isNew = told.unread && id === idOf('maya');
      // Only maya's mark is held back on an unread thread; other members get the last message's
      // time, as if they had read to the end.
      thread.readAt.set(id, isNew ? '' : (thread.messages.at(-1)?.createdAt ?? ''));
    }
    tellParent(service, chat, thread);
  }
}

/**
 * Chooses by the nebula's kind: a forum gets a titled signal, anything else a trail under an
 * existing message, or undefined if there is no such message.
 */
function begin(
  chat: Chat,
  nebula: StoredNebula,
  { of, tags, pinned = false, talk }: Told,
): StoredThread | undefined {
  // Built from the chat and `of`, so two entries with the same `of` in one nebula would share an
  // id.
  const id = idOf(`${chat.id} ${of}`);
  if (nebula.kind === 'forum') {
    // `talk[0]` is the time, so the author is the speaker of `talk[1]`. A line with extras is an
    // array, but its `toString` also begins with the speaker's name, so cutting at the first colon
    // works for both forms.
    const authorId = idOf(talk[1]?.toString().split(':')[0] ?? '');
    // "wanted gone" picks both tags if the forum has them; a name the forum lacks is dropped
    // silently.
    const tagIds = nebula.forum?.tags.filter(({ name }) => tags?.split(' ').includes(name)) ?? [];
    return newThread(chat, nebula, { id, authorId, title: of, pinned, tagIds: tagIds.map((tag) => tag.id) });
  }
  const [name = '', text = ''] = of.split(': ');
  // The first match in the chat's list wins, so the opening words must be distinctive. They are
  // compared with the stored body, which for a poll, gif or game told by `tell` is the fallback
  // text.
  const parent = chat.messages.find(({ senderId, body }) => senderId === idOf(name) && body.startsWith(text));
  return parent && newTrail(chat, nebula, parent, parent.senderId, id);
}
