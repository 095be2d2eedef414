/*
 * Draws the top of a trail: the parent message in a card, and below it a caption that counts the
 * replies. Each part is left out on its own while its data is missing.
 */
import { StyleSheet, View } from 'react-native';
import type { ConstellationDetail, Thread } from '@/core/constellationRecords';
import type { Message } from '@/core/records';
import { useSession } from '@/core/session';
import { rowAlone } from '@/messages/displayRows';
import { NebulaMessage } from '@/messages/nebula/NebulaMessage';
import { SurroundingsContext, stillSurroundings } from '@/messages/surroundings';
import { Text } from '@/ui/controls';
import { Card } from '@/ui/night/Card';

type Props = { c: ConstellationDetail; thread?: Thread; parent?: Message };

/** Above the first reply of a trail: the message that it was started from. */
export function TrailBeginning({ c, thread, parent }: Props) {
  const meId = useSession((s) => s.user?.id ?? '');
  // The card has its own surroundings, without the `canAct` and `onLongPress` that the list gives
  // its rows, so holding the parent doesn't open the thread's menu from here.
  const members = c.members.map(({ user }) => user);
  return (
    <View style={styles.block}>
      {parent && (
        <SurroundingsContext
          value={{ ...stillSurroundings, meId, isGroup: true, constellationId: c.id, members }}
        >
          <Card style={styles.parent}>
            <NebulaMessage row={rowAlone(parent)} />
          </Card>
        </SurroundingsContext>
      )}
      {thread && (
        <Text size={11} weight="bold" tone="faint" style={styles.caption}>
          {captionOf(thread.replyCount)}
        </Text>
      )}
    </View>
  );
}

/**
 * Zero is settled first, or it would read "0 REPLIES"; after that 1 gives "1 REPLY" and 2 gives "2
 * REPLIES".
 */
function captionOf(count: number) {
  if (count === 0) return 'NO REPLIES YET';
  return count === 1 ? '1 REPLY' : `${count} REPLIES`;
}

const styles = StyleSheet.create({
  block: { gap: 12, padding: 16, paddingBottom: 4 },
  parent: { paddingBottom: 10 },
  caption: { textAlign: 'center', letterSpacing: 0.8 },
});
