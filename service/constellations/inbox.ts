/*
 * Works out somebody's inbox from the stored chats, events and join requests whenever it is asked
 * for, rather than keeping a list of items. Messages, events and requests each have a helper that
 * turns them into items and decides whether they start out unread. `inboxOf` then joins these, and
 * the keys in `me.inboxRead` can only turn an item from unread to read, not back. That makes the
 * keys a contract: the same piece of news must get the same key on every call, and fresh news a
 * different one.
 */
import type { InboxCounts, InboxItem } from '@/core/constellationRecords';
import type { Message } from '@/core/records';
import { shortBody } from '@/rules';
import { EVENT_REMINDER_MINUTES, eventPhase } from '@/rules/plannedEvents';
import { counts } from '../chats/reading';
import { type Chat, everyMessage } from '../chats/state';
import type { Account } from '../people/state';
import { peopleOf } from '../people/views';
import type { Service } from '../server/frame';
import { MINUTE, stamp } from '../server/time';
import { may, shownNebulas } from './access';
import { eventOf, eventsFor } from './events';
import { namesMember, textOfMessage } from './nebulas';
import type { Constellation, StoredEvent, StoredNebula } from './state';
import { threadReadAt } from './threads';
import { myConstellations } from './views';

const nameOf = ({ id, name }: { id: string; name: string }) => ({ id, name });

/** All that is addressed to somebody, newest first. */
export const inboxOf = (service: Service, me: Account): InboxItem[] =>
  myConstellations(service, me)
    .flatMap((cx) => [
      ...shownNebulas(cx, me.id).flatMap((nebula) => messagesFor(service, cx, nebula, me)),
      ...eventsFor(cx, me.id).flatMap((event) => eventItem(service, cx, event, me) ?? []),
      ...requestsFor(service, cx, me),
    ])
    .map((item) => ({ ...item, unread: item.unread && !me.inboxRead.has(item.key) }))
    .sort((a, b) => (a.createdAt < b.createdAt ? 1 : -1));

/**
 * Counts unread items only; those already read stay in the list but add nothing. It needs the full
 * list, since a single page would give totals for that page.
 */
export function countsOf(items: InboxItem[]): InboxCounts {
  const unread = items.filter((item) => item.unread);
  const of = (wanted: InboxItem['kind']) => unread.filter(({ kind }) => kind === wanted).length;
  return {
    all: unread.length,
    mentions: of('mention'),
    replies: of('reply'),
    events: of('event'),
    requests: of('request'),
  };
}

function messagesFor(service: Service, cx: Constellation, nebula: StoredNebula, me: Account): InboxItem[] {
  const chat = service.state.chats.get(nebula.conversationId);
  if (!chat) return [];
  return everyMessage(chat).flatMap((message): InboxItem[] => {
    const isNamed = namesMember(cx, me.id, message);
    const mine = answeredOf(chat, message, me);
    if (!(isNamed || mine) || message.senderId === me.id || message.deleted || !counts(message)) return [];
    // A message that both names and answers me gives one item, a mention, without `repliedTo`. The
    // unread test is strict, so a message stamped at the very moment of the read mark counts as
    // read.
    return [
      {
        key: message.id,
        kind: isNamed ? 'mention' : 'reply',
        unread: message.createdAt > readAtOf(chat, message, me),
        createdAt: message.createdAt,
        constellation: nameOf(cx),
        nebula: nameOf(nebula),
        messageId: message.id,
        threadId: message.threadId,
        sender: peopleOf(service, [message.senderId], me)[0],
        text: textOfMessage(message),
        repliedTo: isNamed ? undefined : shortBody(mine?.body ?? '') || undefined,
      },
    ];
  });
}

/** My message that this one answers: the one it quotes or, in a trail that I follow, what I said last before it. */
function answeredOf(chat: Chat, { replyTo, threadId, createdAt }: Message, me: Account) {
  const isMine = (one?: { senderId: string }) => one?.senderId === me.id;
  if (replyTo) return isMine(replyTo) ? replyTo : undefined;
  const trail = chat.threads.get(threadId ?? '');
  // Looks at who follows now, not when the message was written, so whoever stops following loses
  // the earlier replies as well.
  if (!trail?.parentMessageId || !trail.followers.has(me.id)) return undefined;
  const parent = chat.messages.filter(({ id }) => id === trail.parentMessageId);
  const before = trail.messages.filter((one) => one.createdAt < createdAt);
  return [...parent, ...before].filter(isMine).at(-1);
}

/**
 * A thread has a read mark of its own, so reading the chat around it isn't what settles its
 * messages.
 */
function readAtOf(chat: Chat, { threadId }: Message, me: Account) {
  const thread = threadId && chat.threads.get(threadId);
  return thread ? threadReadAt(chat, thread, me.id) : (chat.members.get(me.id)?.readAt ?? '');
}

/** It's news three times: when it's announced, when it comes near, and when it begins. */
function eventItem(service: Service, cx: Constellation, event: StoredEvent, me: Account): InboxItem | null {
  const phase = eventPhase(event, Date.now());
  if (phase === 'cancelled' || phase === 'ended') return null;
  const { title, startsAt, voiceName, going, mine } = eventOf(service, cx, event, me);
  const nebula = shownNebulas(cx, me.id).find(({ id }) => id === event.nebulaId);
  // When the current phase began. The later of this and the event's creation dates the item, so 0
  // makes an upcoming event as old as its announcement, and one created inside the reminder span
  // isn't dated before it existed.
  const since = {
    upcoming: 0,
    soon: Date.parse(startsAt) - EVENT_REMINDER_MINUTES * MINUTE,
    live: Date.parse(startsAt),
  }[phase];
  // The key changes with the phase, so having read the announcement doesn't silence the reminder
  // (`:soon`) or the start (`:live`).
  return {
    key: phase === 'upcoming' ? event.id : `${event.id}:${phase}`,
    kind: 'event',
    unread: event.hostId !== me.id,
    createdAt: stamp(Math.max(since, Date.parse(event.createdAt))),
    constellation: nameOf(cx),
    nebula: nebula && nameOf(nebula),
    messageId: event.messageId ?? undefined,
    event: { title, startsAt, where: voiceName, going, mine, started: phase === 'live' },
  };
}

/**
 * The time of asking is part of the key, so somebody who is denied and asks again comes up as
 * unread, even if the first request was read.
 */
const requestsFor = (service: Service, cx: Constellation, me: Account): InboxItem[] =>
  may(cx, me.id, 'approveRequests')
    ? [...cx.requests].flatMap(([userId, { note, createdAt }]) =>
        peopleOf(service, [userId], me).map((user) => ({
          key: `${cx.id}:${userId}:${createdAt}`,
          kind: 'request' as const,
          unread: true,
          createdAt,
          constellation: nameOf(cx),
          request: { user, note },
        })),
      )
    : [];
