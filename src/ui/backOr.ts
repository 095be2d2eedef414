import { type Href, router } from 'expo-router';

/** Goes back, or to `start` when a link opened this screen and nothing lies beneath it. */
export function backOr(start: Href) {
  if (router.canGoBack()) router.back();
  else router.replace(start);
}
