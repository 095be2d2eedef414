/*
 * Two openings for a chat, both worded by whether its kind is 'group': a full scene for when there
 * is nothing to read, and a smaller heading with avatar and title that stands above the messages.
 * Whatever isn't a group is addressed as a chat with one partner. Only the scene acts: its button
 * sends the wave through the outbox like a typed text, and is left out when the chat can't be
 * messaged.
 */
import { ScrollView, StyleSheet, View } from 'react-native';
import { sendText } from '@/core/stores/outbox';
import { chatTitle, inSentence } from '@/rules';
import { ChatAvatar } from '@/ui/avatars';
import { Button, Text } from '@/ui/controls';
import { EmptyScene } from '@/ui/EmptyScene';
import { partnerName } from '../partnerName';
import type { ShownChat } from './shownChat';

/** A chat in which nobody has written yet. */
export function EmptyChat({ chat }: { chat: ShownChat }) {
  const isGroup = chat.kind === 'group';
  return (
    <ScrollView keyboardShouldPersistTaps="handled" contentContainerStyle={styles.empty}>
      <EmptyScene
        kind={isGroup ? 'group' : 'hello'}
        title={isGroup ? `${inSentence(chatTitle(chat))} is all set` : `Say hi to ${partnerName(chat)} 👋`}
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

/** Above the very first message. */
export function ChatBeginning({ chat }: { chat: ShownChat }) {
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

/**
 * With flexGrow instead of flex the scene is centred while it fits, yet can grow past the screen
 * and scroll when the keyboard leaves too little room.
 */
const styles = StyleSheet.create({
  empty: { flexGrow: 1, justifyContent: 'center' },
  beginning: { alignItems: 'center', gap: 8, paddingHorizontal: 24, paddingBottom: 16 },
  centred: { maxWidth: '100%', textAlign: 'center' },
});
