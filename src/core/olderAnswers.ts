import { isObject } from '@/rules';
import { withoutDeleted } from './deleted';
import { keepSame } from './keepSame';
import type { Message } from './records';

/**
 * An answer may be older than what came while it was on its way. So every call notes the messages that come meanwhile,
 * and its answer holds them as they are by then: whoever asked can store what they got.
 */
type Call = {
  news: Map<string, Message>;
  /** The connection came back since it went out: what wasn't heard live, answers to later calls know better. */
  isOld: boolean;
};

const calls = new Set<Call>();

/** A message came live, new or changed. */
export function noteNews(message: Message): void {
  for (const { news } of calls) news.set(message.id, message);
}

export function noteReconnect(): void {
  for (const call of calls) call.isOld = true;
}

/** Begins a call. What it returns takes the answer, or null, and brings it up to date. */
export function noteCall(): (answer: unknown) => void {
  const call: Call = { news: new Map(), isOld: false };
  calls.add(call);
  return (answer) => {
    calls.delete(call);
    const older = call.isOld ? [] : [...calls].filter(({ isOld }) => isOld);
    if (call.news.size > 0 || older.length > 0) renew(answer, call.news, older);
  };
}

const isMessage = (value: Record<string, unknown>): value is Message =>
  typeof value.id === 'string' && 'conversationId' in value && 'senderId' in value;

/**
 * An answer that is held, with a message in it as it has become. Once it's deleted, it's in no list any more, as those of
 * hits and pins, and no quote tells its words.
 */
export function withChanged<Answer>(answer: Answer, message: Message): Answer {
  const change = (part: unknown): unknown => {
    if (Array.isArray(part)) return part.filter((one) => !isGone(one)).map(change);
    if (!isObject(part)) return part;
    if (isMessage(part)) return part.id === message.id ? message : withoutDeleted(part);
    return Object.fromEntries(Object.entries(part).map(([key, value]) => [key, change(value)]));
  };
  const isGone = (one: unknown): boolean =>
    message.deleted && isObject(one) && (one.id === message.id || isGone(one.message));
  return keepSame(answer, change(answer) as Answer);
}

function renew(holder: unknown, news: Map<string, Message>, older: Call[]) {
  if (!isObject(holder)) return;
  for (const [key, part] of Object.entries(holder)) {
    if (isObject(part) && isMessage(part)) {
      const message = news.get(part.id) ?? part;
      holder[key] = message;
      for (const call of older) call.news.set(message.id, message);
    } else {
      renew(part, news, older);
    }
  }
}
