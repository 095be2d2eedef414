import type { ComponentType } from 'react';
import type { Message } from '@/core/records';
import { isJumbo } from '@/ui/emoji/jumbo';
import { Attachments } from './attachments/Attachments';
import { CfxCard } from './CfxCard';
import { type CardName, cardsOf, type Place } from './cardKinds';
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

const CARDS: Record<CardName, ComponentType<CardProps>> = {
  files: Attachments,
  gif: GifView,
  poll: PollCard,
  game: GameCard,
  link: LinkCard,
  invite: InviteCard,
  gameServer: CfxCard,
};

/** A few emoji and nothing else. */
export const isLarge = (message: Message) =>
  !message.deleted &&
  !message.replyTo &&
  !message.attachments.length &&
  !cardsOf(message, 'instead').length &&
  isJumbo(message.body);

/** Not a component: nearly all messages have none, and there are five places for them. */
export const cardsAt = (place: Place, props: CardProps) =>
  cardsOf(props.message, place).map(({ name }) => {
    const Card = CARDS[name];
    return <Card key={name} {...props} />;
  });
