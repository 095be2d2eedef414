import type { ComponentType } from 'react';
import { StyleSheet, View } from 'react-native';
import type { Message } from '@/core/records';
import { Text } from '@/ui/controls';
import { Icon, type IconName } from '@/ui/Icon';
import { Attachments } from './attachments/Attachments';
import { GameCard } from './play/GameCard';
import { PollCard } from './play/PollCard';

/** A card reads everything else by itself: people and calls from their stores, the chat from `useSurroundings`. */
export type CardProps = {
  message: Message;
  /** Drawn in a bubble of my own. */
  mine: boolean;
  /** Of the text in the bubble around it. */
  color: string;
  /** Opens the message's actions. A part that takes presses itself passes this on. */
  onLongPress: () => void;
};

/** In the bubble above the text, in place of it, or below it; or alone, in place of the whole bubble. */
type Place = 'above' | 'instead' | 'below' | 'alone';

/**
 * What a message carries beside its text, and how that is drawn. A new kind needs a line here, and nothing elsewhere;
 * cards of one place stand in this order.
 */
const CARDS: readonly { place: Place; has: (message: Message) => boolean; Card: ComponentType<CardProps> }[] =
  [
    { place: 'above', has: ({ attachments }) => attachments.length > 0, Card: Attachments },
    { place: 'instead', has: ({ gif }) => Boolean(gif), Card: Gif },
    { place: 'alone', has: ({ poll }) => Boolean(poll), Card: PollCard },
    { place: 'alone', has: ({ game }) => Boolean(game), Card: GameCard },
  ];

export const cardsOf = (message: Message, place: Place) =>
  CARDS.filter((card) => card.place === place && card.has(message));

export function Cards({ place, ...props }: CardProps & { place: Place }) {
  // biome-ignore lint/suspicious/noArrayIndexKey: a card is known by its place
  return cardsOf(props.message, place).map(({ Card }, index) => <Card key={index} {...props} />);
}

function Gif({ message, color }: CardProps) {
  return <Line icon="gif" color={color} text={message.gif?.title || 'GIF'} />;
}

/** Names what has no drawing of its own yet. */
function Line({ icon, color, text }: { icon: IconName; color: string; text: string }) {
  return (
    <View style={styles.line}>
      <Icon name={icon} size={18} color={color} />
      <Text style={[styles.text, { color }]}>{text}</Text>
    </View>
  );
}

const styles = StyleSheet.create({
  line: { flexDirection: 'row', alignItems: 'center', gap: 8, minHeight: 26 },
  text: { flexShrink: 1 },
});
