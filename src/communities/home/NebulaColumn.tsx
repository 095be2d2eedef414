import { useIsFocused } from 'expo-router';
import { useLayoutEffect, useRef } from 'react';
import { ScrollView, StyleSheet, View } from 'react-native';
import { useCall } from '@/calls/engine/useCall';
import { useMicButton } from '@/calls/useMicButton';
import type { ConstellationDetail } from '@/core/constellationRecords';
import { haptic } from '@/core/device/haptic';
import { stepNebula } from '@/core/nebulaSections';
import { roleColor, STATUS_WORD, topRole } from '@/core/roles';
import { onSignOut, useSession } from '@/core/session';
import { useStore } from '@/core/stores/store';
import { openCxSettings } from '@/navigation';
import { dotFor } from '@/rules';
import { IconButton, Text } from '@/ui/controls';
import { useKeyCommand } from '@/ui/keyCommands';
import { Face } from '@/ui/night/Face';
import { N } from '@/ui/night/palette';
import { VoiceBar } from '../voice/VoiceBar';
import { SideBanner } from './banners';
import { JustYou } from './JustYou';
import { NebulaList } from './NebulaList';
import { rememberPick } from './shownNebula';

type Props = {
  c: ConstellationDetail;
  /** The nebula beside it. */
  shown?: string;
  onPick: (nid: string) => void;
};

/** By constellation: how far its nebulas are scrolled. What opens above one of them stands beside a copy of this column. */
const scrolled = new Map<string, number>();
// Whoever signs in next starts at the top.
onSignOut(() => scrolled.clear());

/** In a wide window: a constellation's nebulas, to choose the one that stands beside them. */
export function NebulaColumn({ c, shown, onPick }: Props) {
  const focused = useIsFocused();
  const talksHere = useCall((s) => s.voice !== null && s.voice.nebulaId === shown);

  const list = useRef<ScrollView>(null);
  // A layout effect runs ahead of painting, where a plain effect could let the list show at the
  // top first. It depends on the id alone, so fresh details of the same constellation do not move
  // the list.
  useLayoutEffect(() => {
    list.current?.scrollTo({ y: scrolled.get(c.id) ?? 0, animated: false });
  }, [c.id]);

  function pick(nid: string) {
    haptic.select();
    rememberPick(c.id, nid);
    onPick(nid);
  }
  function step(by: 1 | -1) {
    // Where there is no nebula to step to, the key does nothing, not even the haptic tick.
    const next = stepNebula(c, shown, by);
    if (next) pick(next.id);
  }
  // Passing focused along leaves the keys to the column in front when two of them are mounted.
  useKeyCommand('prevNebula', () => step(-1), focused);
  useKeyCommand('nextNebula', () => step(1), focused);

  return (
    <View style={[styles.side, talksHere && styles.dimmed]}>
      <Me c={c} />
      <ScrollView
        ref={list}
        scrollEventThrottle={100}
        onScroll={({ nativeEvent }) => scrolled.set(c.id, nativeEvent.contentOffset.y)}
        contentContainerStyle={styles.nebulas}
      >
        <View style={styles.banner}>
          <SideBanner c={c} />
        </View>
        <NebulaList dense c={c} selected={shown} onOpen={({ id }) => pick(id)} />
        <JustYou c={c} />
      </ScrollView>
      {!talksHere && <VoiceBar place="column" />}
    </View>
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
        <Text size={15} weight="bold" numberOfLines={1}>
          {user.displayName}
        </Text>
        <Text size={12} numberOfLines={1} style={{ color: roleColor(role) }}>
          {role.name} · {STATUS_WORD[dotFor(status)]}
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

/**
 * Beside the face and the gear, names gets 300 - 28 - 80 - 20 = 172; the microphone button takes
 * another 50 of that. Longer names are cut to one line.
 */
const styles = StyleSheet.create({
  side: { width: 300, backgroundColor: N.side },
  dimmed: { opacity: 0.5 },
  me: { minHeight: 64, paddingHorizontal: 14, flexDirection: 'row', alignItems: 'center', gap: 10 },
  names: { flex: 1, minWidth: 0, gap: 1 },
  nebulas: { paddingBottom: 24, gap: 10 },
  banner: { paddingHorizontal: 12 },
});
