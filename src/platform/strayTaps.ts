import type { GestureResponderEvent, ViewProps } from 'react-native';
import { isStray } from './secondTap';

/** React keeps what was touched in this form, but has no public name for it. */
type Part = {
  return: Part | null;
  memoizedProps: { onClick?: unknown } | null;
  stateNode: { canonical?: object } | null;
};

/** The button that was touched, whatever lies in it and takes turns there, as its icon. */
function buttonUnder(event: GestureResponderEvent) {
  let part = (event as unknown as { _targetInst?: Part | null })._targetInst;
  while (part && !(part.memoizedProps?.onClick && part.stateNode?.canonical)) part = part.return;
  return part?.stateNode?.canonical;
}

/** For the view around everything: it takes the taps that are meant for nothing in it. */
export const takesStrayTaps: ViewProps = {
  onStartShouldSetResponderCapture(event) {
    const { pageX: x, pageY: y, timestamp: at, touches } = event.nativeEvent;
    return touches.length === 1 && isStray({ thing: buttonUnder(event), x, y, at });
  },
};

/** Only a browser clicks what has come up under a resting finger. */
export const ignoreStrayTaps = () => () => {};
