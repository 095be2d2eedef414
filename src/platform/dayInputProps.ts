import type { ReactNode } from 'react';
import type { AccessibilityProps, StyleProp, TextStyle, ViewStyle } from 'react-native';

/** Days are written YYYY-MM-DD. */
export type DayInputProps = AccessibilityProps & {
  label: string;
  /** Empty while none is chosen. */
  value: string;
  /** Where the picker opens without a value. */
  start: string;
  min: string;
  max: string;
  onChange: (day: string) => void;
  style?: StyleProp<ViewStyle>;
  /** For what a browser writes and draws there itself. */
  typing?: Pick<TextStyle, 'color' | 'fontFamily' | 'fontSize'> & { colorScheme: 'light' | 'dark' };
  children: ReactNode;
};

const two = (number: number) => String(number).padStart(2, '0');

/** The day that it is here at that time. */
export const toDay = (date: Date) =>
  `${date.getFullYear()}-${two(date.getMonth() + 1)}-${two(date.getDate())}`;
