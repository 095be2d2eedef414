import { createContext, type ReactNode, type RefObject, use, useLayoutEffect, useRef, useState } from 'react';
import { type StyleProp, StyleSheet, View, type ViewStyle } from 'react-native';
import { Gesture, GestureDetector } from 'react-native-gesture-handler';
import Animated, {
  Extrapolation,
  interpolate,
  type SharedValue,
  setNativeProps,
  useAnimatedReaction,
  useAnimatedRef,
  useAnimatedStyle,
  useDerivedValue,
  useSharedValue,
  withSpring,
} from 'react-native-reanimated';
import { scheduleOnRN } from 'react-native-worklets';
import { Text } from '@/ui/controls';

/** How far the row moves aside for its time. */
const REVEAL = 64;
const FOLLOW = 0.6;

type Swipe = {
  /** The row under the finger, and how far it is moved. */
  rowId: SharedValue<string>;
  shift: SharedValue<number>;
  /** Called with every touch, before anybody knows what becomes of it. */
  touch: (rowId: string, onSwipe: () => void) => void;
};

const SwipeContext = createContext<Swipe | null>(null);

/** Hears of drags for all messages in it: a gesture for each would take a good part of the time to open a chat. */
export function SwipeArea({ children }: { children: ReactNode }) {
  const rowId = useSharedValue('');
  const shift = useSharedValue(0);
  const from = useSharedValue(0);
  const [swipe] = useState(() => {
    let onSwipe = () => {};
    const touch: Swipe['touch'] = (id, tell) => {
      rowId.set(id);
      onSwipe = tell;
    };
    return { rowId, shift, touch, begin: () => onSwipe() };
  });
  // Lists and other gestures keep every drag that isn't plainly one to the left.
  const [pan] = useState(() =>
    Gesture.Pan()
      .activeOffsetX(-14)
      .failOffsetX(14)
      .failOffsetY([-12, 12])
      .onBegin((event) => {
        from.set(event.absoluteX);
      })
      .onStart(() => {
        scheduleOnRN(swipe.begin);
      })
      .onUpdate((event) => {
        const travel = event.absoluteX - from.get();
        shift.set(Math.min(0, Math.max(-REVEAL, travel * FOLLOW)));
      })
      .onFinalize(() => {
        if (shift.get() !== 0) shift.set(withSpring(0, { damping: 18, stiffness: 220, mass: 1 }));
      }),
  );
  return (
    <SwipeContext value={swipe}>
      <GestureDetector gesture={pan} touchAction="pan-y">
        <View style={styles.area} {...onTouch(() => swipe.touch('', () => {}))}>
          {children}
        </View>
      </GestureDetector>
    </SwipeContext>
  );
}

/** Hears of a touch on its way to what is touched, and leaves it alone. */
const onTouch = (hear: () => void) => ({
  onStartShouldSetResponderCapture: () => {
    hear();
    return false;
  },
});

type Props = {
  id: string;
  time: string;
  /** Of the whole row, and of what is moved aside in it. */
  style: StyleProp<ViewStyle>;
  contentStyle: StyleProp<ViewStyle>;
  /** Stays where it is. */
  behind: ReactNode;
  children: ReactNode;
};

/** A message's row. Bubbles show no time: dragged to the left, a row shows its own; let go, it springs back. */
export function SwipeTime({ id, time, style, contentStyle, behind, children }: Props) {
  const swipe = use(SwipeContext);
  // Few rows are ever dragged, and a chat opens and scrolls quicker when the others have nothing that moves.
  const [isDragged, setIsDragged] = useState(false);
  const content = useRef<View>(null);
  return (
    <View style={style} {...(swipe && onTouch(() => swipe.touch(id, () => setIsDragged(true))))}>
      {behind}
      {/* Not flattened: a phone couldn't move it. */}
      <View ref={content} collapsable={false} style={contentStyle}>
        {children}
      </View>
      {isDragged && swipe && <Time id={id} time={time} {...swipe} content={content} />}
    </View>
  );
}

type TimeProps = Pick<Props, 'id' | 'time'> &
  Pick<Swipe, 'rowId' | 'shift'> & {
    /** What is moved aside. */
    content: RefObject<View | null>;
  };

function Time({ id, time, rowId, shift, content }: TimeProps) {
  const own = useDerivedValue(() => (rowId.get() === id ? shift.get() : 0));
  const row = useAnimatedRef<View>();
  useLayoutEffect(() => {
    if (content.current) row(content.current);
  }, [content, row]);
  useAnimatedReaction(
    () => own.get(),
    (translateX) => setNativeProps(row, { transform: [{ translateX }] }),
  );
  const shown = useAnimatedStyle(() => ({
    opacity: interpolate(own.get(), [-REVEAL, -24, 0], [1, 0.3, 0], Extrapolation.CLAMP),
    transform: [{ translateX: interpolate(own.get(), [-REVEAL, 0], [0, 16], Extrapolation.CLAMP) }],
  }));
  return (
    <Animated.View aria-hidden pointerEvents="none" style={[styles.time, shown]}>
      <Text tone="muted" size={12}>
        {time}
      </Text>
    </Animated.View>
  );
}

const styles = StyleSheet.create({
  area: { flex: 1 },
  time: { position: 'absolute', right: 10, top: 0, bottom: 0, justifyContent: 'center' },
});
