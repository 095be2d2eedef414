import { router } from 'expo-router';

export function backToLogin() {
  if (router.canGoBack()) router.back();
  else router.replace('/login');
}
