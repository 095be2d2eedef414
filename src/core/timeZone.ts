import { create } from 'zustand';
import { onForegroundChange } from '@/platform/foreground';
import { renewTimeWriters } from '@/rules';
import { once } from './once';

export function deviceTimeZone(): string {
  try {
    return Intl.DateTimeFormat().resolvedOptions().timeZone || 'UTC';
  } catch {
    return 'UTC';
  }
}

/** Where the device is. What was written with the times of another place is drawn anew by it. */
export const useTimeZone = create<string>()(deviceTimeZone);

/** Nothing tells that a journey has ended. */
function look(): void {
  const zone = deviceTimeZone();
  if (zone === useTimeZone.getState()) return;
  // The phone's engine goes by the last place until it's asked for a time that it hasn't worked out before.
  new Date(-Date.now()).getTimezoneOffset();
  renewTimeWriters();
  useTimeZone.setState(zone, true);
}

export const followTimeZone = once(() => {
  onForegroundChange((front) => front && look());
  setInterval(look, 60_000);
});
