import { useRouter } from 'expo-router';
import { useState } from 'react';
import { StyleSheet, useWindowDimensions } from 'react-native';
import type { ConstellationDetail } from '@/core/constellationRecords';
import { Text } from '@/ui/controls';
import { NightCenter } from '@/ui/night/NightCenter';
import { N } from '@/ui/night/palette';
import { Reachable } from '@/ui/Reachable';
import { MemberColumn } from '../members/MemberColumn';
import { NebulaView } from '../nebulas/NebulaView';
import { BesideStrip } from './BesideStrip';
import type { HomeProps } from './ConstellationHome';
import { NebulaColumn } from './NebulaColumn';
import { useShownNebula } from './shownNebula';

/** From this width on, the members stand beside the nebula until they are put away. */
const ROOM_FOR_MEMBERS = 1100;

export const WideLayout = ({ nebula, ...strip }: HomeProps) => (
  <BesideStrip {...strip}>{(c) => <Columns c={c} nebula={nebula} />}</BesideStrip>
);

function Columns({ c, nebula }: { c: ConstellationDetail; nebula?: string }) {
  const router = useRouter();
  const { width } = useWindowDimensions();
  const [membersShown, setMembersShown] = useState(width >= ROOM_FOR_MEMBERS);
  const shown = useShownNebula(c, nebula);
  return (
    <>
      <NebulaColumn c={c} shown={shown?.id} onPick={(nid) => router.setParams({ nebula: nid })} />
      <Reachable key={shown?.id} when takesKeyboard="atOnce" style={styles.main}>
        {shown ? (
          <NebulaView
            c={c}
            n={shown}
            wide={{ membersShown, toggleMembers: () => setMembersShown((isShown) => !isShown) }}
          />
        ) : (
          <NightCenter>
            <Text style={{ color: N.muted }}>No nebulas here yet.</Text>
          </NightCenter>
        )}
      </Reachable>
      {membersShown && shown?.kind === 'text' && <MemberColumn key={c.id} c={c} />}
    </>
  );
}

const styles = StyleSheet.create({ main: { flex: 1, minWidth: 0 } });
