import { Linking, type TextProps } from 'react-native';

/** Makes a piece of text, or whatever else takes presses, a link that opens outside the app. */
export const linkText = (url: string, onLongPress?: () => void) => ({
  accessibilityRole: 'link' as const,
  onPress: () => {
    Linking.openURL(url).catch(() => {});
  },
  onLongPress,
});

/** Makes a piece of text a button. */
export const buttonText = (onPress: () => void, onLongPress?: () => void): TextProps => ({
  accessibilityRole: 'button',
  onPress,
  onLongPress,
});
