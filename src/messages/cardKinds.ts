import type { Message } from '@/core/records';
import { cfxJoinCodeIn } from '@/rules/gameServers';
import { inviteCodeIn } from '@/rules/inviteLinks';

/**
 * In the bubble above the text, in place of it, or below it; alone, in place of the whole bubble; or under the bubble.
 */
export type Place = 'above' | 'instead' | 'below' | 'alone' | 'under';

type Kind = {
  name: string;
  place: Place;
  has: (message: Message) => boolean;
  /** It's for the people of its chat, and can't be forwarded. */
  stays?: true;
};

/**
 * What a message carries beside its text. A new kind needs a line here, one in `cards.tsx` that says how it's drawn, a field
 * of `Message` in `core/records`, and that field among the `EXTRAS` of the service, which go with a deleted message. Cards
 * of one place stand in this order.
 */
const KINDS = [
  { name: 'files', place: 'above', has: ({ attachments }) => attachments.length > 0 },
  { name: 'gif', place: 'alone', has: ({ gif, replyTo }) => Boolean(gif && !replyTo) },
  { name: 'gif', place: 'instead', has: ({ gif, replyTo }) => Boolean(gif && replyTo) },
  { name: 'poll', place: 'alone', has: ({ poll }) => Boolean(poll), stays: true },
  { name: 'game', place: 'alone', has: ({ game }) => Boolean(game), stays: true },
  { name: 'link', place: 'below', has: ({ linkPreview }) => Boolean(linkPreview) },
  { name: 'invite', place: 'under', has: ({ body }) => inviteCodeIn(body) !== null },
  {
    name: 'gameServer',
    place: 'under',
    has: ({ body }) => inviteCodeIn(body) === null && cfxJoinCodeIn(body) !== null,
  },
] as const satisfies Kind[];

export type CardName = (typeof KINDS)[number]['name'];

type Card = Kind & { name: CardName };

/** What each message carries. Its parts ask for it half a dozen times while it's drawn. */
const carried = new WeakMap<Message, Card[]>();

function cardsIn(message: Message) {
  const cards = carried.get(message) ?? (KINDS.filter((kind: Kind) => kind.has(message)) as Card[]);
  carried.set(message, cards);
  return cards;
}

export const cardsOf = (message: Message, ...places: Place[]) =>
  cardsIn(message).filter(({ place }) => places.includes(place));

/** It shows words that somebody wrote. A card in place of them may have a text as well, but that is the card's. */
export const hasWords = (message: Message) =>
  message.body !== '' && cardsOf(message, 'alone', 'instead').length === 0;

export const staysInChat = (message: Message) => cardsIn(message).some(({ stays }) => stays);
