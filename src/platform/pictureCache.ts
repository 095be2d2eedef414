import { Image } from 'expo-image';

/** At sign-out. The phone's picture view keeps pictures by itself, as files, also for the next start. */
export function forgetPictures() {
  Image.clearMemoryCache();
  Image.clearDiskCache();
}
