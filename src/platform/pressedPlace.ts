import type { ViewProps } from 'react-native';
import type { Place } from './place';

let last: Place | null = null;

/** What the user pressed last, so that a menu can open beside it. */
export const pressedPlace = () => last;

/** For the view around everything that counts as pressed. */
export const notesPresses: ViewProps = {
  onTouchStart: ({ nativeEvent: { pageX, pageY } }) => {
    last = { x: pageX, y: pageY, w: 0, h: 0 };
  },
};
