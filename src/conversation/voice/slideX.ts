import { makeMutable } from 'react-native-reanimated';

/** How far the finger that records has slid to the left: the button and the bar's hint move with it. */
export const slideX = makeMutable(0);
