/** Hears every error that nobody caught. The app goes on as it would have without the listener. */
export function onUncaughtError(listener: (error: unknown, isFatal: boolean) => void): void {
  const handler = ErrorUtils.getGlobalHandler();
  ErrorUtils.setGlobalHandler((error, isFatal) => {
    listener(error, isFatal === true);
    handler?.(error, isFatal);
  });
}

type RejectionEvent = { reason?: unknown };

/** Hears the reason of every promise whose failure nobody handled, where the platform tells. */
export function onUnhandledRejection(listener: (reason: unknown) => void): void {
  const { addEventListener } = globalThis as {
    addEventListener?: (name: string, handle: (event: RejectionEvent) => void) => void;
  };
  addEventListener?.('unhandledrejection', (event) => listener(event.reason));
}
