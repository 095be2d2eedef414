import type { RefObject } from 'react';
import { StyleSheet, View } from 'react-native';
import { ChatFireflies } from '@/conversation/ChatFireflies';
import { MessageList, type MessageListHandle } from '@/conversation/MessageList';
import { retryOrDiscard } from '@/conversation/messageActions/actions';
import { react } from '@/conversation/messageActions/react';
import { TypingBubble } from '@/conversation/TypingBubble';
import { haptic } from '@/core/device/haptic';
import type { Message } from '@/core/records';
import { useSession } from '@/core/session';
import { chatMessages, isLocal } from '@/core/stores/messages';
import { useOutbox } from '@/core/stores/outbox';
import { markChatRead } from '@/core/stores/receive';
import { useStore } from '@/core/stores/store';
import { type DisplayRow, displayRows } from '@/messages/displayRows';
import { MessageRow } from '@/messages/MessageRow';
import { SwipeArea } from '@/messages/SwipeTime';
import { type Surroundings, SurroundingsContext } from '@/messages/surroundings';
import { openPhotos } from '@/messages/viewer/viewing';
import { openProfile } from '@/navigation';
import { chatTitle } from '@/rules';
import { Skeleton } from '@/ui/Skeleton';
import { Birthday } from '../strip/Birthday';
import { ChatBeginning, EmptyChat } from './beginnings';
import type { ShownChat } from './shownChat';

type Props = {
  chat: ShownChat;
  /** A message was held, to do something with it. */
  onSelect: (message: Message) => void;
  /** The one that was held, until its sheet closes. */
  selected: Message | null;
  list: RefObject<MessageListHandle | null>;
};

/** The messages of a direct chat or a group. */
export function ChatMessages({ chat, onSelect, selected, list }: Props) {
  const { id, kind, partnerReadAt } = chat;
  const outbox = useOutbox((s) => s.items);
  const surroundings = useChatSurroundings(chat, onSelect, list);
  const { meId } = surroundings;
  return (
    <SurroundingsContext value={surroundings}>
      <SwipeArea>
        <MessageList
          ref={list}
          chatId={id}
          rowsOf={(messages) => displayRows(messages, meId, { kind, partnerReadAt }, outbox)}
          renderRow={renderRow}
          beginning={<ChatBeginning chat={chat} />}
          end={<TypingBubble chatId={id} isGroup={kind === 'group'} />}
          empty={<NoMessages chat={chat} />}
          onLatest={() => markChatRead(id)}
          marked={selected ?? undefined}
        />
        <ChatFireflies key={id} chatId={id} />
        <Birthday chat={chat} />
      </SwipeArea>
    </SurroundingsContext>
  );
}

const renderRow = (row: DisplayRow, highlight: boolean) => <MessageRow row={row} highlight={highlight} />;

function useChatSurroundings(
  chat: ShownChat,
  onSelect: Props['onSelect'],
  list: Props['list'],
): Surroundings {
  const me = useSession((s) => s.user);
  const { id, kind, members, canMessage } = chat;
  const title = chatTitle(chat);
  const jumpTo = (messageId: string) => list.current?.jumpTo(messageId);
  return {
    meId: me?.id ?? '',
    isGroup: kind === 'group',
    members: me ? [...members, me] : members,
    canAct: canMessage,
    onLongPress: (message) => {
      if (isLocal(message)) return;
      haptic.light();
      onSelect(message);
    },
    onReact: react,
    onQuotePress: jumpTo,
    onRetry: retryOrDiscard,
    onAvatarPress: openProfile,
    onOpenPhoto: (message, index) =>
      openPhotos({
        message,
        index,
        messages: chatMessages(id).list,
        chatName: kind === 'group' ? title : null,
        onShowInChat: jumpTo,
      }),
  };
}

function NoMessages({ chat }: { chat: ShownChat }) {
  const isEmpty = useStore(({ messages }) => {
    const held = messages[chat.id];
    return held?.loaded && !held.hasMore;
  });
  return (
    <View style={[styles.fill, !isEmpty && styles.atEnd]}>
      {isEmpty ? <EmptyChat chat={chat} /> : <Skeleton kind="messages" />}
      <View style={styles.end}>
        <TypingBubble chatId={chat.id} isGroup={chat.kind === 'group'} />
      </View>
    </View>
  );
}

const styles = StyleSheet.create({
  fill: { flex: 1 },
  atEnd: { justifyContent: 'flex-end', overflow: 'hidden' },
  end: { paddingBottom: 10 },
});
