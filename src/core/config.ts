import * as Application from 'expo-application';
import Constants from 'expo-constants';
import { pageOrigin } from '@/platform/pageOrigin';

export { SITE_URL, SUPPORT_EMAIL } from '@/rules';

/** A browser build without a server of its own talks to whoever served it. */
export const SERVER_URL = (process.env.EXPO_PUBLIC_SERVER_URL || pageOrigin).replace(/\/+$/, '');

export const APP_VERSION = Application.nativeApplicationVersion || Constants.expoConfig?.version || '1.0.0';

export const PLATFORM = 'android';

export const VERSION_HEADERS = {
  'X-Quivel-Version': APP_VERSION,
  'X-Quivel-Platform': PLATFORM,
  'X-Quivel-Features': 'threads',
};

/** The app's page in the app store. Never taken from the server: an update must not come from elsewhere. */
export const STORE_URL =
  process.env.EXPO_PUBLIC_STORE_URL || 'https://play.google.com/store/apps/details?id=com.quivel.app';

/** The same page for the phone's store app. */
export const STORE_APP_URL = process.env.EXPO_PUBLIC_STORE_APP_URL || 'market://details?id=com.quivel.app';

export const APP_SETTINGS = 'Android Settings → Apps → Quivel → Permissions';

/** Media rooms away from this machine stand under this domain; their tokens go nowhere else. */
export const ROOM_CLOUD_DOMAIN = process.env.EXPO_PUBLIC_ROOM_CLOUD_DOMAIN || 'livekit.cloud';
