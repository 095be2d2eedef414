/*
 * Shows the full chat list as a card with an arrow at its left, fading and sliding as the dock
 * store opens and closes it. It stays drawn until the closing movement is over, and only then
 * leaves the tree.
 */
import { StyleSheet, View } from 'react-native';
import Animated, { useAnimatedStyle } from 'react-native-reanimated';
import { useSafeAreaInsets } from 'react-native-safe-area-context';
import { useWindowSize } from '@/platform/windowSize';
import { Backdrop } from '@/ui/Backdrop';
import { Layer } from '@/ui/layers';
import { useSlide } from '@/ui/night/sheetMotion';
import { useTheme } from '@/ui/theme';
import { AllChats } from './AllChats';
import { closeDock, useDock } from './dock';

const QUICK = [160, 120] as const;

/** On a wide window: all chats beside the way home, from which they are opened. */
export function DmPopover() {
  const { c } = useTheme();
  const { top } = useSafeAreaInsets();
  const { height } = useWindowSize();
  const open = useDock((s) => s.dm === 'popover');
  const { shown, closed } = useSlide(open, QUICK);
  // `closed` runs from 0, fully open, to 1, gone: at 0.5 the card is half transparent and 8 above
  // its place.
  const coming = useAnimatedStyle(() => ({
    opacity: 1 - closed.get(),
    transform: [{ translateY: -16 * closed.get() }],
  }));
  // Goes by `shown` and not by `open`, or the card would vanish without its closing movement. It
  // has to stay below the hooks, which must run on every render.
  if (!shown) return null;
  // While closing, the layer is no longer modal and no longer takes the back action. The card is
  // 600 high at most and otherwise ends 42 above the window's bottom: without a top inset, a
  // window 600 high gives 540.
  return (
    <Layer level="dialogs" modal={open} label="All chats" onBack={open ? closeDock : undefined}>
      <Backdrop color="transparent" onPress={closeDock} />
      <Animated.View
        role="dialog"
        aria-modal
        accessibilityLabel="All chats"
        style={[styles.card, { top: top + 18, height: Math.min(600, height - top - 60) }, coming]}
      >
        <View style={[styles.arrow, { backgroundColor: c.bg, borderColor: c.line }]} />
        <View style={[styles.content, { backgroundColor: c.bg, borderColor: c.line }]}>
          <AllChats popover />
        </View>
      </Animated.View>
    </Layer>
  );
}

/**
 * The arrow is a square turned by 45 degrees whose two drawn borders meet in the point at the
 * left. It sits beside `content`, not in it, because `overflow: 'hidden'` would cut it off, and
 * its `zIndex` lets it cover the card's border where they meet.
 */
const styles = StyleSheet.create({
  card: { position: 'absolute', left: 92, width: 340 },
  content: {
    flex: 1,
    overflow: 'hidden',
    paddingTop: 10,
    borderWidth: 1,
    borderRadius: 20,
    boxShadow: '0 18px 48px rgba(0,0,0,0.5)',
  },
  arrow: {
    position: 'absolute',
    zIndex: 1,
    top: 34,
    left: -7,
    width: 15,
    height: 15,
    borderLeftWidth: 1,
    borderBottomWidth: 1,
    transform: [{ rotate: '45deg' }],
  },
});
