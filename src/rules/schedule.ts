/** How far ahead a message can be scheduled. */
export const SCHEDULE_MIN_MS = 60_000;
export const SCHEDULE_MAX_MS = 365 * 24 * 60 * 60_000;
export const SCHEDULED_PER_CHAT_MAX = 25;

export type SendLaterChoice = { label: string; at: number };

export function sendLaterChoices(now: number): SendLaterChoice[] {
  // setDate and setHours work on the device's calendar, so month ends roll over and 9 AM stays 9
  // AM across a clock change, which adding 24 hours would not ensure.
  const onDay = (daysAhead: number, hour: number) => {
    const day = new Date(now);
    day.setDate(day.getDate() + daysAhead);
    return day.setHours(hour, 0, 0, 0);
  };
  const tonight = onDay(0, 20);
  // Sunday is 0 and gives 8 % 7 = 1 day; Saturday gives 2. Monday gives 0, which becomes 7.
  const toMonday = (8 - new Date(now).getDay()) % 7 || 7;
  return [
    { label: 'In 1 hour', at: now + 60 * 60_000 },
    ...(tonight - now > 30 * 60_000 ? [{ label: 'Tonight, 8 PM', at: tonight }] : []),
    { label: 'Tomorrow morning, 9 AM', at: onDay(1, 9) },
    { label: 'Tomorrow, 1 PM', at: onDay(1, 13) },
    { label: 'Monday, 9 AM', at: onDay(toMonday, 9) },
  ];
}
