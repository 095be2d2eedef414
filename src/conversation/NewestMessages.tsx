import type { ReactNode } from 'react';
import { loadOlder } from '@/core/stores/history';
import { chatMessages } from '@/core/stores/messages';
import { useOutbox } from '@/core/stores/outbox';
import { type DisplayRow, displayRows } from '@/messages/displayRows';
import { type Surroundings, SurroundingsContext, stillSurroundings } from '@/messages/surroundings';
import { MessageList } from './MessageList';
import { retryOrDiscard } from './messageActions/actions';

type Props = {
  chatId: string;
  /** Whoever wants to read further back opens the chat itself. */
  most: number;
  kind: Parameters<typeof displayRows>[2];
  surroundings: Pick<Surroundings, 'meId' | 'members' | 'canAct' | 'constellationId'> & Partial<Surroundings>;
  renderRow: (row: DisplayRow) => ReactNode;
  /** Where nobody has written yet. */
  empty: ReactNode;
  night?: boolean;
};

/** What was written last in a chat that is only looked into: to be read, and not to be worked with. */
export function NewestMessages(props: Props) {
  const { chatId, most, kind, surroundings, renderRow, empty, night } = props;
  const outbox = useOutbox((s) => s.items);
  const isGroup = kind.kind !== 'dm';
  const around: Surroundings = {
    ...stillSurroundings,
    isGroup,
    compact: true,
    onRetry: retryOrDiscard,
    ...surroundings,
  };
  return (
    <SurroundingsContext value={around}>
      <MessageList
        night={night}
        chatId={chatId}
        rowsOf={(messages, today) => displayRows(messages.slice(-most), around.meId, kind, outbox, today)}
        renderRow={renderRow}
        beginning={null}
        end={null}
        empty={empty}
        onOlder={() => {
          if (chatMessages(chatId).list.length < most) loadOlder(chatId);
        }}
      />
    </SurroundingsContext>
  );
}
