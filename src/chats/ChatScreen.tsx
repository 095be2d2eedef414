import { useIsFocused } from 'expo-router';
import { useRef, useState } from 'react';
import { StyleSheet, View } from 'react-native';
import { useSafeAreaInsets } from 'react-native-safe-area-context';
import { Composer } from '@/conversation/composer/Composer';
import { LanternBar } from '@/conversation/composer/LanternBar';
import type { MessageListHandle } from '@/conversation/MessageList';
import { MessageActionSheet, writingActions } from '@/conversation/messageActions';
import { plusMenu } from '@/conversation/plusMenu';
import { ReconnectingStrip } from '@/conversation/ReconnectingStrip';
import { DropArea, UploadTray, useUploads } from '@/conversation/uploads';
import { useLatestMessages, useReading } from '@/conversation/useReading';
import { RecordButton, useVoice, VoiceRecorderBar, WaitingNotes } from '@/conversation/voice';
import { useVoiceNotesOf } from '@/core/device/voiceNotes';
import { sendTyping } from '@/core/live/connection';
import type { Conversation, Message } from '@/core/records';
import { useStore } from '@/core/stores/store';
import { chatTitle } from '@/rules';
import { AboveKeyboard } from '@/ui/AboveKeyboard';
import { Text } from '@/ui/controls';
import { useTheme } from '@/ui/theme';
import { partnerName } from './partnerName';
import { ChatHeader } from './screen/ChatHeader';
import { ChatMessages } from './screen/ChatMessages';
import { MissingChat } from './screen/MissingChat';

export function ChatScreen({ id }: { id: string }) {
  const chat = useStore((s) => s.conversations[id]);
  useLatestMessages(id);
  return chat ? <Chat chat={chat} /> : <MissingChat id={id} />;
}

function Chat({ chat }: { chat: Conversation }) {
  const { c } = useTheme();
  const insets = useSafeAreaInsets();
  useReading(chat, useIsFocused());
  useVoiceNotesOf(chat.id);

  const { id, canMessage } = chat;
  const isGroup = chat.kind === 'group';
  const uploads = useUploads(id);
  const voice = useVoice(id);
  const list = useRef<MessageListHandle>(null);
  const [selected, setSelected] = useState<Message | null>(null);
  return (
    <AboveKeyboard style={[styles.fill, { backgroundColor: c.barBg, paddingBottom: insets.bottom }]}>
      <View style={[styles.fill, { backgroundColor: c.bg }]}>
        <ChatHeader chat={chat} />
        <ReconnectingStrip />
        <ChatMessages chat={chat} onSelect={setSelected} selected={selected} list={list} />
        {canMessage ? (
          <Composer
            chatId={id}
            placeholder={`Message ${isGroup ? chatTitle(chat) : partnerName(chat)}`}
            people={chat.members}
            mentionable={isGroup}
            onTyping={() => sendTyping(id)}
            onAttach={() => plusMenu(id, { polls: isGroup, lanterns: true })}
            topSlot={
              <>
                <WaitingNotes chatId={id} />
                <LanternBar chatId={id} />
                <UploadTray chatId={id} items={uploads} />
              </>
            }
            voice={voice && <VoiceRecorderBar voice={voice} />}
            recordButton={<RecordButton chatId={id} voice={voice} />}
          />
        ) : (
          <ReadOnly chat={chat} />
        )}
        {canMessage && <DropArea chatId={id} />}
      </View>
      {selected && (
        <MessageActionSheet
          message={selected}
          canMessage={canMessage}
          actions={writingActions}
          onClose={() => setSelected(null)}
        />
      )}
    </AboveKeyboard>
  );
}

function ReadOnly({ chat }: { chat: Conversation }) {
  const { c } = useTheme();
  return (
    <View style={[styles.readOnly, { backgroundColor: c.barBg, borderColor: c.line }]}>
      <Text tone="muted" size={14} style={styles.centred}>
        {chat.kind === 'group'
          ? "You can't send messages here."
          : `You can only message ${partnerName(chat)} while you're friends.`}
      </Text>
    </View>
  );
}

const styles = StyleSheet.create({
  fill: { flex: 1 },
  readOnly: { borderTopWidth: StyleSheet.hairlineWidth, paddingHorizontal: 24, paddingVertical: 18 },
  centred: { textAlign: 'center' },
});
