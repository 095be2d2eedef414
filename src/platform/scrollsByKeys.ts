import { Platform } from 'react-native';

/** For long lists whose rows take no focus: the list itself does, so that the arrow keys scroll it. */
export const scrollsByKeys: object = Platform.select({ web: { tabIndex: 0 }, default: {} });
