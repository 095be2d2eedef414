import { StyleSheet, View } from 'react-native';
import { BegunWords } from '@/conversation/BegunWords';
import { WritingLine } from '@/conversation/composer/WritingLine';
import { NewestMessages } from '@/conversation/NewestMessages';
import type { ConstellationDetail, Nebula } from '@/core/constellationRecords';
import { useSession } from '@/core/session';
import type { DisplayRow } from '@/messages/displayRows';
import { NebulaMessage } from '@/messages/nebula/NebulaMessage';
import { useMembers } from '../useMembers';
import { CantPost } from './CantPost';
import { NebulaBeginning } from './NebulaBeginning';
import { useCantPost } from './useCantPost';
import { useNebulaChat } from './useNebulaChat';

type Props = { c: ConstellationDetail; n: Nebula; isOpen: boolean };

/** The newest messages of a nebula, and a line to write there, over the chats. */
export function NebulaGlance({ c, n, isOpen }: Props) {
  const meId = useSession((s) => s.user?.id ?? '');
  const { conversationId: chatId, name } = n;
  const { members, myRoleIds } = useMembers(c.id, meId);
  const block = useCantPost(c, n);
  useNebulaChat(c.id, n, isOpen);
  return (
    <>
      <NewestMessages
        night
        chatId={chatId}
        most={40}
        kind={{ kind: 'nebula', myRoleIds }}
        surroundings={{ meId, constellationId: c.id, members, canAct: block === null }}
        renderRow={renderRow}
        empty={<NebulaBeginning c={c} n={n} />}
      />
      {block ? (
        <>
          <BegunWords chatId={chatId} />
          <CantPost block={block} />
        </>
      ) : (
        <View style={styles.writing}>
          <WritingLine
            chatId={chatId}
            placeholder={`Message #${name}`}
            label={`Message ${name}`}
            takesLetters
          />
        </View>
      )}
    </>
  );
}

const renderRow = (row: DisplayRow) => <NebulaMessage row={row} />;

const styles = StyleSheet.create({ writing: { paddingLeft: 12, paddingRight: 4, paddingTop: 8 } });
