import { ScrollView, StyleSheet, View } from 'react-native';
import type { Conversation } from '@/core/records';
import { sendText } from '@/core/stores/outbox';
import { useStore } from '@/core/stores/store';
import { DayLabel } from '@/messages';
import { chatTitle } from '@/rules';
import { ChatAvatar } from '@/ui/avatars';
import { Button, Spinner, Text } from '@/ui/controls';
import { EmptyScene } from '@/ui/EmptyScene';
import { partnerName } from '../partnerName';
import { useChatNow } from '../useChatNow';
import { TypingBubble } from './TypingBubble';

/** A chat in which nobody has written yet. */
export function EmptyChat({ chat }: { chat: Conversation }) {
  const isGroup = chat.kind === 'group';
  return (
    <ScrollView keyboardShouldPersistTaps="handled" contentContainerStyle={styles.empty}>
      <EmptyScene
        kind={isGroup ? 'group' : 'hello'}
        title={isGroup ? `${chatTitle(chat)} is all set` : `Say hi to ${partnerName(chat)} 👋`}
        text={
          isGroup
            ? 'This is the beginning of the group. Say hello to everyone!'
            : `This is the start of your chat with @${chat.partner?.username}.`
        }
      >
        {chat.canMessage && <Button compact label="Wave 👋" onPress={() => sendText(chat.id, '👋', null)} />}
      </EmptyScene>
    </ScrollView>
  );
}

type TopProps = {
  chatId: string;
  /** Of the oldest message held, while there are older ones. */
  day: string | null;
};

/** Always equally high, so that no message moves when older ones are fetched and join. */
export function ListTop({ chatId, day }: TopProps) {
  const loading = useStore((s) => s.messages[chatId]?.loading ?? false);
  return (
    <View style={styles.top}>
      <View style={styles.spinner}>{loading && <Spinner />}</View>
      {day && <DayLabel day={day} />}
    </View>
  );
}

/** Above the very first message. */
export function ChatBeginning({ chat }: { chat: Conversation }) {
  return (
    <View style={styles.beginning}>
      <ChatAvatar chat={chat} size={72} />
      <Text display size={22} style={styles.centred}>
        {chatTitle(chat)}
      </Text>
      <Text tone="muted" size={14} style={styles.centred}>
        {chat.kind === 'group'
          ? 'This is the start of the group.'
          : `This is the start of your chat with ${partnerName(chat)}.`}
      </Text>
    </View>
  );
}

/** Below the newest message. */
export function ListBottom({ chat }: { chat: Conversation }) {
  const marks = useStore((s) => s.typing[chat.id]);
  const people = useStore((s) => s.people);
  const now = useChatNow(chat.id);
  const typing = Object.entries(marks ?? {}).flatMap(([userId, until]) => (until > now ? [userId] : []));
  return (
    <View style={styles.bottom}>
      {typing.length > 0 && <TypingBubble userIds={typing} people={people} isGroup={chat.kind === 'group'} />}
    </View>
  );
}

const styles = StyleSheet.create({
  empty: { flexGrow: 1, justifyContent: 'center' },
  top: { height: 84, justifyContent: 'flex-end', overflow: 'hidden' },
  spinner: { flex: 1, justifyContent: 'center' },
  beginning: { alignItems: 'center', gap: 8, paddingHorizontal: 24, paddingBottom: 16 },
  centred: { textAlign: 'center' },
  bottom: { paddingBottom: 10 },
});
