/** Hears every error that nobody caught. The app goes on as it would have without the listener. */
export function onUncaughtError(listener: (error: unknown, isFatal: boolean) => void): void {
  const handler = ErrorUtils.getGlobalHandler();
  ErrorUtils.setGlobalHandler((error, isFatal) => {
    listener(error, isFatal === true);
    handler?.(error, isFatal);
  });
}

type Tracker = { allRejections: boolean; onUnhandled: (id: number, reason: unknown) => void };
type Engine = { enablePromiseRejectionTracker?: (tracker: Tracker) => void };

/** Hears the reason of every promise whose failure nobody handled. The phone's engine tells one listener only. */
export function onUnhandledRejection(listener: (reason: unknown) => void): void {
  // In a development build that is React Native, which shows the error.
  if (__DEV__) return;
  const { HermesInternal } = globalThis as { HermesInternal?: Engine | null };
  HermesInternal?.enablePromiseRejectionTracker?.({
    allRejections: true,
    onUnhandled: (_id, reason) => listener(reason),
  });
}
