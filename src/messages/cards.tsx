import type { ComponentType } from 'react';
import { StyleSheet, View } from 'react-native';
import type { Message } from '@/core/records';
import { shortBody } from '@/rules';
import { Text } from '@/ui/controls';
import { Icon, type IconName } from '@/ui/Icon';
import { Attachments } from './attachments/Attachments';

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

/** Above the text, in place of it, or below it. */
type Place = 'above' | 'instead' | 'below';

/**
 * What a message carries beside its text, and how that is drawn. A new kind needs a line here, and nothing elsewhere;
 * cards of one place stand in this order.
 */
const CARDS: readonly { place: Place; has: (message: Message) => boolean; Card: ComponentType<CardProps> }[] =
  [
    { place: 'above', has: ({ attachments }) => attachments.length > 0, Card: Attachments },
    { place: 'instead', has: ({ gif }) => Boolean(gif), Card: Gif },
    { place: 'instead', has: ({ poll }) => Boolean(poll), Card: Poll },
    { place: 'instead', has: ({ game }) => Boolean(game), Card: Game },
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

function Poll({ message, color }: CardProps) {
  return <Line icon="poll" color={color} text={message.poll?.question ?? ''} />;
}

function Game({ message, color }: CardProps) {
  return <Line icon="gamepad" color={color} text={shortBody(message.body)} />;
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
