import { nativeModule as module } from '@/platform/nativeModule';
import type { NativeEvents, PushConfig, VoiceRecording } from '@/platform/nativeModuleTypes';

/**
 * The app's own native module, and what holds without it: a build that lacks it, or lacks one of the
 * optional methods, runs on the neutral answers here.
 */

export function onNativeEvent<Name extends keyof NativeEvents>(
  name: Name,
  listener: (payload: NativeEvents[Name]) => void,
): () => void {
  const subscription = module?.addListener(name, listener);
  return () => subscription?.remove();
}

// Voice notes

/** Fails with the code "ERR_MIC_DENIED" when the microphone is refused. */
export async function startVoice(): Promise<void> {
  if (!module) throw new Error('Voice messages need the Quivel app');
  await module.startVoice();
}

/** From 0 to 1. */
export const voiceLevel = (): number => module?.voiceLevel() ?? 0;

/** Null when nothing was recorded. */
export const stopVoice = async (): Promise<VoiceRecording | null> => (await module?.stopVoice()) ?? null;

export const cancelVoice = (): void => module?.cancelVoice();

// Notifications

export const notificationsEnabled = (): boolean => module?.notificationsEnabled() ?? false;
export const openNotificationSettings = (): boolean => module?.openNotificationSettings() ?? false;
export const canUseFullScreenIntent = (): boolean => module?.canUseFullScreenIntent() ?? false;
export const openFullScreenIntentSettings = (): boolean => module?.openFullScreenIntentSettings() ?? false;

export const getPushToken = async (): Promise<string | null> => (await module?.getPushToken()) ?? null;
export const configurePush = (config: PushConfig): void => module?.configurePush(config);
export const clearPush = (): void => module?.clearPush();
export const cancelChatNotification = (chatId: string): void => module?.cancelChatNotification(chatId);
export const cancelCallNotification = (callId: string): void => module?.cancelCallNotification(callId);
export const ringOutside = (callId: string): void => module?.ringOutside?.(callId);

/** The address that a tapped notification opened the app with, handed over once. Other apps' aren't followed. */
export function takeLaunchLink(): string | null {
  const link = module?.takeLaunchLink?.() ?? null;
  return link?.startsWith('quivel://') ? link : null;
}

/** Takes the sounds by their names on the phone. */
export function setSounds(message: string, ringtone: string): boolean {
  if (!module?.setSounds) return false;
  module.setSounds(message, ringtone);
  return true;
}

/** Alerts are for a phone that isn't silent. */
export const isSilent = (): boolean => module?.isSilent?.() ?? false;

/** Rings as loud as the phone does. False where the app has to play the sound itself. */
export function ring(sound: string, vibrates: boolean): boolean {
  if (!module?.ring) return false;
  module.ring(sound, vibrates);
  return true;
}

export const stopRinging = (): void => module?.stopRinging?.();

// The window

export const showOverLockScreen = (on: false): void => module?.showOverLockScreen(on);
export const isLocked = (): boolean => module?.isLocked?.() ?? false;
export const showCall = (): void => module?.showCall?.();
export const unlock = async (): Promise<void> => module?.unlock?.();
export const isInPip = (): boolean => module?.isInPip?.() ?? false;

/** Allows picture-in-picture, in the shape of the picture. */
export const setPipCall = (on: boolean, width = 9, height = 16): void =>
  module?.setPipCall?.(on, Math.round(width), Math.round(height));

// Calls

export const startOngoingCall = (callId: string, chatId: string, title: string, video: boolean): void =>
  module?.startOngoingCall(callId, chatId, title, video);
export const stopOngoingCall = (): void => module?.stopOngoingCall();

export const takeAnswer = (callId: string) => module?.takeAnswer?.(callId) ?? null;
export const takeCallKitAnswer = () => module?.takeCallKitAnswer?.() ?? null;
export const endCallKitCall = (callId: string): void => module?.endCallKitCall?.(callId);
export const callKitAnsweredInApp = (callId: string): void => module?.callKitAnsweredInApp?.(callId);

/** More lines for the diagnostics of a call. */
export function audioSessionInfo(): Record<string, string> {
  try {
    return module?.audioSessionInfo?.() ?? {};
  } catch {
    return {};
  }
}

// Hardware keyboard

export const hasKeyCommands = (): boolean => module?.setKeyCommands !== undefined;

/** The shortcuts that screens answer now; other keys keep their usual meaning. */
export const setKeyCommands = (ids: string[]): void => module?.setKeyCommands?.(ids);
