import type { TextProps } from 'react-native';

/** A real link: the browser shows its address, and opens or copies it as the user likes. */
export const linkText = (url: string, _onLongPress?: () => void) => ({
  href: url,
  hrefAttrs: { target: '_blank', rel: 'noopener noreferrer' },
});

/** Text takes no keys by itself, and what lies around it must not take them either. */
export const buttonText = (onPress: () => void, _onLongPress?: () => void) =>
  ({
    role: 'button',
    tabIndex: 0,
    onPress,
    onKeyDown: (event: KeyboardEvent) => {
      if (event.key !== 'Enter' && event.key !== ' ') return;
      event.preventDefault();
      event.stopPropagation();
      onPress();
    },
  }) as TextProps;
