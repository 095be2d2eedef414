import { Platform, type TextStyle } from 'react-native';

/** For inputs whose box shows the focus itself: the browser's own outline would double it. */
export const webNoOutline: TextStyle = Platform.OS === 'web' ? ({ outlineStyle: 'none' } as object) : {};
