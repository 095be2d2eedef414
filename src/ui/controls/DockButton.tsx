import { useRef } from 'react';
import { Pressable, type PressableProps } from 'react-native';
import { Directions, Gesture, GestureDetector } from 'react-native-gesture-handler';
import { onRightClick } from '@/platform/otherPresses';

type Props = Omit<PressableProps, 'onPress' | 'onLongPress'> & {
  onPress: () => void;
  onDock: () => void;
  /** What a screen reader offers as another thing to do with the button. */
  dockLabel: string;
};

/** A way to the other side of the app. Held, flicked upwards or right-clicked, it opens a dock of it instead. */
export function DockButton({ onPress, onDock, dockLabel, ...pressable }: Props) {
  // A mouse that is let go after a flick presses what is beneath it, too.
  const isFlick = useRef(false);
  const flick = Gesture.Fling()
    .direction(Directions.UP)
    .runOnJS(true)
    .onBegin(() => {
      isFlick.current = false;
    })
    .onStart(() => {
      isFlick.current = true;
    })
    .onEnd(onDock);
  return (
    <GestureDetector gesture={flick}>
      <Pressable
        accessibilityRole="button"
        accessibilityActions={[{ name: 'longpress', label: dockLabel }]}
        onAccessibilityAction={onDock}
        delayLongPress={380}
        onLongPress={onDock}
        {...onRightClick(onDock)}
        onPress={() => {
          if (!isFlick.current) onPress();
          isFlick.current = false;
        }}
        {...pressable}
      />
    </GestureDetector>
  );
}
