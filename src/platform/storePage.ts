import { Linking } from 'react-native';

/** Opens the app's page in the phone's store, or on the web where there is no store. */
export const openStorePage = (inStore: string, onWeb: string): Promise<void> =>
  Linking.openURL(inStore)
    .catch(() => Linking.openURL(onWeb))
    .catch(() => {});
