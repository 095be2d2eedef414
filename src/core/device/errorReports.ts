import { Platform } from 'react-native';
import { onUncaughtError, onUnhandledRejection } from '@/platform/uncaughtErrors';
import { cutText, ERROR_MESSAGE_MAX, ERROR_STACK_MAX, isObject, scrubError } from '@/rules';
import { authHeaders, url } from '../http';
import { once } from '../once';
import { usePhonePrefs } from '../stores/phonePrefs';

const MAX_REPORTS = 10;
const SAME_AFTER_MS = 60_000;
const WHERE_MAX = 60;

let reports = 0;
/** By message: when it was last reported. */
const reportedAt = new Map<string, number>();
let noted = 'app';

/** Names the screen that later errors belong to. */
export function noteWhere(place: string): void {
  noted = cutText(place, WHERE_MAX);
}

/** Tells the server about an error, as long as the user allows it. Few, without personal data, never awaited. */
export function reportError(error: unknown, where: string = noted): void {
  try {
    if (!usePhonePrefs.getState().errorReports || reports >= MAX_REPORTS) return;
    const firstLine = textOf(error).split('\n', 1)[0] || 'Unknown error';
    const message = scrubError(firstLine, ERROR_MESSAGE_MAX);
    const now = Date.now();
    if (now - (reportedAt.get(message) ?? 0) < SAME_AFTER_MS) return;
    reportedAt.set(message, now);
    reports += 1;
    const stack = isObject(error) && typeof error.stack === 'string' ? error.stack : undefined;
    const report = {
      message,
      stack: stack && scrubError(stack, ERROR_STACK_MAX),
      where: cutText(where, WHERE_MAX),
      os: Platform.OS === 'android' ? `Android ${Platform.constants.Release ?? ''}`.trim() : 'Android',
    };
    fetch(url('/errors'), {
      method: 'POST',
      headers: { ...authHeaders(), 'Content-Type': 'application/json' },
      body: JSON.stringify(report),
    }).catch(() => {});
  } catch {
    // An error in telling about errors would only bring more of them.
  }
}

function textOf(error: unknown): string {
  if (!isObject(error) || typeof error.message !== 'string') return String(error);
  const { name, message } = error;
  return typeof name === 'string' && name !== 'Error' ? `${name}: ${message}` : message;
}

export const installErrorReports = once(() => {
  onUncaughtError((error, isFatal) => reportError(error, isFatal ? `${noted} (crash)` : undefined));
  onUnhandledRejection((reason) => reportError(reason ?? 'Unhandled promise rejection'));
});
