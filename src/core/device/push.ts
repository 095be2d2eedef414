/*
 * Keeps the server and the native side informed of how this phone is to be notified. One
 * registration routine reads the phone's preferences and the session, hands them to the native
 * module, then registers the push token or withdraws it. startPush runs it once at the start and
 * again on new tokens, changed preferences and a changed session. What is shared between runs is
 * mayBeRegistered, which decides whether a withdrawal still has to be sent.
 */
import { Linking } from 'react-native';
import { phoneMessageSound, phoneRingtone } from '@/rules';
import { api } from '../api';
import { APP_VERSION, PLATFORM, SERVER_URL } from '../config';
import { onLive } from '../live/bus';
import { once } from '../once';
import { keptFresh } from '../oneAtATime';
import { onSignOut, useSession } from '../session';
import { prefs } from '../storage';
import { onPhonePrefsChange, usePhonePrefs } from '../stores/phonePrefs';
import { startMessageAlerts } from './messageAlerts';
import * as native from './native';
import { requestNotifications } from './notifications';

/** The screens need a moment before a link can open one. */
const LINK_DELAY_MS = 300;

/** The server may still notify this phone, also from an earlier run of the app. */
let mayBeRegistered = true;

const register = keptFresh(async (current) => {
  const { messageSound, ringtone, notifications, preview, vibrate } = usePhonePrefs.getState();
  const message = phoneMessageSound(messageSound);
  const ring = phoneRingtone(ringtone);
  native.setSounds(message.native, ring.native);

  const { token, user, isKept } = useSession.getState();
  if (!token || !user) return false;
  // Comes before the check of `notifications`, so the native side gets the session even when the
  // user has turned them off.
  native.configurePush({
    serverUrl: SERVER_URL,
    token,
    version: APP_VERSION,
    platform: PLATFORM,
    meId: user.id,
    meName: user.displayName,
    meAvatar: user.avatarVersion,
    vibrate,
    keep: isKept,
  });
  if (!notifications) return unregister(current);

  if (!(await prefs.get('askedNotifications', false))) {
    // Stored before asking, so an app that is closed while the question is open doesn't ask again.
    await prefs.set('askedNotifications', true);
    await requestNotifications();
  }
  const pushToken = await native.getPushToken();
  // While there is none, "pushToken" will tell.
  if (!pushToken || !current()) return true;
  const sounds = { messageSound: message.id, ringtone: ring.id };
  // Set before the request: if its answer is lost, the server may still have the token, and a
  // later withdrawal must not be skipped.
  mayBeRegistered = true;
  return (await api.registerPush(pushToken, preview, null, sounds)).ok;
});

/** Until the server has heard it, every run tries again. */
async function unregister(current: () => boolean): Promise<boolean> {
  if (!mayBeRegistered) return true;
  const result = await api.unregisterPush();
  // A run that is no longer current leaves the flag alone, as a newer one may have registered
  // again meanwhile.
  if (result.ok && current()) mayBeRegistered = false;
  return result.ok;
}

/** Tells the server and the phone how this phone wants to be notified. */
export async function refreshPush(): Promise<void> {
  await register();
}

export const chatOpened = (chatId: string): void => native.cancelChatNotification(chatId);

function openLaunchLink(): void {
  const link = native.takeLaunchLink();
  if (link) setTimeout(() => Linking.openURL(link).catch(() => {}), LINK_DELAY_MS);
}

export const startPush = once(() => {
  startMessageAlerts();
  refreshPush();
  openLaunchLink();
  native.onNativeEvent('pushToken', refreshPush);
  native.onNativeEvent('voipToken', refreshPush);
  onPhonePrefsChange(refreshPush);
  useSession.subscribe((now, before) => {
    const isOther = now.token !== before.token || now.user?.avatarVersion !== before.user?.avatarVersion;
    // Without a token there is nothing to register; signing out is handled below.
    if (now.token && isOther) refreshPush();
  });
  onSignOut(() => {
    // The next session can't rely on what the last one withdrew, so its first withdrawal is sent
    // again.
    mayBeRegistered = true;
    native.clearPush();
  });
  onLive((kind, payload) => {
    if (kind === 'read:me') chatOpened(payload);
  });
});
