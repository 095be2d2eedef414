import { mayFillScreen } from './fullScreenCalls.web';
import { commandOf } from './keyCommands';
import type { NativeEvents, QuivelNative } from './nativeModuleTypes';
import { cancelVoice, startVoice, stopVoice, voiceLevel } from './voiceRecorder';

let wantedCommands: ReadonlySet<string> = new Set();

const nothing = () => {};
const no = () => false;

/** Nobody here hangs up by a notification. Browser tests do: they send the phone's events, and hear what it's told. */
function hear<Payload>(name: string, listener: (payload: Payload) => void) {
  const heard = (event: Event) => listener((event as CustomEvent<Payload>).detail);
  window.addEventListener(name, heard);
  return { remove: () => window.removeEventListener(name, heard) };
}

const told =
  (name: keyof QuivelNative) =>
  (...detail: unknown[]) => {
    if (typeof window !== 'undefined') window.dispatchEvent(new CustomEvent(`phone:${name}`, { detail }));
  };

/** A browser takes the phone's place: it records, hears key commands and knows whether it may notify. */
export const nativeModule: QuivelNative | null = {
  addListener(name, listener) {
    if (typeof window === 'undefined') return { remove: nothing };
    if (name !== 'keyCommand') return hear(`phone:${name}`, listener);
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
  cancelCallNotification: told('cancelCallNotification'),
  showOverLockScreen: told('showOverLockScreen'),
  keepScreenOn: told('keepScreenOn'),
  startOngoingCall: told('startOngoingCall'),
  stopOngoingCall: told('stopOngoingCall'),
};
