import type { ViewStyle } from 'react-native';

/** A text field that something else covers for a while. It isn't seen, and no key reaches it. */
export const coveredField = { visibility: 'hidden' } as ViewStyle;
