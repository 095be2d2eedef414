import { Text } from 'react-native';
import type { ButtonTextProps } from './buttonTextProps';

/** A piece of text that is a button. Within a text, the phone's screen reader reaches links only. */
export const ButtonText = ({ label, color, background, ...text }: ButtonTextProps) => (
  <Text
    accessibilityRole="link"
    accessibilityLabel={label}
    style={{ color, backgroundColor: background }}
    {...text}
  />
);
