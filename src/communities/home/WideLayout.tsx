import { useIsFocused, useRouter } from 'expo-router';
import { useState } from 'react';
import { ScrollView, StyleSheet, useWindowDimensions, View } from 'react-native';
import { useSafeAreaInsets } from 'react-native-safe-area-context';
import { useCall } from '@/calls/engine/useCall';
import type { ConstellationDetail } from '@/core/constellationRecords';
import { haptic } from '@/core/device/haptic';
import { stepNebula } from '@/core/nebulaSections';
import { roleColor, STATUS_WORD, topRole } from '@/core/roles';
import { useSession } from '@/core/session';
import { rememberCxPlace } from '@/core/stores/cxPlace';
import { useStore } from '@/core/stores/store';
import { useUnreadTotal } from '@/core/stores/useUnreadTotal';
import { openConstellations, openCxSettings } from '@/navigation';
import { IconButton, Text } from '@/ui/controls';
import { flyHome } from '@/ui/flight/flight';
import { useKeyCommand } from '@/ui/keyCommands';
import { Face } from '@/ui/night/Face';
import { NightCenter } from '@/ui/night/NightCenter';
import { N } from '@/ui/night/palette';
import { InConstellation } from '../InConstellation';
import { MemberColumn } from '../members/MemberColumn';
import { NightScreen } from '../NightScreen';
import { NebulaView } from '../nebulas/NebulaView';
import { useMicButton } from '../voice/voiceHere';
import { SideBanner } from './banners';
import type { HomeProps } from './ConstellationHome';
import { NebulaList } from './NebulaList';
import { SideStrip } from './SideStrip';
import { rememberPick, useShownNebula } from './shownNebula';

/** From this width on, the members stand beside the nebula until they are put away. */
const ROOM_FOR_MEMBERS = 1100;

export function WideLayout({ cid, nebula, onSwitch, onAdd }: HomeProps) {
  const { top } = useSafeAreaInsets();
  const unread = useUnreadTotal();
  return (
    <NightScreen>
      <View style={[styles.columns, { paddingTop: top }]}>
        <SideStrip
          current={cid}
          homeCount={unread}
          onHome={() => flyHome()}
          onAll={openConstellations}
          onPick={onSwitch}
          onAdd={onAdd}
        />
        <InConstellation cid={cid} frame={(meanwhile) => meanwhile}>
          {(c) => <Columns c={c} nebula={nebula} />}
        </InConstellation>
      </View>
    </NightScreen>
  );
}

function Columns({ c, nebula }: { c: ConstellationDetail; nebula?: string }) {
  const router = useRouter();
  const focused = useIsFocused();
  const { width } = useWindowDimensions();
  const [membersShown, setMembersShown] = useState(width >= ROOM_FOR_MEMBERS);
  const shown = useShownNebula(c, nebula);
  const talksHere = useCall((s) => s.voice !== null && s.voice.nebulaId === shown?.id);

  function pick(nid: string) {
    haptic.select();
    rememberPick(c.id, nid);
    rememberCxPlace(c.id, nid);
    router.setParams({ nebula: nid });
  }
  function step(by: 1 | -1) {
    const next = stepNebula(c, shown?.id, by);
    if (next) pick(next.id);
  }
  useKeyCommand('prevNebula', () => step(-1), focused);
  useKeyCommand('nextNebula', () => step(1), focused);

  return (
    <>
      <View style={[styles.side, talksHere && styles.dimmed]}>
        <Me c={c} />
        <ScrollView contentContainerStyle={styles.nebulas}>
          <View style={styles.banner}>
            <SideBanner c={c} />
          </View>
          <NebulaList dense c={c} selected={shown?.id} onOpen={({ id }) => pick(id)} />
        </ScrollView>
      </View>
      <View style={styles.main}>
        {shown ? (
          <NebulaView
            key={shown.id}
            c={c}
            n={shown}
            wide={{ membersShown, toggleMembers: () => setMembersShown((isShown) => !isShown) }}
          />
        ) : (
          <NightCenter>
            <Text style={{ color: N.muted }}>No nebulas here yet.</Text>
          </NightCenter>
        )}
      </View>
      {membersShown && shown?.kind === 'text' && <MemberColumn key={c.id} c={c} />}
    </>
  );
}

/** Who I am here. */
function Me({ c }: { c: ConstellationDetail }) {
  const user = useSession((s) => s.user);
  const status = useStore((s) => s.myStatus?.status ?? 'online');
  const inVoice = useCall((s) => s.voice !== null);
  const mic = useMicButton();
  if (!user) return null;
  const role = topRole(c, user.id);
  return (
    <View style={styles.me}>
      <Face me user={user} size={40} />
      <View style={styles.names}>
        <Text size={15} weight="bold" numberOfLines={1} style={{ color: N.ink }}>
          {user.displayName}
        </Text>
        <Text size={12} numberOfLines={1} style={{ color: roleColor(role) }}>
          {role.name} · {STATUS_WORD[status === 'invisible' ? 'offline' : status]}
        </Text>
      </View>
      {inVoice && <IconButton {...mic} size={18} box={40} />}
      <IconButton
        name="gear"
        label={`${c.name} settings`}
        size={18}
        box={40}
        onPress={() => openCxSettings(c.id)}
      />
    </View>
  );
}

const styles = StyleSheet.create({
  columns: { flex: 1, flexDirection: 'row' },
  side: { width: 300, backgroundColor: N.side },
  dimmed: { opacity: 0.5 },
  me: { minHeight: 64, paddingHorizontal: 14, flexDirection: 'row', alignItems: 'center', gap: 10 },
  names: { flex: 1, minWidth: 0, gap: 1 },
  nebulas: { paddingBottom: 24, gap: 10 },
  banner: { paddingHorizontal: 12 },
  main: { flex: 1, minWidth: 0 },
});
