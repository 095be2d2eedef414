import { type ReactNode, useEffect } from 'react';
import { StyleSheet, View } from 'react-native';
import { GestureDetector } from 'react-native-gesture-handler';
import Animated, { type SharedValue, useAnimatedStyle } from 'react-native-reanimated';
import { useSafeAreaInsets } from 'react-native-safe-area-context';
import { useWindowSize } from '@/platform/windowSize';
import { AboveKeyboard } from '../AboveKeyboard';
import { Backdrop } from '../Backdrop';
import { useSheetTop } from '../BottomSheet';
import { useBeside } from '../beside';
import { Layer } from '../layers';
import type { Level } from '../layers/layers';
import { SHEET_MAX_WIDTH } from '../overlays';
import { useSheetFoot } from '../sheetFoot';
import { OnSheet, ThemeOverride } from '../theme';
import { type Unsaved, useAskToClose } from '../unsavedForms';
import { N } from './palette';
import { useSheetDrag, useSlide, useWasOpen } from './sheetMotion';

type Props = {
  /** "dialogs" unless given. */
  level?: Level;
  visible?: boolean;
  /** Of a form, which then also `keeps`: whether it holds something that would be lost. */
  unsaved?: Unsaved;
  /** Whether somebody writes or chooses something there: see `Layer`. */
  keeps?: boolean;
  /** Asked for by the backdrop, a drag, the back button or Escape. */
  onClose: () => void;
  children?: ReactNode;
  /** The sheet stays this far from the window's top. */
  top?: number;
  /**
   * In a low window, no farther than this part of its height. Worked out by the owner, it would follow the window a moment
   * later than the sheet does, and a list in it would lose its end.
   */
  topShare?: number;
  /** Only as tall as its content. */
  fit?: boolean;
  bg?: string;
  edge?: string;
  mode?: 'night' | 'dark';
  backdrop?: string;
  /** Stays in place beneath the content. */
  footer?: ReactNode;
  padded?: boolean;
  accessibilityLabel: string;
};

type OpenedProps = Props & { visible: boolean };

/** A sheet over everything, from the bottom edge; on a wide window, beside what was pressed. */
export const NightModal = ({ visible = true, ...sheet }: Props) =>
  useWasOpen(visible) && <Opened visible={visible} {...sheet} />;

function Opened({ level = 'dialogs', unsaved, keeps, ...props }: OpenedProps) {
  const { visible } = props;
  const { shown, closed } = useSlide(visible);
  const onClose = useAskToClose(visible && unsaved, props.onClose);
  const sheet = { ...props, onClose };
  const fading = useAnimatedStyle(() => ({ opacity: 1 - closed.get() }));
  if (!shown) return null;
  return (
    <Layer
      level={level}
      modal={visible}
      keeps={keeps ?? unsaved !== undefined}
      label={sheet.accessibilityLabel}
      onBack={visible ? sheet.onClose : undefined}
    >
      <Animated.View style={[StyleSheet.absoluteFill, fading]}>
        <Backdrop color={sheet.backdrop ?? 'rgba(5,3,2,0.55)'} onPress={sheet.onClose} />
      </Animated.View>
      <ThemeOverride mode={sheet.mode ?? 'night'}>
        <AboveKeyboard pointerEvents="box-none" style={styles.bottom}>
          <Sheet {...sheet} closed={closed} />
        </AboveKeyboard>
      </ThemeOverride>
    </Layer>
  );
}

function Sheet({
  onClose,
  children,
  top = 120,
  topShare = 1,
  fit,
  bg = N.card,
  edge = N.edge,
  footer,
  padded = true,
  accessibilityLabel,
  visible,
  closed,
}: Omit<Props, 'level' | 'keeps' | 'unsaved'> & { closed: SharedValue<number> }) {
  const { height } = useWindowSize();
  const { top: above } = useSafeAreaInsets();
  const bottom = useSheetFoot();
  const { pan, offset } = useSheetDrag({ onClose, slack: 8, far: 90, fast: 800 });
  const dragged = useAnimatedStyle(() => ({ transform: [{ translateY: offset.get() }] }));
  const tallest = height - Math.max(Math.min(top, Math.round(topShare * height)), above + 12);
  const beside = useBeside();
  const isAtBottom = !beside;
  // While it leaves, nothing has to stand above it any more.
  useEffect(() => (visible ? () => useSheetTop.setState({ top: null }) : undefined), [visible]);
  const coming = useAnimatedStyle(() =>
    isAtBottom
      ? { opacity: 1, transform: [{ translateY: `${100 * closed.get()}%` }] }
      : { opacity: 1 - closed.get(), transform: [{ translateY: '0%' }] },
  );
  return (
    <Animated.View
      pointerEvents="box-none"
      onLayout={({ nativeEvent }) => {
        if (visible) useSheetTop.setState({ top: isAtBottom ? nativeEvent.layout.y : null });
      }}
      style={[isAtBottom ? [styles.slide, { marginTop: above }] : styles.fill, coming]}
    >
      <Animated.View
        role="dialog"
        aria-modal
        accessibilityLabel={accessibilityLabel}
        style={[
          styles.sheet,
          { backgroundColor: bg, borderTopColor: edge, maxHeight: tallest },
          !fit && { height: tallest },
          beside && [styles.beside, { borderColor: edge }, beside.style],
          dragged,
        ]}
        // Given from the start: a browser never measures what gets it later, as the window turns wide.
        onLayout={(event) => beside?.onLayout(event)}
      >
        <GestureDetector gesture={pan}>
          <View style={styles.strip}>{isAtBottom && <Handle />}</View>
        </GestureDetector>
        <View style={[styles.content, !fit && { flexGrow: 1 }, padded && { paddingHorizontal: 18 }]}>
          <OnSheet>{children}</OnSheet>
        </View>
        {footer !== undefined ? (
          <View style={[styles.footer, { paddingBottom: bottom + 12 }]}>{footer}</View>
        ) : (
          <View style={{ height: bottom + 8 }} />
        )}
      </Animated.View>
    </Animated.View>
  );
}

export function Handle({ color = N.edge2, width = 40 }: { color?: string; width?: number }) {
  return <View style={[styles.handle, { width, backgroundColor: color }]} />;
}

const styles = StyleSheet.create({
  bottom: { flex: 1, justifyContent: 'flex-end' },
  slide: { flexShrink: 1, alignItems: 'center' },
  fill: { flex: 1 },
  sheet: {
    width: '100%',
    maxWidth: SHEET_MAX_WIDTH,
    flexShrink: 1,
    borderTopLeftRadius: 28,
    borderTopRightRadius: 28,
    borderTopWidth: 1,
    boxShadow: '0 -10px 40px rgba(0,0,0,0.5)',
  },
  beside: { borderRadius: 20, borderWidth: 1, overflow: 'hidden' },
  strip: { paddingVertical: 8 },
  content: { flexShrink: 1, minHeight: 0 },
  footer: { paddingHorizontal: 18, paddingTop: 12, borderTopWidth: 1, borderTopColor: N.line },
  handle: { height: 5, borderRadius: 3, alignSelf: 'center' },
});
