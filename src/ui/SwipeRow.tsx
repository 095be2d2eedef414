import { createContext, type ReactNode, type RefObject, use, useRef, useState } from 'react';
import { type StyleProp, StyleSheet, View, type ViewStyle } from 'react-native';
import { Gesture, GestureDetector } from 'react-native-gesture-handler';
import { type SharedValue, useDerivedValue, useSharedValue, withSpring } from 'react-native-reanimated';
import { scheduleOnRN } from 'react-native-worklets';
import { useMoved } from './useMoved';

type Touched = {
  id: string;
  onSwipe: () => void;
  /** When it's let go far enough out, where it then stays. */
  onFar?: () => void;
};

type Swipe = {
  /** The row under the finger, and how far it is moved. */
  rowId: SharedValue<string>;
  shift: SharedValue<number>;
  /** Called with every touch, before anybody knows what becomes of it. */
  touch: (row: Touched) => void;
};

const SwipeContext = createContext<Swipe | null>(null);

const NOTHING: Touched = { id: '', onSwipe() {} };
const SPRING = { damping: 18, stiffness: 220, mass: 1 };
/** How much of a second a row would go on for when it's let go. */
const TOSS = 0.05;

type AreaProps = {
  /** How far rows move aside, by how much of the finger's way, and from where on they don't come back. */
  reveal: number;
  follow: number;
  far?: number;
  enabled?: boolean;
  children: ReactNode;
};

/** Hears of drags for all rows in it: a gesture for each would take a good part of the time to draw them. */
export function SwipeArea({ reveal, follow, far = Infinity, enabled = true, children }: AreaProps) {
  const rowId = useSharedValue('');
  const shift = useSharedValue(0);
  const from = useSharedValue(0);
  const [swipe] = useState(() => {
    let touched = NOTHING;
    const touch = (row: Touched) => {
      shift.set(0);
      rowId.set(row.id);
      touched = row;
    };
    return { rowId, shift, touch, begin: () => touched.onSwipe(), end: () => touched.onFar?.() };
  });
  // Lists and other gestures keep every drag that isn't plainly one to the left.
  const [pan] = useState(() =>
    Gesture.Pan()
      .enabled(enabled)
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
        shift.set(Math.min(0, Math.max(-reveal, travel * follow)));
      })
      .onFinalize((event, isDone) => {
        const isFar = isDone && shift.get() + TOSS * event.velocityX * follow < -far;
        if (isFar) scheduleOnRN(swipe.end);
        if (shift.get() !== 0) shift.set(withSpring(isFar ? -reveal : 0, SPRING));
      }),
  );
  return (
    <SwipeContext value={swipe}>
      <GestureDetector gesture={pan} touchAction="pan-y">
        <View style={styles.area} {...onTouch(() => swipe.touch(NOTHING))}>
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
  /** Of the whole row, and of what is moved aside in it. */
  style?: StyleProp<ViewStyle>;
  contentStyle?: StyleProp<ViewStyle>;
  /** Stays where it is. */
  behind?: ReactNode;
  /** What comes out from beneath. Few rows are ever dragged, so it's made for the first time only. */
  uncovered: (shift: SharedValue<number>) => ReactNode;
  onFar?: () => void;
  children: ReactNode;
};

/** A row that is dragged to the left, and springs back when it's let go. */
export function SwipeRow({ id, style, contentStyle, behind, uncovered, onFar, children }: Props) {
  const swipe = use(SwipeContext);
  const [isDragged, setIsDragged] = useState(false);
  const content = useRef<View>(null);
  const touch = () => swipe?.touch({ id, onSwipe: () => setIsDragged(true), onFar });
  return (
    <View style={style} {...(swipe && onTouch(touch))}>
      {behind}
      {isDragged && swipe && (
        <Dragged id={id} {...swipe} content={content}>
          {uncovered}
        </Dragged>
      )}
      {/* Not flattened: a phone couldn't move it. */}
      <View ref={content} collapsable={false} style={contentStyle}>
        {children}
      </View>
    </View>
  );
}

type DraggedProps = Pick<Swipe, 'rowId' | 'shift'> & {
  id: string;
  content: RefObject<View | null>;
  children: Props['uncovered'];
};

function Dragged({ id, rowId, shift, content, children }: DraggedProps) {
  const own = useDerivedValue(() => (rowId.get() === id ? shift.get() : 0));
  useMoved(content, () => {
    'worklet';
    return { transform: [{ translateX: own.get() }] };
  });
  return children(own);
}

const styles = StyleSheet.create({ area: { flex: 1 } });
