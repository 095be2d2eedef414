import { useIsFocused, useRouter } from 'expo-router';
import { useEffect, useRef, useState } from 'react';
import { StyleSheet, useWindowDimensions } from 'react-native';
import type { ConstellationDetail, Nebula } from '@/core/constellationRecords';
import { cxSay } from '@/core/stores/constellations';
import { rememberCxPlace } from '@/core/stores/cxPlace';
import { openMembers } from '@/navigation';
import { Text } from '@/ui/controls';
import { NightCenter } from '@/ui/night/NightCenter';
import { Reachable } from '@/ui/Reachable';
import { MemberColumn } from '../members/MemberColumn';
import { NebulaView } from '../nebulas/NebulaView';
import { BesideStrip } from './BesideStrip';
import type { HomeProps } from './ConstellationHome';
import { NebulaColumn } from './NebulaColumn';
import { useShownNebula } from './shownNebula';

/** From this width on, the members stand beside the nebula until they are put away. */
const ROOM_FOR_MEMBERS = 1100;
/** In a narrower one, as on a tablet held upright, they would leave the nebula no room: they have a screen of their own. */
const LEAST_FOR_MEMBERS = 950;

export const WideLayout = ({ nebula, ...strip }: HomeProps) => (
  <BesideStrip {...strip}>{(c) => <Columns c={c} nebula={nebula} />}</BesideStrip>
);

function Columns({ c, nebula }: { c: ConstellationDetail; nebula?: string }) {
  const router = useRouter();
  const { width } = useWindowDimensions();
  const [membersWanted, setMembersWanted] = useState(width >= ROOM_FOR_MEMBERS);
  const fits = width >= LEAST_FOR_MEMBERS;
  const membersShown = fits && membersWanted;
  const toggleMembers = () => (fits ? setMembersWanted(!membersWanted) : openMembers(c.id));
  const shown = useShownNebula(c, nebula);
  useGoneNebula(c, shown);
  // Also without a pick: whoever flies home and back goes on reading there.
  const shownId = shown?.id ?? null;
  useEffect(() => rememberCxPlace(c.id, shownId), [c.id, shownId]);
  return (
    <>
      <NebulaColumn c={c} shown={shown?.id} onPick={(nid) => router.setParams({ nebula: nid })} />
      <Reachable key={shown?.id} when takesKeyboard="atOnce" style={styles.main}>
        {shown ? (
          <NebulaView c={c} n={shown} wide={{ membersShown, toggleMembers }} />
        ) : (
          <NightCenter>
            <Text tone="muted">No nebulas here yet.</Text>
          </NightCenter>
        )}
      </Reachable>
      {membersShown && shown?.kind === 'text' && <MemberColumn key={c.id} c={c} />}
    </>
  );
}

/** Tells why another nebula takes the place of the one that was shown. */
function useGoneNebula({ id, nebulas }: ConstellationDetail, shown?: Nebula) {
  const isInFront = useIsFocused();
  const last = useRef({ cid: id, nid: shown?.id });
  useEffect(() => {
    const { cid, nid } = last.current;
    last.current = { cid: id, nid: shown?.id };
    if (!isInFront || cid !== id || !nid || nebulas.some((nebula) => nebula.id === nid)) return;
    cxSay("That nebula isn't there any more.");
  }, [id, nebulas, shown?.id, isInFront]);
}

const styles = StyleSheet.create({ main: { flex: 1, minWidth: 0 } });
