import type { ReactNode, RefObject } from 'react';
import { ChatFireflies } from '@/conversation/ChatFireflies';
import { MessageList, type MessageListHandle } from '@/conversation/MessageList';
import { TypingBubble } from '@/conversation/TypingBubble';
import { useMessageHandlers } from '@/conversation/useMessageHandlers';
import { useSession } from '@/core/session';
import { useOutbox } from '@/core/stores/outbox';
import { useEventMessages } from '@/core/stores/plannedEvents';
import { displayRows } from '@/messages/displayRows';
import { type Surroundings, SurroundingsContext } from '@/messages/surroundings';
import { Announced, RowWithEvent } from '../events/announcements';
import { openMemberSheet } from '../members/memberSheet';
import { useMembers } from '../useMembers';
import { NewSinceLine } from './NewSince';
import type { NewSince } from './useNewSince';

type Props = Pick<Surroundings, 'onButton' | 'onTrail'> & {
  constellationId: string;
  /** Of the nebula, or the thread. */
  chatId: string;
  name: string;
  canAct: boolean;
  list: RefObject<MessageListHandle | null>;
  /** A message was held, to do something with it. */
  onSelect: Surroundings['onLongPress'];
  /** Above the very first message. */
  beginning: ReactNode;
  /** Below the newest one. */
  end?: ReactNode;
  /** Where the messages begin that are new since my last visit. */
  newSince?: Pick<NewSince, 'info' | 'lineAt' | 'onTopmost'>;
};

/** The messages of a nebula or a thread. */
export function NebulaMessages(props: Props) {
  const { constellationId, chatId, name, canAct, list, onSelect, beginning, end } = props;
  const { onButton, onTrail, newSince } = props;
  const since = newSince?.info?.since;
  const meId = useSession((s) => s.user?.id ?? '');
  const outbox = useOutbox((s) => s.items);
  const { members, myRoleIds } = useMembers(constellationId, meId);
  const events = useEventMessages(constellationId);
  const handlers = useMessageHandlers({ chatId, chatName: name, list, onSelect });
  const surroundings: Surroundings = {
    isGroup: true,
    constellationId,
    members,
    canAct,
    ...handlers,
    onButton,
    onTrail,
    onAvatarPress: (userId) => openMemberSheet(constellationId, userId),
  };
  return (
    <SurroundingsContext value={surroundings}>
      <Announced value={events}>
        <MessageList
          night
          ref={list}
          chatId={chatId}
          rowsOf={(messages, today) =>
            displayRows(
              messages,
              meId,
              { kind: 'nebula', myRoleIds, firstNewId: newSince?.lineAt },
              outbox,
              today,
            )
          }
          renderRow={(row, highlight) => (
            <>
              {since !== undefined && row.opensNew && <NewSinceLine since={since} />}
              <RowWithEvent row={row} highlight={highlight} />
            </>
          )}
          hasCard={(message) => events.has(message.id)}
          beginning={beginning}
          end={
            <>
              <TypingBubble isGroup chatId={chatId} />
              {end}
            </>
          }
          onTopmost={newSince?.onTopmost}
        />
      </Announced>
      <ChatFireflies key={chatId} chatId={chatId} />
    </SurroundingsContext>
  );
}
