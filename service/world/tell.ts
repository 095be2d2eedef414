/*
 * Turns a scripted conversation into stored messages. The opening time string becomes a start
 * moment, each line is split into speaker and text, and `history` takes the finished record for
 * the chat or thread. Pins, games and lanterns are registered afterwards, because they need the
 * message that `history` returns.
 */
import type { Message } from '@/core/records';
import { gameFallback, gifFallback, publicGame } from '@/rules';
import { linkPreviewFor } from '../chats/links';
import type { Chat, StoredThread } from '../chats/state';
import { previewOf } from '../chats/views';
import { history, naming, pollBody } from '../chats/writing';
import type { Service } from '../server/frame';
import { idOf } from '../server/ids';
import { DAY, HOUR, MINUTE, SECOND, stamp } from '../server/time';
import { attach } from './files';
import type { Extras, Line, Talk } from './story';

const UNITS: Record<string, number> = { d: DAY, h: HOUR, m: MINUTE };

/** "12d 18:30" is half past six in the evening, twelve days ago; "25m" is 25 minutes ago. */
export function timeOf(since: string) {
  // When nothing matches, `number` is undefined and the result is NaN, with no error thrown.
  const [, number, unit = 'm', hour, minute] = /^(\d+)([dhm])(?: (\d+):(\d+))?$/.exec(since) ?? [];
  const at = new Date(Date.now() - Number(number) * (UNITS[unit] ?? 0));
  return hour ? at.setHours(Number(hour), Number(minute), 0, 0) : at.getTime();
}

/** What a message without a text of its own says to older clients. */
function fallbackOf({ poll, gif, match }: Extras) {
  if (poll) return pollBody(poll);
  if (gif) return gifFallback(gif);
  return match && gameFallback(match.kind);
}

/** Puts a talk of the past into a chat, or into one of its threads. */
export function tell(service: Service, chat: Chat, [since, ...lines]: Talk, thread?: StoredThread) {
  const start = timeOf(since);
  const told: Message[] = [];
  lines.forEach((line: Line, i) => {
    const [text, extras] = typeof line === 'string' ? [line, {}] : line;
    const { react = {}, reply, photos, voice, film, file, stuck, pinned, edited, match, ...more } = extras;
    // Splits at the first colon only, so "theo: For the record: borrowed" keeps its second colon
    // in the body.
    const [name = '', body = ''] = text.split(/: ?(.*)/s);
    const senderId = idOf(name);
    const sender = service.state.accounts.get(senderId);
    // `reply` counts backwards: 1 quotes the message told just before.
    const quoted = reply ? told.at(-reply) : undefined;
    // Gaps are 57 or 107 seconds, so the order holds: the first three lines fall 0, 107 and 164
    // seconds after the start.
    const at = start + i * 70 * SECOND + ((i * 37) % 50) * SECOND;
    // `more` is spread last, so it overrides a field of the same name worked out above it.
    const about = [
      {
        id: idOf(`${thread?.id ?? chat.id} ${since} ${i}`),
        senderId,
        body: fallbackOf(extras) ?? body,
        createdAt: stamp(at),
        editedAt: edited ? stamp(at + 20 * SECOND) : null,
        ...(sender && naming(service, chat, sender, body)),
        replyTo: quoted ? previewOf(quoted) : null,
        reactions: Object.entries(react).map(([emoji, names]) => ({
          emoji,
          userIds: names.split(' ').map(idOf),
        })),
        attachments: attach(service, chat, senderId, { photos, voice, film, file, stuck }),
        linkPreview: linkPreviewFor(body),
        ...(match && { game: publicGame(match) }),
        ...more,
      },
    ];
    const [message] = history(chat, about, thread?.id);
    if (!message) return;
    told.push(message);
    if (pinned) chat.pins.unshift(message.id);
    if (match) service.state.games.set(message.id, match);
    if (message.lantern && !message.deleted) service.state.lanterns.set(message, chat);
  });
}
