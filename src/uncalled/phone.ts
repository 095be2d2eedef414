import { nativeModule as module } from '@/platform/nativeModule';

/** What the native module can do on some phones, with the answers of those where it can't. */

export const hasNative = module !== null;

export const notificationStatus = async (): Promise<string> =>
  (await module?.notificationStatus?.()) ?? 'unknown';

export const requestNotifications = async (): Promise<boolean> =>
  (await module?.requestNotifications?.()) ?? false;

export const pipSupported = (): boolean => module?.pipSupported?.() ?? false;

export const enterPip = (): boolean => module?.enterPip?.() ?? false;

export const voipToken = (): string | null => module?.voipToken?.() ?? null;

export const callKitAudioActive = () => module?.callKitAudioActive?.() ?? null;

export const playCallTone = (a: unknown, b: unknown, c: unknown) => module?.playCallTone?.(a, b, c) ?? false;

export const stopCallTone = (): void => module?.stopCallTone?.();

export const stopCallSpeaker = (): void => module?.stopCallSpeaker?.();

export const callAudioRoute = () => module?.callAudioRoute?.() ?? null;

export function keepCallOnSpeaker(on: boolean): boolean {
  if (!module?.keepCallOnSpeaker) return false;
  module.keepCallOnSpeaker(on);
  return true;
}

// The sound of calls, which Android keeps itself

export const prepareForCallKit = async (): Promise<void> => {};
export const audioEnginePlaying = (): boolean | null => null;
export const kickAudioAfterVideo = async (): Promise<boolean> => false;
export const setWatchMixing = (_on: boolean): void => {};
export const setWatchDucking = (_on: boolean): void => {};

/** The app is in front. */
export { inForeground as isAppActive } from '@/platform/foreground';
