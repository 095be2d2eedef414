import { Platform } from 'react-native';

/**
 * For long lists: a tap reaches its row while the keyboard is open. The lists of the browser build would write this
 * property into the page.
 */
export const tapsWithKeyboard = Platform.select({
  web: {},
  default: { keyboardShouldPersistTaps: 'handled' as const },
});
