const formatters = new Map<string, Intl.DateTimeFormat>();

function formatterOf(timeZone: string) {
  const kept = formatters.get(timeZone);
  if (kept) return kept;
  const formatter = new Intl.DateTimeFormat('en-US', {
    timeZone,
    hour12: false,
    year: 'numeric',
    month: 'numeric',
    day: 'numeric',
    hour: 'numeric',
    minute: 'numeric',
    second: 'numeric',
  });
  formatters.set(timeZone, formatter);
  return formatter;
}

/**
 * What the clock on the wall shows in a time zone, to the second, as the time at which a clock in UTC
 * would show the same. Without a zone it's this device's, which is asked anew each time, since phones
 * travel. Throws for an unknown zone.
 */
export function wallClock(at: number, timeZone?: string) {
  const date = new Date(at);
  if (timeZone === undefined) return Math.floor(at / 1000) * 1000 - date.getTimezoneOffset() * 60_000;
  const parts = new Map(
    formatterOf(timeZone)
      .formatToParts(date)
      .map((part) => [part.type, Number(part.value)]),
  );
  const part = (type: Intl.DateTimeFormatPartTypes) => parts.get(type) ?? 0;
  // Some formatters write midnight as 24.
  const hour = part('hour') % 24;
  return Date.UTC(part('year'), part('month') - 1, part('day'), hour, part('minute'), part('second'));
}

export function isTimeZone(value: unknown): value is string {
  if (typeof value !== 'string' || !value || value.length > 64) return false;
  try {
    formatterOf(value);
    return true;
  } catch {
    return false;
  }
}
