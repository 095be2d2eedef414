/*
 * Shows the shared screen in a panel of the given height and, when enlarged, the same track once
 * more in a modal layer. StageScreen holds the only state, whether it is enlarged; track and owner
 * are read from useSharedScreen, so another person's screen reaches both videos. FullScreen asks
 * to be closed through `onClose` and handles rotation for as long as it is mounted.
 */
import { useEffect, useState } from 'react';
import { StyleSheet, View } from 'react-native';
import Animated, { FadeIn } from 'react-native-reanimated';
import { useSafeAreaInsets } from 'react-native-safe-area-context';
import { OwnButtons } from '@/calls/OwnButtons';
import { usePerson } from '@/calls/screen/callFacts';
import { firstNameOf } from '@/core/format';
import { CallVideo } from '@/platform/CallVideo';
import type { CallVideoTrack } from '@/platform/callVideoProps';
import { IconButton, Text } from '@/ui/controls';
import { Layer } from '@/ui/layers';
import { Live } from '@/ui/night/Live';
import { allowRotation, lockPortrait } from '@/ui/orientation';
import { useSharedScreen } from './voiceHere';

/** The screen that somebody shows, if there is one. Whoever has made it big sees the next one big, too. */
export function StageScreen({ height }: { height: number }) {
  const shared = useSharedScreen();
  // The end of a shared screen removes what is drawn below, but not this component, so the choice
  // outlives it and holds for the next one.
  const [isFull, setIsFull] = useState(false);
  if (!shared) return null;
  return (
    <View style={[styles.panel, { height }]}>
      <CallVideo contain track={shared.track} style={StyleSheet.absoluteFill} />
      <Whose userId={shared.userId} />
      <IconButton
        name="fullscreen"
        label="Full screen"
        box={44}
        color="#FFFFFF"
        onPress={() => setIsFull(true)}
        style={styles.enlarge}
      />
      {isFull && <FullScreen track={shared.track} onClose={() => setIsFull(false)} />}
    </View>
  );
}

/**
 * It's a component of its own because usePerson needs an id, and a hook can't be called after the
 * early return above.
 */
function Whose({ userId }: { userId: string }) {
  const person = usePerson(userId);
  return (
    <View style={styles.whose}>
      <Live small />
      <Text size={12} weight="bold" numberOfLines={1} style={styles.text}>
        {firstNameOf(person)}'s screen
      </Text>
    </View>
  );
}

type FullProps = { track: CallVideoTrack; onClose: () => void };

function FullScreen({ track, onClose }: FullProps) {
  const { bottom, right } = useSafeAreaInsets();
  // The lock is returned, not called: React runs it when this unmounts, so portrait comes back
  // after the close button, after going back and when the shared screen ends.
  useEffect(() => {
    allowRotation();
    return lockPortrait;
  }, []);
  // The panel's video stays mounted beneath, and only this one is given a `zOrder`. The right
  // inset counts once the phone is turned and a cutout may lie at the side.
  return (
    <Layer level="dialogs" modal label="Shared screen" onBack={onClose}>
      <Animated.View entering={FadeIn.duration(200)} style={styles.full}>
        <CallVideo contain track={track} zOrder={1} style={StyleSheet.absoluteFill} />
        <View style={[styles.bar, { bottom: bottom + 12, right: right + 12 }]}>
          <OwnButtons />
          <IconButton name="close" label="Exit full screen" box={44} color="#FFFFFF" onPress={onClose} />
        </View>
      </Animated.View>
    </Layer>
  );
}

/**
 * Hiding the overflow cuts the video to the panel's round corners, and the `zIndex` of 2 keeps the
 * buttons above the picture. A radius of 22 makes a circle of the box of 44.
 */
const styles = StyleSheet.create({
  panel: { borderRadius: 16, overflow: 'hidden', backgroundColor: '#000000' },
  whose: {
    position: 'absolute',
    left: 10,
    bottom: 10,
    maxWidth: '70%',
    flexDirection: 'row',
    gap: 6,
    paddingHorizontal: 8,
    paddingVertical: 4,
    borderRadius: 10,
    backgroundColor: 'rgba(0,0,0,0.55)',
  },
  text: { flexShrink: 1, color: '#FFFFFF' },
  enlarge: {
    position: 'absolute',
    zIndex: 2,
    right: 8,
    bottom: 8,
    borderRadius: 22,
    backgroundColor: 'rgba(0,0,0,0.55)',
  },
  full: { ...StyleSheet.absoluteFill, backgroundColor: '#000000' },
  // At the bottom: a friend's message comes in at the top.
  bar: {
    position: 'absolute',
    zIndex: 2,
    flexDirection: 'row',
    alignItems: 'center',
    gap: 10,
    paddingLeft: 10,
    paddingRight: 4,
    paddingVertical: 4,
    borderRadius: 26,
    backgroundColor: 'rgba(0,0,0,0.55)',
  },
});
