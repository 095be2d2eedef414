import { LegendList, type LegendListRef } from '@legendapp/list/react-native';
import { type ReactNode, type Ref, useImperativeHandle, useRef } from 'react';
import { StyleSheet, View } from 'react-native';
import { haptic } from '@/core/device/haptic';
import type { Conversation, Message } from '@/core/records';
import { useSession } from '@/core/session';
import { chatMessages, isLocal } from '@/core/stores/messages';
import { messageKey, useOutbox } from '@/core/stores/outbox';
import { markChatRead } from '@/core/stores/receive';
import { useStore } from '@/core/stores/store';
import { type DisplayRow, displayRows, MessageRow, type MessageRowProps } from '@/messages';
import { openPhotos } from '@/messages/viewer/viewing';
import { openProfile } from '@/navigation';
import { dragHidesKeyboard } from '@/platform/dragHidesKeyboard';
import { tapsWithKeyboard } from '@/platform/tapsWithKeyboard';
import { chatTitle } from '@/rules';
import { Spinner } from '@/ui/controls';
import { Skeleton } from '@/ui/Skeleton';
import { react, retryOrDiscard } from '../messageActions';
import { DayPill } from './DayPill';
import { JumpToLatestButton } from './JumpToLatestButton';
import { ChatBeginning, EmptyChat, ListBottom, ListTop } from './ListEnds';
import { useDayPill } from './useDayPill';
import { useJumpToLatest } from './useJumpToLatest';
import { useJumpToMessage } from './useJumpToMessage';
import { useShownMessages } from './useShownMessages';

export type MessageListHandle = {
  /** Finds a message, however old, and shows it in the middle. */
  jumpTo: (messageId: string) => void;
};

type Props = {
  chat: Conversation;
  /** A message was held, to do something with it. */
  onSelect: (message: Message) => void;
  ref?: Ref<MessageListHandle>;
};

export function MessageList({ chat, onSelect, ref }: Props) {
  const me = useSession((s) => s.user);
  const meId = me?.id ?? '';
  const people = useStore((s) => s.people);
  const list = useRef<LegendListRef>(null);
  const { messages, hasMore, showOlder, showAll } = useShownMessages(chat.id, list);
  const outbox = useOutbox((s) => s.items);
  const { kind, partnerReadAt, canMessage } = chat;
  const rows = displayRows(messages, meId, { kind, partnerReadAt }, outbox);

  const latest = useJumpToLatest(messages, meId, list, () => markChatRead(chat.id));
  const { highlighted, searching, jumpTo } = useJumpToMessage(chat.id, showAll, list);
  const pill = useDayPill();
  useImperativeHandle(ref, () => ({ jumpTo }));

  const firstId = messages[0]?.id ?? null;

  const members = me ? [...chat.members, me] : chat.members;
  const memberIds = [meId, ...chat.members.map(({ id }) => id)];
  const shared: Shared = {
    meId,
    isGroup: kind === 'group',
    people,
    members,
    memberIds,
    canAct: canMessage,
    highlighted,
    firstId,
    beginning: hasMore ? null : <ChatBeginning chat={chat} />,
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
        messages: chatMessages(chat.id).list,
        chatName: kind === 'group' ? chatTitle(chat) : null,
        onShowInChat: jumpTo,
      }),
  };

  if (messages.length === 0) return <NoMessages chat={chat} />;
  return (
    <View testID="messages" style={styles.fill}>
      <LegendList
        ref={list}
        data={rows}
        extraData={shared}
        keyExtractor={keyOf}
        renderItem={renderRow}
        estimatedItemSize={60}
        // Without an average of its type, a row not yet laid out is a whole number of pixels high: no screen scrolls
        // by parts of one, and the rows in view would move by what is left over.
        getItemType={keyOf}
        recycleItems={false}
        alignItemsAtEnd
        initialScrollAtEnd
        maintainScrollAtEnd
        maintainVisibleContentPosition
        ListHeaderComponent={<ListTop chatId={chat.id} day={hasMore ? (rows[0]?.day ?? null) : null} />}
        ListFooterComponent={<ListBottom chat={chat} />}
        onStartReached={showOlder}
        onStartReachedThreshold={1}
        {...tapsWithKeyboard}
        {...dragHidesKeyboard}
        {...pill.listProps}
        onScroll={(event) => {
          latest.onScroll(event);
          pill.onScroll();
        }}
        style={styles.fill}
      />
      <DayPill label={pill.label} visible={pill.visible} />
      {searching && (
        <View role="progressbar" aria-label="Loading" pointerEvents="none" style={styles.searching}>
          <Spinner />
        </View>
      )}
      <JumpToLatestButton visible={latest.away} count={latest.count} onPress={latest.jump} />
    </View>
  );
}

type Shared = Omit<MessageRowProps, 'row' | 'highlight'> & {
  highlighted: string | null;
  firstId: string | null;
  /** What stands above the first message, once the whole history is held. */
  beginning: ReactNode;
};

const keyOf = ({ message }: DisplayRow) => messageKey(message);

function renderRow({ item, extraData }: { item: DisplayRow; extraData: Shared }) {
  const { highlighted, firstId, beginning, ...props } = extraData;
  const { id } = item.message;
  const isFirst = id === firstId;
  return (
    <>
      {isFirst && beginning}
      <MessageRow
        // Until older messages are there, the list's top names the day.
        row={isFirst && !beginning ? { ...item, day: null } : item}
        highlight={id === highlighted}
        {...props}
      />
    </>
  );
}

function NoMessages({ chat }: { chat: Conversation }) {
  const isEmpty = useStore(({ messages }) => {
    const held = messages[chat.id];
    return held?.loaded && !held.hasMore;
  });
  return (
    <View style={[styles.fill, !isEmpty && styles.atEnd]}>
      {isEmpty ? <EmptyChat chat={chat} /> : <Skeleton kind="messages" />}
      <ListBottom chat={chat} />
    </View>
  );
}

const styles = StyleSheet.create({
  fill: { flex: 1 },
  searching: { position: 'absolute', top: 12, alignSelf: 'center' },
  atEnd: { justifyContent: 'flex-end', overflow: 'hidden' },
});
