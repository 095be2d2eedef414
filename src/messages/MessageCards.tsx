import { StyleSheet, View } from 'react-native';
import type { Message } from '@/core/records';
import { shortBody } from '@/rules';
import { Text } from '@/ui/controls';
import { Icon, type IconName } from '@/ui/Icon';
import { Attachments } from './attachments/Attachments';

type Props = {
  message: Message;
  mine: boolean;
  color: string;
  onOpenPhoto: (index: number) => void;
  onLongPress: () => void;
};

/**
 * What a message carries beside its text: files, a GIF, a poll, a game. Each gets its own drawing here; what has none
 * is named by a line.
 */
export function MessageCards({ message, color, ...pressed }: Props) {
  const { attachments, gif, poll, game, body } = message;
  return (
    <>
      {attachments.length > 0 && <Attachments message={message} {...pressed} />}
      {gif && <Line icon="gif" color={color} text={gif.title || 'GIF'} />}
      {poll && <Line icon="poll" color={color} text={poll.question} />}
      {game && <Line icon="gamepad" color={color} text={shortBody(body)} />}
    </>
  );
}

/** The message's text belongs to its card and isn't shown beside it. */
export const isCard = ({ gif, poll, game }: Message) => Boolean(gif || poll || game);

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
