import { type ReactNode, type RefObject, useEffect, useRef } from 'react';
import { type GestureResponderEvent, type StyleProp, StyleSheet, View, type ViewStyle } from 'react-native';
import { GestureDetector } from 'react-native-gesture-handler';
import Animated, { useAnimatedStyle } from 'react-native-reanimated';
import { shutOffAround } from '@/platform/reach';
import { Backdrop } from '../Backdrop';
import { useCoversHere } from '../layers';
import { SHEET_MAX_WIDTH } from '../overlays';
import { useBack } from '../useBack';
import { useSheetDrag, useSlide, useWasOpen } from './sheetMotion';

type Props = {
  open: boolean;
  /** With the press, if it was one on the dimmed screen. */
  onClose: (press?: GestureResponderEvent) => void;
  /** For a sheet that can grow: asked for by pulling it up. */
  onPullUp?: () => void;
  children: ReactNode;
  /** Its distance from the parent's bottom edge. */
  bottom?: number;
  style?: StyleProp<ViewStyle>;
  /** "" leaves the screen behind it within reach. */
  backdrop?: string;
  /** Stands in from both sides. */
  float?: boolean;
};

/**
 * A sheet within the screen that it belongs to. All of it can be dragged, so a list in it scrolls by the `ScrollView`
 * of react-native-gesture-handler, which takes the finger first.
 */
export const InlineSheet = (sheet: Props) => useWasOpen(sheet.open) && <Sheet {...sheet} />;

function Sheet({ open, backdrop = 'rgba(0,0,0,0.35)', ...sheet }: Props) {
  const { shown, closed } = useSlide(open);
  const view = useRef<View>(null);
  const isAlone = open && backdrop !== '';
  useKeyboardWithin(view, isAlone, sheet.onClose);
  useCoversHere(isAlone);
  const { pan, offset } = useSheetDrag({ ...sheet, slack: 10, far: 70, fast: 700 });
  const fading = useAnimatedStyle(() => ({ opacity: 1 - closed.get() }));
  const sliding = useAnimatedStyle(() => ({
    opacity: 1 - 0.6 * closed.get(),
    transform: [{ translateY: offset.get() + 520 * closed.get() }],
  }));
  if (!shown) return null;
  return (
    <View ref={view} pointerEvents={open ? 'box-none' : 'none'} style={styles.layer}>
      {backdrop !== '' && (
        <Animated.View style={[StyleSheet.absoluteFill, fading]}>
          <Backdrop color={backdrop} onPress={sheet.onClose} />
        </Animated.View>
      )}
      <View
        pointerEvents="box-none"
        style={[styles.place, sheet.float && { paddingHorizontal: 8 }, { bottom: sheet.bottom ?? 0 }]}
      >
        <GestureDetector gesture={pan}>
          <Animated.View
            style={[styles.sheet, sheet.float && { maxWidth: SHEET_MAX_WIDTH }, sheet.style, sliding]}
          >
            {sheet.children}
          </Animated.View>
        </GestureDetector>
      </View>
    </View>
  );
}

/** While the screen behind is dimmed, the keyboard is in the sheet, and the back button or Escape closes it. */
function useKeyboardWithin(sheet: RefObject<View | null>, open: boolean, onClose: () => void) {
  useBack(onClose, open);
  useEffect(() => (open ? shutOffAround(sheet.current) : undefined), [open, sheet]);
}

const styles = StyleSheet.create({
  layer: { ...StyleSheet.absoluteFill, zIndex: 25, overflow: 'hidden' },
  place: { position: 'absolute', left: 0, right: 0, alignItems: 'center' },
  sheet: { width: '100%' },
});
