/*
 * Draws the buttons for my side of a call and puts them into one of two frames, a panel at the
 * foot or a floating pill in landscape. What a button shows comes from the call store and the
 * hooks, and a press goes to the engine, so the look follows the stored state and not the press
 * itself. The caller's children stand just before the hang-up button.
 */
import type { ReactNode } from 'react';
import { Pressable, StyleSheet, View } from 'react-native';
import { Icon } from '@/ui/Icon';
import { call as palette } from '@/ui/theme';
import { hangUp } from '../engine/leave';
import { flipCamera, setCamera } from '../engine/media';
import { useCall } from '../engine/useCall';
import { useMicButton } from '../useMicButton';
import { AudioRouteButton } from './AudioRouteButton';
import { Control, CtrlButton } from './CtrlButton';
import { useCallChat } from './callFacts';
import { useCallSpace } from './useCallSpace';

/** What I do in a call: along the foot of the window, or floating there when it's wide. */
export function Controls({ children }: { children?: ReactNode }) {
  const cameraOn = useCall((s) => s.cameraOn);
  const mic = useMicButton();
  const { landscape, insets } = useCallSpace();
  // Without a chat this is false, and the button reads "Hang up". Only the label depends on it:
  // the press calls hangUp either way.
  const isGroup = useCallChat()?.kind === 'group';
  const buttons = (
    <>
      <CtrlButton
        icon={cameraOn ? 'video' : 'videoOff'}
        label={cameraOn ? 'Turn camera off' : 'Turn camera on'}
        on={cameraOn}
        onPress={() => setCamera(!cameraOn)}
      />
      <CtrlButton icon={mic.name} label={mic.label} on={mic.name === 'micOff'} onPress={mic.onPress} />
      {cameraOn && <CtrlButton icon="flip" label="Switch camera" onPress={flipCamera} />}
      <AudioRouteButton />
      {children}
      <Control style={styles.wide}>
        <Pressable
          accessibilityRole="button"
          accessibilityLabel={isGroup ? 'Leave call' : 'Hang up'}
          onPress={hangUp}
          style={({ pressed }) => [styles.hangUp, pressed && styles.pressed]}
        >
          <Icon name="hangup" size={28} color="#FFFFFF" />
        </Pressable>
      </Control>
    </>
  );
  // The pill's frame spans the window's width, so box-none lets presses beside the pill reach what
  // lies below.
  if (landscape) {
    return (
      <View pointerEvents="box-none" style={[styles.place, { bottom: insets.bottom + 10 }]}>
        <View style={styles.pill}>{buttons}</View>
      </View>
    );
  }
  // The panel stays at the window's edge and takes the inset as padding, so its colour runs to the
  // very bottom: an inset of 34 gives a padding of 52.
  return (
    <View style={[styles.place, styles.panel, { paddingBottom: insets.bottom + 18 }]}>
      <View style={styles.handle} />
      <View style={styles.row}>{buttons}</View>
    </View>
  );
}

/**
 * The 73 behind palette.hangup is the alpha of an eight-digit hex colour, about 45%, so that
 * colour must be written with six digits.
 */
const styles = StyleSheet.create({
  place: { position: 'absolute', left: 0, right: 0, bottom: 0, alignItems: 'center' },
  panel: {
    paddingTop: 8,
    paddingHorizontal: 10,
    borderTopLeftRadius: 28,
    borderTopRightRadius: 28,
    backgroundColor: palette.panel,
  },
  handle: { width: 36, height: 4, borderRadius: 2, backgroundColor: palette.button, marginBottom: 14 },
  row: { width: '100%', maxWidth: 520, flexDirection: 'row', justifyContent: 'space-evenly', gap: 4 },
  pill: {
    flexDirection: 'row',
    gap: 14,
    borderRadius: 34,
    padding: 8,
    backgroundColor: 'rgba(28,20,17,0.92)',
    boxShadow: '0 8px 28px rgba(0,0,0,0.45)',
  },
  wide: { width: 84 },
  hangUp: {
    flex: 1,
    borderRadius: 28,
    alignItems: 'center',
    justifyContent: 'center',
    backgroundColor: palette.hangup,
    boxShadow: `0 4px 18px ${palette.hangup}73`,
  },
  pressed: { opacity: 0.8 },
});
