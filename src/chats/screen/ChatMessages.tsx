import type { RefObject } from 'react';
import { ChatFireflies } from '@/conversation/ChatFireflies';
import { MessageList, type MessageListHandle } from '@/conversation/MessageList';
import { TypingBubble } from '@/conversation/TypingBubble';
import { useMessageHandlers } from '@/conversation/useMessageHandlers';
import { tap } from '@/core/device/sounds';
import type { Message } from '@/core/records';
import { useSession } from '@/core/session';
import { useOutbox } from '@/core/stores/outbox';
import { type DisplayRow, displayRows } from '@/messages/displayRows';
import { MessageRow } from '@/messages/MessageRow';
import { SwipeTimes } from '@/messages/SwipeTime';
import { type Surroundings, SurroundingsContext } from '@/messages/surroundings';
import { openProfile } from '@/navigation';
import { chatTitle } from '@/rules';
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
  const isGroup = kind === 'group';
  const outbox = useOutbox((s) => s.items);
  const surroundings = useChatSurroundings(chat, onSelect, list);
  const { meId } = surroundings;
  return (
    <SurroundingsContext value={surroundings}>
      <SwipeTimes>
        <MessageList
          ref={list}
          chatId={id}
          rowsOf={(messages, today) => displayRows(messages, meId, { kind, partnerReadAt }, outbox, today)}
          renderRow={renderRow}
          beginning={<ChatBeginning chat={chat} />}
          end={<TypingBubble chatId={id} isGroup={isGroup} />}
          empty={<EmptyChat chat={chat} />}
          marked={selected ?? undefined}
        />
        <ChatFireflies key={id} chatId={id} />
        <Birthday chat={chat} />
      </SwipeTimes>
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
  const isGroup = kind === 'group';
  const chatName = isGroup ? chatTitle(chat) : null;
  const select = (message: Message) => {
    tap.light();
    onSelect(message);
  };
  const handlers = useMessageHandlers({ chatId: id, chatName, list, onSelect: select });
  return {
    isGroup,
    members: me ? [...members, me] : members,
    canAct: canMessage,
    ...handlers,
    onAvatarPress: openProfile,
  };
}
