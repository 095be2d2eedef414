import type { Message } from '@/core/records';
import { clockTime, isSameDay, monthDay, shortWeekday } from '@/rules';

/** Where I stopped reading, and how much was new then. */
export type NewSinceInfo = { since: string; count: number };

const WEEKDAY_FOR_MS = 6 * 24 * 60 * 60 * 1000;

export function sinceLabel(time: string, now: number): string {
  if (isSameDay(time, now)) return clockTime(time);
  const isRecent = now - Date.parse(time) < WEEKDAY_FOR_MS;
  return isRecent ? `${shortWeekday(time)} ${clockTime(time)}` : `${monthDay(time)}, ${clockTime(time)}`;
}

type Told = Pick<Message, 'id' | 'senderId' | 'event' | 'createdAt'>;

/** The first message of others, event lines aside, that came after a time. Oldest first. */
export function firstNewId(messages: readonly Told[], since: string, meId: string): string | null {
  const start = Date.parse(since);
  let first: string | null = null;
  for (let at = messages.length - 1; at >= 0; at--) {
    const message = messages[at];
    if (!message || Date.parse(message.createdAt) <= start) break;
    if (message.senderId !== meId && !message.event) first = message.id;
  }
  return first;
}
