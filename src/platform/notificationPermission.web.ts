/**
 * Where the browser lacks `Notification`, both functions answer false, as undefined isn't
 * 'granted'.
 */
export const mayNotify = async (): Promise<boolean> => globalThis.Notification?.permission === 'granted';

export const askToNotify = async (): Promise<boolean | null> =>
  (await globalThis.Notification?.requestPermission()) === 'granted';
