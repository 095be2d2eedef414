/*
 * Shows one constellation at a time on a phone, with a strip of icons above and the
 * constellation's own content below, which turns by a tap on the strip or a sideways swipe. Both
 * ways end in the same function, which first notes the direction of the move and then hands the
 * new id to the parent. The parent's new cid comes back as a prop, and the content mounts afresh
 * under that id, so it slides in from the noted side.
 */
import { useState } from 'react';
import { ScrollView, StyleSheet, useWindowDimensions, View } from 'react-native';
import { Gesture, GestureDetector } from 'react-native-gesture-handler';
import Animated, { FadeIn, SlideInLeft, SlideInRight } from 'react-native-reanimated';
import { useSafeAreaInsets } from 'react-native-safe-area-context';
import type { ConstellationDetail } from '@/core/constellationRecords';
import { haptic } from '@/core/device/haptic';
import { can } from '@/core/roles';
import { useCx } from '@/core/stores/constellations';
import { openCxInvites, openCxSettings, openNebula } from '@/navigation';
import { pressNothing } from '@/platform/buttons';
import { sidewaysDrags } from '@/platform/lists';
import { useReduceMotion } from '@/ui/motion';
import { InConstellation } from '../InConstellation';
import { NightScreen } from '../NightScreen';
import { VoiceBarRoom } from '../voice/VoiceBar';
import { ConstellationBanner } from './banners';
import type { HomeProps } from './ConstellationHome';
import { IconStrip } from './IconStrip';
import { JustYou } from './JustYou';
import { NebulaList } from './NebulaList';
import { useStripList } from './strip';
import { swipeStep } from './swipes';

/** From which side the constellation came that is shown now. */
type Side = 'right' | 'left';

/**
 * The new content comes in from the right when it stands later in the strip, and from the left
 * when it stands earlier.
 */
const ENTRIES = { right: SlideInRight.duration(240), left: SlideInLeft.duration(240) };

export function PhoneLayout({ cid, onSwitch, onAdd }: HomeProps) {
  const { top } = useSafeAreaInsets();
  // The open constellation's detail goes in too, so one that isn't among the cards yet still has a
  // place to swipe from.
  const entries = useStripList(useCx((s) => s.details[cid]));
  const [side, setSide] = useState<Side>();
  // It is -1 when the open constellation is in neither the cards nor the loaded details.
  const at = entries.findIndex(({ id }) => id === cid);

  // Setting the side before the switch lets the entering content find it. From index 1, a pick at
  // index 3 gives 'right' and one at index 0 gives 'left'.
  function turnTo(next: string) {
    setSide(entries.findIndex(({ id }) => id === next) > at ? 'right' : 'left');
    onSwitch(next);
  }

  // The pan begins after 30 points sideways and gives up after 14 up or down, so scrolling the
  // list doesn't turn the page. The callbacks set state and navigate, hence they run on the JS
  // thread.
  const swipe = Gesture.Pan()
    .activeOffsetX([-30, 30])
    .failOffsetY([-14, 14])
    .runOnJS(true)
    .onStart(pressNothing)
    .onEnd((event) => {
      const step = swipeStep(event);
      // A step of 0 ends here. Without the check on at, -1 + 1 would lead to the first entry. Past
      // either end the lookup finds nothing, so swiping doesn't wrap around: at index 0, a step of
      // -1 reads entries[-1], which is undefined.
      const next = step && at >= 0 ? entries[at + step] : undefined;
      if (next) turnTo(next.id);
    });

  function open(from: string, nid: string) {
    haptic.select();
    openNebula(from, nid);
  }

  return (
    <NightScreen tab="constellations">
      <View style={{ paddingTop: top }}>
        <IconStrip current={cid} onPick={turnTo} onAdd={onAdd} />
      </View>
      <GestureDetector gesture={swipe} touchAction="pan-y">
        <View style={styles.content}>
          <InConstellation cid={cid} frame={(meanwhile) => meanwhile}>
            {(c) => <Content key={c.id} c={c} side={side} onOpen={(nid) => open(c.id, nid)} />}
          </InConstellation>
        </View>
      </GestureDetector>
    </NightScreen>
  );
}

type ContentProps = { c: ConstellationDetail; side?: Side; onOpen: (nid: string) => void };

/**
 * An entering animation plays only on mount, which is why the caller keys this by the
 * constellation's id. Before the first turn there is no side and the content fades in; with
 * reduced motion it simply appears.
 */
function Content({ c, side, onOpen }: ContentProps) {
  const { width } = useWindowDimensions();
  const still = useReduceMotion((s) => s.on);
  // Without the right to invite this stays undefined, and the banner leaves its button out.
  const invite = can(c, 'invite') ? () => openCxInvites(c.id) : undefined;
  return (
    <Animated.View
      entering={still ? undefined : side ? ENTRIES[side] : FadeIn.duration(160)}
      style={styles.content}
    >
      <ScrollView
        accessibilityHint="Swipe left or right for your other constellations"
        contentContainerStyle={[styles.scrolled, sidewaysDrags]}
      >
        <ConstellationBanner c={c} width={width} onInvite={invite} onSettings={() => openCxSettings(c.id)} />
        <NebulaList c={c} onOpen={({ id }) => onOpen(id)} />
        <JustYou c={c} />
        <VoiceBarRoom />
      </ScrollView>
    </Animated.View>
  );
}

const styles = StyleSheet.create({
  content: { flex: 1, overflow: 'hidden' },
  scrolled: { paddingTop: 4, paddingBottom: 24, gap: 16 },
});
