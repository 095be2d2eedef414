import { useState } from 'react';
import { StyleSheet } from 'react-native';
import type { ConstellationDetail } from '@/core/constellationRecords';
import type { Message } from '@/core/records';
import { useSession } from '@/core/session';
import { rowAlone } from '@/messages/displayRows';
import { NebulaMessage } from '@/messages/nebula/NebulaMessage';
import { type Surroundings, SurroundingsContext, stillSurroundings } from '@/messages/surroundings';
import { N } from '@/ui/night/palette';
import { Reachable } from '@/ui/Reachable';

type Props = { c: ConstellationDetail; message: Message };

/** A message as its menu shows it again. */
export function MessagePreview({ c, message }: Props) {
  const [surroundings] = useState<Surroundings>(() => ({
    ...stillSurroundings,
    meId: useSession.getState().user?.id ?? '',
    isGroup: true,
    constellationId: c.id,
    members: c.members.map(({ user }) => user),
  }));
  return (
    <Reachable when={false} takesKeyboard={false} style={styles.card}>
      <SurroundingsContext value={surroundings}>
        <NebulaMessage row={rowAlone(message)} />
      </SurroundingsContext>
    </Reachable>
  );
}

const styles = StyleSheet.create({
  card: {
    maxHeight: 220,
    paddingBottom: 10,
    borderRadius: 18,
    borderWidth: 1,
    borderColor: N.edge,
    backgroundColor: N.card,
    boxShadow: '0 20px 50px rgba(0,0,0,0.6)',
    overflow: 'hidden',
  },
});
