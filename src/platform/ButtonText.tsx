import { Text } from 'react-native';
import type { ButtonTextProps } from './buttonTextProps';

/** A piece of text that is a button. */
export const ButtonText = ({ label, color, background, ...text }: ButtonTextProps) => (
  <Text
    accessibilityRole="button"
    accessibilityLabel={label}
    style={{ color, backgroundColor: background }}
    {...text}
  />
);
