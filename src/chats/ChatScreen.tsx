import { useIsFocused } from 'expo-router';
import { useEffect, useLayoutEffect, useRef, useState } from 'react';
import { StyleSheet, View } from 'react-native';
import { useSafeAreaInsets } from 'react-native-safe-area-context';
import {
  attachMenu,
  clearTray,
  DropArea,
  isUploading,
  readyAttachments,
  UploadTray,
  useUploads,
} from '@/conversation/uploads';
import { RecordButton, useVoice, VoiceRecorderBar, WaitingNotes } from '@/conversation/voice';
import { useVoiceNotesOf } from '@/core/device/voiceNotes';
import { firstName } from '@/core/format';
import { sendTyping } from '@/core/live/connection';
import type { Conversation, Message } from '@/core/records';
import { useSession } from '@/core/session';
import { chatMessages } from '@/core/stores/messages';
import { sendText } from '@/core/stores/outbox';
import { useStore } from '@/core/stores/store';
import { chatTitle } from '@/rules';
import { AboveKeyboard } from '@/ui/AboveKeyboard';
import { Text } from '@/ui/controls';
import { useKeyCommand } from '@/ui/keyCommands';
import { inform } from '@/ui/overlays';
import { useTheme } from '@/ui/theme';
import { Composer, type ComposerHandle } from './composer/Composer';
import { MessageActionSheet } from './messageActions';
import { partnerName } from './partnerName';
import { ChatHeader } from './screen/ChatHeader';
import { findEditable, saveEdit } from './screen/editMessage';
import { MessageList, type MessageListHandle } from './screen/MessageList';
import { MissingChat } from './screen/MissingChat';
import { ReconnectingStrip } from './screen/ReconnectingStrip';
import { keepUnsent, takeUnsent } from './screen/unsent';
import { useLatestMessages, useReading } from './screen/useReading';

export function ChatScreen({ id }: { id: string }) {
  const chat = useStore((s) => s.conversations[id]);
  useLatestMessages(id);
  return chat ? <Chat chat={chat} /> : <MissingChat id={id} />;
}

/** What the next text is for, when it isn't simply the next message. */
type Purpose = { reply: Message; editing?: undefined } | { editing: Message; reply?: undefined };

function Chat({ chat }: { chat: Conversation }) {
  const { c } = useTheme();
  const insets = useSafeAreaInsets();
  const focused = useIsFocused();
  useReading(chat, focused);
  useVoiceNotesOf(chat.id);

  const uploads = useUploads(chat.id);
  const voice = useVoice(chat.id);

  const composer = useRef<ComposerHandle>(null);
  const list = useRef<MessageListHandle>(null);
  const [purpose, setPurpose] = useState<Purpose | null>(null);
  const [selected, setSelected] = useState<Message | null>(null);
  const [keys, setKeys] = useState({ focused: false, empty: true });
  const purposeNow = useRef(purpose);
  useEffect(() => {
    purposeNow.current = purpose;
  }, [purpose]);

  /** What was being written when an edit began: it is there again afterwards. */
  const setAside = useRef('');
  useLayoutEffect(() => {
    if (!chat.canMessage) return;
    const unsent = takeUnsent(chat.id);
    if (unsent) {
      composer.current?.setText(unsent.text);
      if (unsent.reply) setPurpose({ reply: unsent.reply });
    }
    return () => {
      const { editing, reply } = purposeNow.current ?? {};
      const text = editing ? setAside.current : composer.current?.getText();
      keepUnsent(chat.id, { text: text ?? '', reply });
    };
  }, [chat.id, chat.canMessage]);

  /** The sheet in which this was chosen keeps the keyboard until it is gone. */
  const write = () => setTimeout(() => composer.current?.focus());

  const edit = (message: Message, text: string) => {
    if (!purpose?.editing) setAside.current = composer.current?.getText() ?? '';
    setPurpose({ editing: message });
    composer.current?.setText(text);
    write();
  };
  /** The field empties itself first. */
  const endEdit = () => setTimeout(() => composer.current?.setText(setAside.current));

  const reply = (message: Message) => {
    if (purpose?.editing) endEdit();
    setPurpose({ reply: message });
    write();
  };
  const cancel = () => {
    if (purpose?.editing) endEdit();
    setPurpose(null);
  };
  const save = async (message: Message, text: string) => {
    const refusal = await saveEdit(message, text);
    if (refusal === null) return;
    await inform("Couldn't edit it", refusal);
    if (purposeNow.current === null) edit(message, text);
  };
  const send = (text: string) => {
    if (purpose?.editing) {
      setPurpose(null);
      endEdit();
      save(purpose.editing, text);
    } else if (uploads.some(isUploading)) {
      // The field empties itself first.
      setTimeout(() => composer.current?.setText(text));
      inform('Still uploading', 'Wait for your photos and files to finish, then send.');
    } else {
      const files = readyAttachments(uploads);
      if (!text && files.length === 0) return;
      clearTray(chat.id);
      sendText(chat.id, text, purpose?.reply, files);
      setPurpose(null);
    }
  };

  const atRest = focused && chat.canMessage && !purpose?.editing && keys.focused && keys.empty;
  const canEditLast = useStore((s) => atRest && findEditable(s.messages[chat.id]?.list) !== undefined);
  const editLast = () => {
    const message = findEditable(chatMessages(chat.id).list);
    if (message && composer.current?.emptyAndFocused()) edit(message, message.body);
  };
  useKeyCommand('editLast', editLast, canEditLast);
  useKeyCommand('escape', cancel, focused && purpose !== null);

  return (
    <AboveKeyboard style={[styles.fill, { backgroundColor: c.barBg, paddingBottom: insets.bottom }]}>
      <View style={[styles.fill, { backgroundColor: c.bg }]}>
        <ChatHeader chat={chat} />
        <ReconnectingStrip />
        <MessageList ref={list} chat={chat} onSelect={setSelected} />
        {chat.canMessage ? (
          <Composer
            ref={composer}
            placeholder={`Message ${chat.kind === 'group' ? chatTitle(chat) : partnerName(chat)}`}
            people={chat.members}
            mentionable={chat.kind === 'group'}
            reply={purpose?.reply}
            replyName={purpose?.reply && replyName(purpose.reply)}
            editing={purpose?.editing}
            onCancel={cancel}
            onSend={send}
            onTyping={() => sendTyping(chat.id)}
            onKeyState={setKeys}
            onAttach={() => attachMenu(chat.id)}
            canSendEmpty={!purpose?.editing && uploads.length > 0}
            topSlot={
              <>
                <WaitingNotes chatId={chat.id} />
                <UploadTray chatId={chat.id} items={uploads} />
              </>
            }
            voice={voice && <VoiceRecorderBar voice={voice} />}
            recordButton={<RecordButton chatId={chat.id} voice={voice} />}
          />
        ) : (
          <ReadOnly chat={chat} />
        )}
        {chat.canMessage && <DropArea chatId={chat.id} />}
      </View>
      {selected && (
        <MessageActionSheet
          message={selected}
          canMessage={chat.canMessage}
          actions={{ reply, edit: (message) => edit(message, message.body) }}
          onClose={() => setSelected(null)}
        />
      )}
    </AboveKeyboard>
  );
}

function replyName({ senderId }: Message) {
  if (senderId === useSession.getState().user?.id) return 'yourself';
  return firstName(useStore.getState().people[senderId]?.displayName ?? '', 'Someone');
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
