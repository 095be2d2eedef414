import type { ViewProps } from 'react-native';

/** Only a browser has keys for it. */
export const searchKeys: ViewProps = {};
