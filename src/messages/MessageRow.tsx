import { memo } from 'react';
import { Pressable, StyleSheet, View } from 'react-native';
import type { Message, Person } from '@/core/records';
import { Text } from '@/ui/controls';
import { useTheme } from '@/ui/theme';
import type { DisplayRow } from './displayRows';

/** What a row reports to its screen. A screen that doesn't offer one of these passes a function that does nothing. */
export type MessageRowHandlers = {
  onLongPress: (message: Message) => void;
  onReact: (message: Message, emoji: string) => void;
  onQuotePress: (messageId: string) => void;
  onRetry: (message: Message) => void;
  onAvatarPress: (userId: string) => void;
  /** The photo's index in the message's `attachments`. */
  onOpenPhoto: (message: Message, index: number) => void;
};

export type MessageRowProps = MessageRowHandlers & {
  row: DisplayRow;
  meId: string;
  isGroup: boolean;
  people: Readonly<Record<string, Person>>;
  /** Whose @username is marked in the text. */
  members: readonly Person[];
  memberIds: readonly string[];
  /** The row is the target of a jump. */
  highlight: boolean;
  /** I may write in this chat. */
  canAct: boolean;
};

/** A message of a direct chat or a group. Drawn again only when one of its props is another object. */
export const MessageRow = memo(function MessageRow({ row, meId, onLongPress }: MessageRowProps) {
  const { c } = useTheme();
  const { message, day } = row;
  const mine = message.senderId === meId;
  return (
    <View>
      {day && (
        <Text tone="muted" size={12} style={styles.day}>
          {day}
        </Text>
      )}
      <Pressable
        onLongPress={() => onLongPress(message)}
        style={[
          styles.bubble,
          { backgroundColor: mine ? c.me : c.them, alignSelf: mine ? 'flex-end' : 'flex-start' },
        ]}
      >
        <Text style={mine && { color: c.meInk }}>{message.body}</Text>
      </Pressable>
    </View>
  );
});

const styles = StyleSheet.create({
  day: { textAlign: 'center', marginVertical: 8 },
  bubble: { maxWidth: '80%', borderRadius: 18, paddingHorizontal: 14, paddingVertical: 8, marginTop: 2 },
});
