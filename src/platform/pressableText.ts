import { Linking } from 'react-native';

/** Makes a piece of text, or whatever else takes presses, a link that opens outside the app. */
export const linkText = (url: string, onLongPress?: () => void) => ({
  accessibilityRole: 'link' as const,
  onPress: () => {
    Linking.openURL(url).catch(() => {});
  },
  onLongPress,
});
