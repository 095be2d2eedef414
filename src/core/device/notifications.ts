/*
 * Joins the system's permission for notifications with what the native module reports, and opens
 * the matching settings. Each settings function tries the native screen first and falls back to
 * the app's settings when that answers false, as it does without the module.
 */
import { openAppSettings } from '@/platform/appSettings';
import { askToNotify, mayNotify } from '@/platform/notificationPermission';
import { keepRunning } from '../keepRunning';
import * as native from './native';

/** Whether a notification would reach the user now. */
export const notificationStatus = async (): Promise<'granted' | 'denied'> =>
  (await mayNotify()) && native.notificationsEnabled() ? 'granted' : 'denied';

export async function requestNotifications(): Promise<boolean> {
  // keepRunning() is called right away; the function it returns runs once the question settles,
  // even by an error.
  const answer = await askToNotify().finally(keepRunning());
  // Only a null or undefined answer falls through to the native state; a plain false stays a
  // refusal.
  return answer ?? native.notificationsEnabled();
}

export async function openNotificationSettings(): Promise<void> {
  if (!native.openNotificationSettings()) await openAppSettings('notifications');
}

/** Whether an incoming call may show over the lock screen. */
export const fullScreenCallsAllowed = async (): Promise<boolean> => native.canUseFullScreenIntent();

export async function openFullScreenCallSettings(): Promise<void> {
  if (!native.openFullScreenIntentSettings()) await openAppSettings('fullScreenCalls');
}
