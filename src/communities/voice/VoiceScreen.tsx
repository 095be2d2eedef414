/*
 * Puts the call's stage on a screen, and in a wide window sets the constellations and the nebulas
 * of the current constellation beside it. Which constellation that is follows from the voice part
 * of the call store, not from the address. The address is written from the call and read back as
 * the last voice, which the stage can offer when there is no call. Leaving from the stage hangs up
 * first and then goes back through goBack.
 */
import { router, useLocalSearchParams, useNavigation } from 'expo-router';
import { useEffect } from 'react';
import { ScrollView, StyleSheet, View } from 'react-native';
import { useSafeAreaInsets } from 'react-native-safe-area-context';
import { useCall } from '@/calls/engine/useCall';
import type { ConstellationDetail } from '@/core/constellationRecords';
import { useCx } from '@/core/stores/constellations';
import { useUnreadTotal } from '@/core/stores/useUnreadTotal';
import { backToConstellation, openConstellations } from '@/navigation';
import { Text } from '@/ui/controls';
import { flyHome } from '@/ui/flight/flight';
import { useWide } from '@/ui/layout';
import { N } from '@/ui/night/palette';
import { NebulaList } from '../home/NebulaList';
import { SideStrip } from '../home/SideStrip';
import type { LastVoice } from './NotInVoice';
import { VoiceStage } from './VoiceStage';

/** How wide the strip and the nebulas are. */
const BESIDE = 340;

/**
 * Without a screen to return to, as after loading the address directly, nothing happens and this
 * screen stays.
 */
function goBack() {
  if (router.canGoBack()) router.back();
}

/** The screen's address names the nebula that I'm in: whoever loads the page again has left it, and finds it there. */
function useLastVoice(): LastVoice | undefined {
  const navigation = useNavigation<{ setParams: (last: LastVoice) => void }>();
  const { cid, nid } = useLocalSearchParams<Partial<LastVoice>>();
  const voice = useCall(({ call, voice }) => call && voice);
  useEffect(() => {
    // Runs when voice or navigation changes. Nothing is written when the call ends, so the address
    // keeps the last nebula and can still offer it.
    if (voice) navigation.setParams({ cid: voice.constellationId, nid: voice.nebulaId });
  }, [voice, navigation]);
  // Both ids are needed to find a nebula, so an address with just one of them counts as none.
  return cid && nid ? { cid, nid } : undefined;
}

/** The call of the voice nebula that I'm in, on a screen of its own. */
export function VoiceScreen() {
  const wide = useWide();
  const voice = useCall((s) => s.voice);
  const c = useCx((s) => s.details[voice?.constellationId ?? '']);
  // Holds only in a wide window, in voice and with the details loaded. It has to stay a const,
  // because TypeScript narrows voice and c through it where Around is drawn.
  const around = wide && voice && c;
  const last = useLastVoice();
  // At one place in both forms, so that the call isn't drawn anew when the window turns.
  return (
    <View style={styles.columns}>
      {around && <Around c={c} nebulaId={voice.nebulaId} />}
      <View style={styles.stage}>
        <VoiceStage beside={around ? BESIDE : 0} onLeave={goBack} last={last} />
      </View>
    </View>
  );
}

/**
 * Every way out of here leads to another screen while the call goes on, since nothing in it hangs
 * up.
 */
function Around({ c, nebulaId }: { c: ConstellationDetail; nebulaId: string }) {
  const { top } = useSafeAreaInsets();
  const unread = useUnreadTotal();
  return (
    <View style={[styles.around, { paddingTop: top }]}>
      <SideStrip
        current={c.id}
        homeCount={unread}
        onHome={() => flyHome()}
        onAll={openConstellations}
        onPick={(cid) => backToConstellation(cid)}
        onAdd={openConstellations}
      />
      <View style={styles.nebulas}>
        <ScrollView contentContainerStyle={styles.list}>
          <Text display size={22} numberOfLines={2} accessibilityRole="header" style={styles.name}>
            {c.name}
          </Text>
          <NebulaList dense c={c} selected={nebulaId} onOpen={({ id }) => backToConstellation(c.id, id)} />
        </ScrollView>
      </View>
    </View>
  );
}

/**
 * The nebulas are 260 wide, and BESIDE counts 340 for them and the strip together, which leaves 80
 * for the strip. A changed width has to be carried into BESIDE, because the stage works out its
 * space from it.
 */
const styles = StyleSheet.create({
  columns: { flex: 1, flexDirection: 'row', backgroundColor: N.deep },
  stage: { flex: 1, minWidth: 0 },
  around: { flexDirection: 'row' },
  nebulas: { width: 260, opacity: 0.35 },
  list: { paddingTop: 16, paddingBottom: 24, gap: 10 },
  name: { paddingHorizontal: 16 },
});
