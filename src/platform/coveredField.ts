import type { ViewStyle } from 'react-native';

/** A text field that something else covers for a while. It isn't seen, and the phone's keyboard stays open for it. */
export const coveredField: ViewStyle = { opacity: 0 };
