/*
 * Shows the messages of one thread in the shared MessageList. Messages become display rows in
 * `rowsOf`, and each row is drawn as a NebulaMessage, which is told whether it is the answer. What
 * the rows need to know besides, such as the members and what a long press does, reaches them
 * through SurroundingsContext. The thread's id serves as the chat id, both for the list and for
 * the jump on entry.
 */
import { useIsFocused } from 'expo-router';
import { type ReactNode, useRef } from 'react';
import { MessageList, type MessageListHandle } from '@/conversation/MessageList';
import type { Message } from '@/core/records';
import { useSession } from '@/core/session';
import { isLocal } from '@/core/stores/messages';
import { type DisplayRow, displayRows } from '@/messages/displayRows';
import { NebulaMessage } from '@/messages/nebula/NebulaMessage';
import { SurroundingsContext, stillSurroundings } from '@/messages/surroundings';
import { useEntryJump } from '../nebulas/useEntryJump';
import { useMembers } from '../useMembers';

type Props = {
  cid: string;
  threadId: string;
  /** The message that answers the signal's question. */
  answerId: string | null;
  canAct: boolean;
  onHold: (message: Message) => void;
  /** Above the very first message. */
  beginning: ReactNode;
  /** In its place, while there is no message. */
  empty?: ReactNode;
};

/** The messages of a trail or a signal. */
export function ThreadMessages({ cid, threadId, answerId, canAct, onHold, beginning, empty }: Props) {
  const meId = useSession((s) => s.user?.id ?? '');
  const { members, myRoleIds } = useMembers(cid, meId);
  // Null until the list is mounted; a jump asked for before that does nothing.
  const list = useRef<MessageListHandle>(null);
  useEntryJump({ id: threadId, conversationId: threadId }, useIsFocused(), (messageId) =>
    list.current?.jumpTo(messageId),
  );
  // The spread has to come first, so that the values given here win and the rest stay as in
  // stillSurroundings.
  const surroundings = {
    ...stillSurroundings,
    meId,
    isGroup: true,
    constellationId: cid,
    members,
    canAct,
    onLongPress: onHold,
  };
  return (
    <SurroundingsContext value={surroundings}>
      <MessageList
        night
        ref={list}
        chatId={threadId}
        rowsOf={(messages, today) => {
          const echoes = echoesOf(messages);
          const rows = displayRows(messages, meId, { kind: 'nebula', myRoleIds }, echoes, today);
          // The answer is never joined to the row above it, even where displayRows joined the two.
          // Other rows are passed on as the same objects.
          return rows.map((row) =>
            row.joinedAbove && row.message.id === answerId ? { ...row, joinedAbove: false } : row,
          );
        }}
        renderRow={(row: DisplayRow, highlight) => (
          <NebulaMessage row={row} highlight={highlight} answer={row.message.id === answerId} />
        )}
        beginning={beginning}
        end={null}
        empty={empty}
      />
    </SurroundingsContext>
  );
}

/** A refused reply leaves no echo, so each that is there is on its way. */
const echoesOf = (messages: readonly Message[]) =>
  Object.fromEntries(messages.filter(isLocal).map(({ id }) => [id, { status: 'sending' as const }]));
