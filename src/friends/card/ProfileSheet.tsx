/*
 * Lays whatever it is given on a sheet at the bottom of the screen, above a dimmed backdrop. The
 * backdrop and the close button both go through useLeave, which ignores a second tap and deals
 * with unsaved forms before the screen goes. The sheet is as high as its content until it reaches
 * 92% of the space, and from there on the content scrolls.
 */
import { type ReactNode, useEffect } from 'react';
import { Keyboard, ScrollView, StyleSheet } from 'react-native';
import { LinearTransition } from 'react-native-reanimated';
import { useSafeAreaInsets } from 'react-native-safe-area-context';
import { rowsGlide } from '@/platform/lists';
import { AboveKeyboard } from '@/ui/AboveKeyboard';
import { Backdrop } from '@/ui/Backdrop';
import { IconButton } from '@/ui/controls';
import { RiseIn } from '@/ui/motion';
import { SHEET_MAX_WIDTH } from '@/ui/overlays';
import { OnSheet, useTheme } from '@/ui/theme';
import { useLeave } from './useLeave';

// A browser would squash what stands on it.
const grows = rowsGlide ? LinearTransition.duration(240) : undefined;

/** The sheet that a profile is shown on, over a dimmed screen. */
export function ProfileSheet({ children }: { children: ReactNode }) {
  const { c } = useTheme();
  const insets = useSafeAreaInsets();
  // It takes an optional function to run after closing. The presses below therefore wrap it:
  // handed over directly, it would get the press event and try to call that.
  const leave = useLeave();
  // The chat beneath stays drawn, and its field would keep the phone's keyboard.
  useEffect(Keyboard.dismiss, []);
  // Taps are "handled" in the scroll view so that a button works at the first tap while a field
  // has the keyboard, instead of that tap just putting the keyboard away.
  return (
    <AboveKeyboard style={[styles.screen, { paddingTop: insets.top }]}>
      <Backdrop onPress={() => leave()} />
      <RiseIn
        role="dialog"
        aria-modal
        accessibilityViewIsModal
        accessibilityLabel="Profile"
        layout={grows}
        style={[styles.sheet, { backgroundColor: c.sheet }]}
      >
        <IconButton
          name="close"
          label="Close"
          box={40}
          size={20}
          color="#FFFFFF"
          onPress={() => leave()}
          style={styles.close}
        />
        <ScrollView
          keyboardShouldPersistTaps="handled"
          contentContainerStyle={{ paddingBottom: insets.bottom + 24 }}
        >
          <OnSheet>{children}</OnSheet>
        </ScrollView>
      </RiseIn>
    </AboveKeyboard>
  );
}

/**
 * The close button comes before the scroll view in the tree, so it needs its zIndex to stay on top
 * of it. Its radius of 20 is half of its box of 40, which makes it a circle.
 */
const styles = StyleSheet.create({
  screen: { flex: 1, justifyContent: 'flex-end', alignItems: 'center' },
  sheet: {
    width: '100%',
    maxWidth: SHEET_MAX_WIDTH,
    maxHeight: '92%',
    borderTopLeftRadius: 28,
    borderTopRightRadius: 28,
    overflow: 'hidden',
  },
  close: {
    position: 'absolute',
    top: 8,
    right: 8,
    zIndex: 1,
    borderRadius: 20,
    backgroundColor: 'rgba(28,18,16,0.5)',
  },
});
