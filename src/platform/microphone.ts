// biome-ignore lint/correctness/useReactNativePlatformComponents: the browser has its own twin of this file
import { PermissionsAndroid } from 'react-native';

export const askForMicrophone = async (): Promise<boolean> =>
  (await PermissionsAndroid.request(PermissionsAndroid.PERMISSIONS.RECORD_AUDIO)) === 'granted';

/** A recording waits while the app is out of sight. */
export const hearsOutOfSight = false;
