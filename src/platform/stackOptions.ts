import type { StyleProp, ViewStyle } from 'react-native';

/** How a screen opens. No other option of the router's own stacks has an effect on a phone. */
export type StackOptions = {
  /** Each screen draws its own header. */
  headerShown: false;
  animation?: 'none' | 'fade' | 'slide_from_right' | 'slide_from_bottom';
  /** With the screen beneath in sight. */
  presentation?: 'transparentModal';
  contentStyle?: StyleProp<ViewStyle>;
};
