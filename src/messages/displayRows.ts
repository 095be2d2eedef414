import type { Conversation, Message } from '@/core/records';
import { isLocal } from '@/core/stores/messages';
import type { OutboxItem } from '@/core/stores/outbox';
import { clockTime, continuesGroup, dayLabel, isSameDay, mentionsMe } from '@/rules';

/** A message, ready to be drawn by `MessageRow` or `NebulaRow`. */
export type DisplayRow = {
  message: Message;
  /** It continues the run of the message before it. */
  joinedAbove: boolean;
  /** The message after it continues this run. Only bubbles show that. */
  joinedBelow: boolean;
  /** The label of its day, on the day's first message. */
  day: string | null;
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
    known.joinedAbove === row.joinedAbove &&
    known.joinedBelow === row.joinedBelow &&
    known.day === row.day &&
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

type Chat =
  /** Without `partnerReadAt`, no message carries a receipt. */
  | (Pick<Conversation, 'kind'> & Partial<Pick<Conversation, 'partnerReadAt'>>)
  /** A nebula or a thread, where my roles can be mentioned. */
  | { kind: 'nebula'; myRoleIds: readonly string[] };
type Outgoing = Readonly<Record<string, Pick<OutboxItem, 'status' | 'slow'>>>;

/** Prepares the messages of a chat, oldest first. */
export function displayRows(
  messages: readonly Message[],
  meId: string,
  chat: Chat,
  outbox: Outgoing,
  today = new Date().setHours(0, 0, 0, 0),
): DisplayRow[] {
  const isNebula = chat.kind === 'nebula';
  const partnerReadAt = isNebula ? undefined : chat.partnerReadAt;
  const receiptAt =
    chat.kind === 'group' || partnerReadAt === undefined
      ? -1
      : messages.findLastIndex((message) => isReceiptOf(message, meId));
  const placed = messages.map((message, index) => placeOf(message, messages[index - 1], today));
  return messages.map((message, index) => {
    const item = outbox[message.id];
    const joined = placed[index]?.joined ?? false;
    return keepRow({
      message,
      joinedAbove: joined && !(isNebula && messages[index - 1]?.deleted),
      joinedBelow: !isNebula && (placed[index + 1]?.joined ?? false),
      day: placed[index]?.day ?? null,
      receipt: index === receiptAt ? receiptText(message, partnerReadAt) : null,
      mentionsMe:
        chat.kind !== 'dm' &&
        message.senderId !== meId &&
        mentionsMe(message, meId, isNebula ? chat.myRoleIds : undefined),
      outgoing: item?.status ?? null,
      slow: item?.slow ?? false,
    });
  });
}

const isReceiptOf = (message: Message, meId: string) =>
  message.senderId === meId && !message.event && !isLocal(message);

const receiptText = ({ createdAt }: Message, readAt?: string | null) =>
  readAt && readAt >= createdAt ? `Seen ${clockTime(readAt)}` : 'Sent';
