/*
 * Shows the newest messages of a chat for reading, with most actions on them switched off. The
 * rows are made from the stored messages together with the outbox, and reach their settings
 * through a context, not through props. One limit governs both how many messages are shown and how
 * far back more are loaded.
 */
import { EmptyChat } from '@/chats/screen/beginnings';
import type { ShownChat } from '@/chats/screen/shownChat';
import { MessageList } from '@/conversation/MessageList';
import { retryOrDiscard } from '@/conversation/messageActions/actions';
import { useSession } from '@/core/session';
import { loadOlder } from '@/core/stores/history';
import { chatMessages } from '@/core/stores/messages';
import { useOutbox } from '@/core/stores/outbox';
import { markChatRead } from '@/core/stores/receive';
import { useStore } from '@/core/stores/store';
import { type DisplayRow, displayRows } from '@/messages/displayRows';
import { MessageRow } from '@/messages/MessageRow';
import { SwipeArea } from '@/messages/SwipeTime';
import { type Surroundings, SurroundingsContext } from '@/messages/surroundings';
import { Skeleton } from '@/ui/Skeleton';

/** Whoever wants to read further back opens the chat itself. */
const MOST = 80;

/**
 * Fills the handlers that `Surroundings` asks for but that have no use here.
 */
const nothing = () => {};

type Props = { chat: ShownChat; onOpenPhoto: () => void };

/** The newest messages of a chat, to be read and not to be worked with. */
export function MiniMessages({ chat, onOpenPhoto }: Props) {
  const { id, kind, members, canMessage } = chat;
  const me = useSession((s) => s.user);
  const meId = me?.id ?? '';
  const outbox = useOutbox((s) => s.items);
  // Long press, reactions and quotes do nothing, but `onRetry` works, so a message that failed can
  // still be sent again or discarded from here.
  const surroundings: Surroundings = {
    meId,
    isGroup: kind === 'group',
    members: me ? [...members, me] : members,
    canAct: canMessage,
    onLongPress: nothing,
    onReact: nothing,
    onQuotePress: nothing,
    onRetry: retryOrDiscard,
    onOpenPhoto,
  };
  // Of 200 messages the last 80 become rows; of 30, all do. Older ones are asked for while fewer
  // than 80 are held, so 79 still loads and 80 doesn't: what came beyond that would be cut off
  // again. The outbox is handed over whole, outside that cut. Reaching the latest message marks
  // the chat as read.
  return (
    <SurroundingsContext value={surroundings}>
      <SwipeArea>
        <MessageList
          chatId={id}
          rowsOf={(messages) => displayRows(messages.slice(-MOST), meId, { kind }, outbox)}
          renderRow={renderRow}
          beginning={null}
          end={null}
          empty={<Nothing chat={chat} />}
          onOlder={(chatId) => {
            if (chatMessages(chatId).list.length < MOST) loadOlder(chatId);
          }}
          onLatest={() => markChatRead(id)}
        />
      </SwipeArea>
    </SurroundingsContext>
  );
}

/**
 * Needs the context around the list: the row itself is all it is given.
 */
const renderRow = (row: DisplayRow) => <MessageRow row={row} />;

function Nothing({ chat }: { chat: ShownChat }) {
  // Empty is certain only once the messages have loaded and no more are to come. Until then, also
  // when nothing is held for this chat yet, the skeleton shows, so that a chat with a history
  // isn't greeted as a new one.
  const isEmpty = useStore(({ messages: { [chat.id]: held } }) => held?.loaded && !held.hasMore);
  return isEmpty ? <EmptyChat chat={chat} /> : <Skeleton kind="messages" />;
}
