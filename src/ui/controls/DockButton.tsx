import { Pressable, type PressableProps } from 'react-native';
import { Directions, Gesture, GestureDetector } from 'react-native-gesture-handler';
import { pressNothing } from '@/platform/afterDrag';
import { onRightClick } from '@/platform/otherPresses';

type Props = Omit<PressableProps, 'onLongPress'> & {
  onDock: () => void;
  /** What a screen reader offers as another thing to do with the button. */
  dockLabel: string;
};

/** A way to the other side of the app. Held, flicked upwards or right-clicked, it opens a dock of it instead. */
export function DockButton({ onDock, dockLabel, ...pressable }: Props) {
  const flick = Gesture.Fling().direction(Directions.UP).runOnJS(true).onStart(pressNothing).onEnd(onDock);
  return (
    <GestureDetector gesture={flick}>
      <Pressable
        accessibilityRole="button"
        accessibilityActions={[{ name: 'longpress', label: dockLabel }]}
        onAccessibilityAction={onDock}
        delayLongPress={380}
        onLongPress={onDock}
        {...onRightClick(onDock)}
        {...pressable}
      />
    </GestureDetector>
  );
}
