import { mayFillScreen } from './fullScreenCalls.web';
import { commandOf } from './keyCommands';
import type { NativeEvents, QuivelNative } from './nativeModuleTypes';
import { cancelVoice, startVoice, stopVoice, voiceLevel } from './voiceRecorder';

let wantedCommands: ReadonlySet<string> = new Set();

const nothing = () => {};
const no = () => false;

/** A browser takes the phone's place: it records, hears key commands and knows whether it may notify. */
export const nativeModule: QuivelNative | null = {
  addListener(name, listener) {
    if (name !== 'keyCommand' || typeof window === 'undefined') return { remove: nothing };
    const pressed = (event: KeyboardEvent) => {
      const id = commandOf(event);
      if (!id || !wantedCommands.has(id)) return;
      event.preventDefault();
      (listener as (payload: NativeEvents['keyCommand']) => void)({ id });
    };
    // On the way down: text fields let no key come up again.
    window.addEventListener('keydown', pressed, true);
    return { remove: () => window.removeEventListener('keydown', pressed, true) };
  },
  setKeyCommands(ids) {
    wantedCommands = new Set(ids);
  },

  startVoice,
  voiceLevel,
  stopVoice,
  cancelVoice,

  notificationsEnabled: () => typeof Notification !== 'undefined' && Notification.permission === 'granted',
  openNotificationSettings: no,
  canUseFullScreenIntent: mayFillScreen,
  openFullScreenIntentSettings: no,
  getPushToken: async () => null,
  configurePush: nothing,
  clearPush: nothing,
  cancelChatNotification: nothing,
  cancelCallNotification: nothing,
  showOverLockScreen: nothing,
  keepScreenOn: nothing,
  startOngoingCall: nothing,
  stopOngoingCall: nothing,
};
