/*
 * Draws one chat: header, pinned messages, the list and, below it, the composer or a note on why
 * nothing can be written. `Chat` holds what these parts share: the open sheet, the selected
 * message and a handle on the list. A part asks for a sheet by setting that state, and a sheet
 * sends the reader to a message through the handle. Searching is one of the sheets, and while it's
 * open the rest of the screen steps back.
 */
import { useIsFocused } from 'expo-router';
import { type ReactNode, useRef, useState } from 'react';
import { StyleSheet, View } from 'react-native';
import { useSafeAreaInsets } from 'react-native-safe-area-context';
import { Begun, ChatComposer } from '@/conversation/ChatComposer';
import { type ChatSheet, ChatSheets } from '@/conversation/ChatSheets';
import type { MessageListHandle } from '@/conversation/MessageList';
import { type MessageActions, pinActions, writingActions } from '@/conversation/messageActions/actions';
import { MessageActionSheet } from '@/conversation/messageActions/MessageActionSheet';
import { markUnread } from '@/conversation/messageActions/markUnread';
import { PinnedBar } from '@/conversation/pins/PinnedBar';
import { usePins } from '@/conversation/pins/usePins';
import { plusMenu } from '@/conversation/plusMenu/plusMenu';
import { ReconnectingStrip } from '@/conversation/ReconnectingStrip';
import type { Message } from '@/core/records';
import { useStore } from '@/core/stores/store';
import { useLatestMessages } from '@/core/stores/useLatestMessages';
import { chatTitle } from '@/rules';
import { AboveKeyboard } from '@/ui/AboveKeyboard';
import { Text } from '@/ui/controls';
import { useKeyCommand } from '@/ui/keyCommands';
import { Reachable } from '@/ui/Reachable';
import { goBack } from '@/ui/Screen';
import { useTheme } from '@/ui/theme';
import { useReading } from '@/ui/useReading';
import { partnerName } from './partnerName';
import { ChatHeader } from './screen/ChatHeader';
import { ChatMessages } from './screen/ChatMessages';
import { MissingChat } from './screen/MissingChat';
import { type ShownChat, useShownChat } from './screen/shownChat';
import { useEndOfSheets } from './useEndOfSheets';

export function ChatScreen({ id }: { id: string }) {
  const chat = useShownChat(id);
  return chat ? <Chat chat={chat} /> : <MissingChat id={id} />;
}

function Chat({ chat }: { chat: ShownChat }) {
  const { c } = useTheme();
  const insets = useSafeAreaInsets();
  const isInFront = useIsFocused();

  const { id, canMessage } = chat;
  useLatestMessages(id);
  useEndOfSheets(id);
  const isGroup = chat.kind === 'group';
  // Reaches into the list for `jumpTo`. It's empty until the list is mounted, and a jump then does
  // nothing.
  const list = useRef<MessageListHandle>(null);
  const [selected, setSelected] = useState<Message | null>(null);
  // Asked for once, so that the bar and the action sheet agree on what is pinned.
  const { pins, canPin, isPinned } = usePins(id);
  // One value for all sheets, so two can't be open together; null means none.
  const [sheet, setSheet] = useState<ChatSheet>(null);
  const isSearching = sheet === 'search';
  useReading(id, isInFront, isSearching);
  const startSearch = () => setSheet('search');
  // The key works only in the chat in front, and not while the search is already open.
  useKeyCommand('find', startSearch, isInFront && !isSearching);
  const jumpTo = (messageId: string) => list.current?.jumpTo(messageId);
  // The sheets stand beside `Reachable`, not in it, or the search would shut itself off together
  // with the chat behind it. `pinned` stays undefined for whoever may not pin, which differs from
  // false, a message that isn't pinned yet.
  return (
    <AboveKeyboard style={[styles.fill, { backgroundColor: c.barBg, paddingBottom: insets.bottom }]}>
      <Reachable when={!isSearching} style={[styles.fill, { backgroundColor: c.bg }]}>
        <ChatHeader chat={chat} onSearch={startSearch} />
        <ReconnectingStrip />
        <PinnedBar pins={pins} onOpen={() => setSheet('pins')} />
        <ChatMessages chat={chat} onSelect={setSelected} selected={selected} list={list} />
        {canMessage ? (
          <ChatComposer
            chatId={id}
            placeholder={`Message ${isGroup ? chatTitle(chat) : partnerName(chat)}`}
            people={chat.members}
            mentionable={isGroup}
            onAttach={() => plusMenu(id, { polls: isGroup, lanterns: true })}
            onOpen={setSheet}
          />
        ) : (
          <ReadOnly chat={chat}>
            <Begun chatId={id} onOpen={setSheet} />
          </ReadOnly>
        )}
      </Reachable>
      <ChatSheets chatId={id} open={sheet} onClose={() => setSheet(null)} onJump={jumpTo} />
      {selected && (
        <MessageActionSheet
          shown={selected}
          canMessage={canMessage}
          actions={chatActions}
          pinned={canPin ? isPinned(selected.id) : undefined}
          onClose={() => setSelected(null)}
        />
      )}
    </AboveKeyboard>
  );
}

/**
 * Made once, outside the component, so each drawing hands the sheet the same object.
 */
const chatActions: MessageActions = {
  ...writingActions,
  ...pinActions,
  // `viewing` is read after the wait, so it tells which chat is open now, not which one was when
  // the action was tapped. A failed mark leaves the chat open.
  unread: async (message) => {
    // Whoever has left meanwhile is elsewhere by now.
    if ((await markUnread(message)) && useStore.getState().viewing === message.conversationId) goBack();
  },
};

/**
 * Takes the composer's place. The children show words begun earlier, which could otherwise be
 * neither copied nor deleted.
 */
function ReadOnly({ chat, children }: { chat: ShownChat; children: ReactNode }) {
  const { c } = useTheme();
  return (
    <View style={[styles.readOnly, { backgroundColor: c.barBg, borderColor: c.line }]}>
      {children}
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
  readOnly: { borderTopWidth: StyleSheet.hairlineWidth, paddingVertical: 18, gap: 12 },
  centred: { textAlign: 'center', paddingHorizontal: 24 },
});
