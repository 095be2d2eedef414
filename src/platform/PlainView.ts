import { View } from 'react-native';

/**
 * What a "View" is on the phone, without what that prepares for screen readers each time it's drawn: for what is only
 * looked at, and is there a hundred times. The library's types don't have it, and a newer one may not either.
 */
export const PlainView: typeof View = require('react-native').unstable_NativeView ?? View;
