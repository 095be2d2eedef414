import type { Conversation, Message } from '@/core/records';
import { isLocal } from '@/core/stores/messages';
import { messageKey, type OutboxItem } from '@/core/stores/outbox';
import { clockTime, continuesGroup, dayLabel, isSameDay, mentionsMe } from '@/rules';

/** A message, ready to be drawn by `MessageRow` or `NebulaMessage`. */
export type DisplayRow = {
  /** In its list. A list asks all its rows for it whenever one joins. */
  key: string;
  message: Message;
  /** It continues the run of the message before it. */
  joinedAbove: boolean;
  /** The message after it continues this run. Only bubbles show that. */
  joinedBelow: boolean;
  /** The label of its day, on the day's first message. */
  day: string | null;
  /** What was new when I came begins here. */
  opensNew: boolean;
  /** "Seen <time>" or "Sent", on the one message that carries the read receipt. */
  receipt: string | null;
  /** Where many write, somebody else mentions me. */
  mentionsMe: boolean;
  /** How the sending stands, while the message is a local echo. */
  outgoing: 'sending' | 'failed' | null;
  slow: boolean;
};

type Place = { before: Message | undefined; today: number; joined: boolean; day: string | null };

/** Where a message stands after the one before it. Worked out once: it takes calendar days and their names. */
const places = new WeakMap<Message, Place>();

function placeOf(message: Message, before: Message | undefined, today: number): Place {
  const known = places.get(message);
  if (known && known.before === before && known.today === today) return known;
  const joined = !!before && !before.event && !message.event && continuesGroup(before, message);
  const opensDay = !joined && !(before && isSameDay(before.createdAt, message.createdAt));
  const place = { before, today, joined, day: opensDay ? dayLabel(message.createdAt, today) : null };
  places.set(message, place);
  return place;
}

/** The last row of each message: one that says the same stays the same object, and isn't drawn again. */
const rows = new WeakMap<Message, DisplayRow>();

function keepRow(row: DisplayRow): DisplayRow {
  const known = rows.get(row.message);
  if (
    known &&
    known.key === row.key &&
    known.joinedAbove === row.joinedAbove &&
    known.joinedBelow === row.joinedBelow &&
    known.day === row.day &&
    known.opensNew === row.opensNew &&
    known.receipt === row.receipt &&
    known.mentionsMe === row.mentionsMe &&
    known.outgoing === row.outgoing &&
    known.slow === row.slow
  ) {
    return known;
  }
  rows.set(row.message, row);
  return row;
}

type Chat = (
  | /** Without `partnerReadAt`, no message carries a receipt. */
  (Pick<Conversation, 'kind'> & Partial<Pick<Conversation, 'partnerReadAt'>>)
  /** A nebula or a thread, where my roles can be mentioned. */
  | { kind: 'nebula'; myRoleIds: readonly string[] }
) & {
  /** The first message that was new when I came. It never continues a run: a line parts them. */
  firstNewId?: string | null;
};
type Outgoing = Readonly<Record<string, Pick<OutboxItem, 'status' | 'slow'>>>;

type Prepared = {
  messages: readonly Message[];
  rows: DisplayRow[];
  /** Whatever else all the rows depend on. */
  given: readonly unknown[];
  receiptAt: number;
};

/** What was prepared last, under its first message, with which it goes. */
let last = new WeakMap<Message, Prepared>();

/** Prepares the messages of a chat, oldest first. Of thousands, most stand as they did when one arrives. */
export function displayRows(
  messages: readonly Message[],
  meId: string,
  chat: Chat,
  outbox: Outgoing,
  today = new Date().setHours(0, 0, 0, 0),
): DisplayRow[] {
  const [first] = messages;
  if (!first) return [];
  const isNebula = chat.kind === 'nebula';
  const partnerReadAt = isNebula ? undefined : chat.partnerReadAt;
  const receiptAt =
    chat.kind === 'group' || partnerReadAt === undefined
      ? -1
      : messages.findLastIndex((message) => isReceiptOf(message, meId));
  const { firstNewId } = chat;
  const given = [today, meId, chat.kind, isNebula && chat.myRoleIds, firstNewId];
  const known = last.get(first);
  const isSame = known && given.every((value, at) => value === known.given[at]);
  const settled = isSame ? countSettled(messages, known.messages) : 0;
  const rows = messages.map((message, index) => {
    const row = index < settled && index !== receiptAt && index !== known?.receiptAt && known?.rows[index];
    if (row) return row;
    const [before, after, item] = [messages[index - 1], messages[index + 1], outbox[message.id]];
    const { joined, day } = placeOf(message, before, today);
    const opensNew = message.id === firstNewId;
    return keepRow({
      key: messageKey(message),
      message,
      joinedAbove: joined && !opensNew && !(isNebula && before?.deleted),
      joinedBelow: !isNebula && !!after && after.id !== firstNewId && placeOf(after, message, today).joined,
      day,
      opensNew,
      receipt: index === receiptAt ? receiptText(message, partnerReadAt) : null,
      mentionsMe:
        chat.kind !== 'dm' &&
        message.senderId !== meId &&
        mentionsMe(message, meId, isNebula ? chat.myRoleIds : undefined),
      outgoing: item?.status ?? null,
      slow: item?.slow ?? false,
    });
  });
  last = new WeakMap([[first, { messages, rows, given, receiptAt }]]);
  return rows;
}

/** A message out of its chat: nothing stands around it, or says how it was sent and read. */
export const rowAlone = (message: Message): DisplayRow => ({
  key: message.id,
  message,
  joinedAbove: false,
  joinedBelow: false,
  day: null,
  opensNew: false,
  receipt: null,
  mentionsMe: false,
  outgoing: null,
  slow: false,
});

/** How many, from the oldest on, have the same neighbours as before and aren't on their way. */
function countSettled(messages: readonly Message[], before: readonly Message[]) {
  const changed = messages.findIndex((message, index) => message !== before[index] || isLocal(message));
  return (changed < 0 ? messages.length : changed) - 1;
}

const isReceiptOf = (message: Message, meId: string) =>
  message.senderId === meId && !message.event && !isLocal(message);

const receiptText = ({ createdAt }: Message, readAt?: string | null) =>
  readAt && readAt >= createdAt ? `Seen ${clockTime(readAt)}` : 'Sent';
