import { Pressable, type PressableProps } from 'react-native';
import { Gesture, GestureDetector } from 'react-native-gesture-handler';
import { onRightClick, pressNothing } from '@/platform/buttons';

type Props = Omit<PressableProps, 'onLongPress'> & {
  onDock: () => void;
  /** What a screen reader offers as another thing to do with the button. */
  dockLabel: string;
};

/** How far up, however slowly. */
const PULLED = 16;

/** A way to the other side of the app. Held, pulled upwards or right-clicked, it opens a dock of it instead. */
export function DockButton({ onDock, dockLabel, ...pressable }: Props) {
  const pull = Gesture.Pan()
    .activeOffsetY(-PULLED)
    .runOnJS(true)
    .onStart(() => {
      pressNothing();
      onDock();
    });
  return (
    <GestureDetector gesture={pull}>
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
