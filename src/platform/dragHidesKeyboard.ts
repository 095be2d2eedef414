import { Platform } from 'react-native';

/** For long lists, like `tapsWithKeyboard`: dragging one puts the keyboard away. */
export const dragHidesKeyboard = Platform.select({
  web: {},
  default: { keyboardDismissMode: 'on-drag' as const },
});
