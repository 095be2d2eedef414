/**
 * Passes on errors that reach the page's top, never as fatal; the message stands in where there is
 * no error value.
 */
export function onUncaughtError(listener: (error: unknown, isFatal: boolean) => void): void {
  globalThis.addEventListener?.('error', (event) => listener(event.error ?? event.message, false));
}

/**
 * Hands on the bare reason, which need not be an Error.
 */
export function onUnhandledRejection(listener: (reason: unknown) => void): void {
  globalThis.addEventListener?.('unhandledrejection', (event) => listener(event.reason));
}
