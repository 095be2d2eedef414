/*
 * Frames the settings screens with a header, a way back and a column that scrolls if wanted, and
 * holds a screen back until its constellation is loaded. `SettingsOf` shows a loading mark or a
 * problem in a frame of its own, then hands over to its children, which bring their own
 * `SettingsScreen`. A scrolling frame shares its ref through `DragPage`, so that parts deep inside
 * can scroll the page.
 */
import type { ReactNode } from 'react';
import { type ScrollView, StyleSheet, View } from 'react-native';
import Animated, { useAnimatedRef } from 'react-native-reanimated';
import { useSafeAreaInsets } from 'react-native-safe-area-context';
import { useConstellation } from '@/communities/useConstellation';
import type { ConstellationDetail } from '@/core/constellationRecords';
import { loadDetail } from '@/core/stores/constellationDetails';
import { AboveKeyboard } from '@/ui/AboveKeyboard';
import { backOr } from '@/ui/backOr';
import { Text } from '@/ui/controls';
import { Loading } from '@/ui/Loading';
import { NightButton } from '@/ui/night/NightButton';
import { NightCenter } from '@/ui/night/NightCenter';
import { NightHeader } from '@/ui/night/NightHeader';
import { N } from '@/ui/night/palette';
import { DragPage } from '@/ui/reorder/edgeScroll';
import type { Unsaved } from '@/ui/unsavedForms';
import { useAskToLeave } from '@/ui/useAskToLeave';
import { useBusy } from '@/ui/useBusy';

type Frame = {
  title: string;
  /** A cross in place of the arrow. */
  close?: boolean;
  /** The screen's own action, at the end of its header. */
  right?: ReactNode;
  children: ReactNode;
  /** False when what it holds scrolls by itself. */
  scroll?: boolean;
  /**
   * Given to `useAskToLeave` together with the way back, so the header's arrow goes through that
   * hook and not straight to `backOr`.
   */
  unsaved?: Unsaved;
};

/** The frame of every screen of a constellation's settings. */
export function SettingsScreen({ children, scroll = true, unsaved, ...header }: Frame) {
  // The bottom inset is added to the column's own space: an inset of 34 gives a padding of 74
  // below the last part.
  const { bottom } = useSafeAreaInsets();
  const page = useAnimatedRef<ScrollView>();
  const back = useAskToLeave(unsaved, () => backOr('/constellations'));
  return (
    <AboveKeyboard style={styles.screen}>
      <NightHeader {...header} onBack={back} />
      {scroll ? (
        <Animated.ScrollView
          ref={page}
          keyboardShouldPersistTaps="handled"
          contentContainerStyle={[styles.column, { paddingBottom: bottom + 40 }]}
        >
          <DragPage value={page}>{children}</DragPage>
        </Animated.ScrollView>
      ) : (
        <View style={styles.fill}>{children}</View>
      )}
    </AboveKeyboard>
  );
}

/**
 * The title and the cross are used only while waiting or after a problem; the children's own frame
 * sets them afterwards.
 */
type Props = Pick<Frame, 'title' | 'close'> & {
  cid: string;
  children: (c: ConstellationDetail) => ReactNode;
};

/** Holds such a screen until its constellation is there, which is the store's and may change at any time. */
export function SettingsOf({ cid, children, ...frame }: Props) {
  const { detail, problem } = useConstellation(cid);
  // A detail that is there wins over a problem, so a failed reload doesn't take away a screen in
  // use.
  if (detail) return children(detail);
  // Doesn't scroll, so that the mark or the message gets the full height to stand in.
  return (
    <SettingsScreen {...frame} scroll={false}>
      {problem === undefined ? <Loading /> : <Problem cid={cid} text={problem} />}
    </SettingsScreen>
  );
}

function Problem({ cid, text }: { cid: string; text: string }) {
  // Keeps the retry button busy while `loadDetail` runs. Its result isn't read here: it reaches
  // the screen through `useConstellation`.
  const { busy, run } = useBusy();
  return (
    <NightCenter>
      <Text accessibilityRole="alert" tone="ink2" style={styles.problem}>
        {text}
      </Text>
      <NightButton kind="outline" label="Try again" busy={busy} onPress={() => run(() => loadDetail(cid))} />
    </NightCenter>
  );
}

const styles = StyleSheet.create({
  screen: { flex: 1, backgroundColor: N.bg },
  fill: { flex: 1 },
  column: {
    width: '100%',
    maxWidth: 640,
    alignSelf: 'center',
    paddingHorizontal: 16,
    paddingTop: 4,
    gap: 14,
  },
  problem: { textAlign: 'center' },
});
