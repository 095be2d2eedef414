import { create } from 'zustand';
import {
  fullScreenCallsAllowed,
  notificationStatus,
  openFullScreenCallSettings,
  openNotificationSettings,
} from '@/core/device/notifications';

type Permissions = { notifications?: 'granted' | 'denied'; fullScreenCalls?: boolean };

/** What the phone lets the app do. Not known before it was read. */
export const usePermissions = create<Permissions>()(() => ({}));

export async function readPermissions(): Promise<void> {
  const [notifications, fullScreenCalls] = await Promise.all([
    notificationStatus(),
    fullScreenCallsAllowed(),
  ]);
  usePermissions.setState({ notifications, fullScreenCalls });
}

/** A browser asks in place, so that there is no coming back to the app. */
export const changeNotifications = () => openNotificationSettings().then(readPermissions);
export const changeFullScreenCalls = () => openFullScreenCallSettings().then(readPermissions);
