import type { ComponentType } from 'react';
import type { Message } from '@/core/records';
import { cfxJoinCodeIn } from '@/rules/gameServers';
import { inviteCodeIn } from '@/rules/inviteLinks';
import { isJumbo } from '@/ui/emoji/jumbo';
import { Attachments } from './attachments/Attachments';
import { CfxCard } from './CfxCard';
import { GifView } from './GifView';
import { InviteCard } from './InviteCard';
import { LinkCard } from './LinkCard';
import { GameCard } from './play/GameCard';
import { PollCard } from './play/PollCard';

/** A card reads everything else by itself: people and calls from their stores, the chat from `useSurroundings`. */
export type CardProps = {
  message: Message;
  /** Drawn in a bubble of my own. */
  mine: boolean;
  /** Opens the message's actions. A part that takes presses itself passes this on. */
  onLongPress: () => void;
};

/**
 * In the bubble above the text, in place of it, or below it; alone, in place of the whole bubble; or under the bubble.
 */
type Place = 'above' | 'instead' | 'below' | 'alone' | 'under';

/**
 * What a message carries beside its text, and how that is drawn. A new kind needs a line here, and nothing elsewhere;
 * cards of one place stand in this order.
 */
const CARDS: readonly { place: Place; has: (message: Message) => boolean; Card: ComponentType<CardProps> }[] =
  [
    { place: 'above', has: ({ attachments }) => attachments.length > 0, Card: Attachments },
    { place: 'alone', has: ({ gif, replyTo }) => Boolean(gif && !replyTo), Card: GifView },
    { place: 'instead', has: ({ gif, replyTo }) => Boolean(gif && replyTo), Card: GifView },
    { place: 'alone', has: ({ poll }) => Boolean(poll), Card: PollCard },
    { place: 'alone', has: ({ game }) => Boolean(game), Card: GameCard },
    { place: 'below', has: ({ linkPreview }) => Boolean(linkPreview), Card: LinkCard },
    { place: 'under', has: ({ body }) => inviteCodeIn(body) !== null, Card: InviteCard },
    {
      place: 'under',
      has: ({ body }) => inviteCodeIn(body) === null && cfxJoinCodeIn(body) !== null,
      Card: CfxCard,
    },
  ];

export const cardsOf = (message: Message, place: Place) =>
  CARDS.filter((card) => card.place === place && card.has(message));

/** A few emoji and nothing else. */
export const isLarge = (message: Message) =>
  !message.deleted &&
  !message.replyTo &&
  !message.attachments.length &&
  !cardsOf(message, 'instead').length &&
  isJumbo(message.body);

export function Cards({ place, ...props }: CardProps & { place: Place }) {
  // biome-ignore lint/suspicious/noArrayIndexKey: a card is known by its place
  return cardsOf(props.message, place).map(({ Card }, index) => <Card key={index} {...props} />);
}
