// biome-ignore lint/correctness/useReactNativePlatformComponents: the browser has its own twin of this file
import { PermissionsAndroid, Platform } from 'react-native';

const POST_NOTIFICATIONS = PermissionsAndroid.PERMISSIONS.POST_NOTIFICATIONS;

/** Android asks for this permission since version 13; before, every app had it. */
const isAsked = Number(Platform.Version) >= 33;

export const mayNotify = async (): Promise<boolean> =>
  !isAsked || PermissionsAndroid.check(POST_NOTIFICATIONS);

/** Null where there is nothing to ask for. */
export const askToNotify = async (): Promise<boolean | null> =>
  isAsked ? (await PermissionsAndroid.request(POST_NOTIFICATIONS)) === 'granted' : null;
