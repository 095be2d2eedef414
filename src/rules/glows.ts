import { dayGap } from './calendar';

export const GLOW_MAX = 5;
export const HANG_MINUTES = 60;

/** What is known of two friends who write each other day after day; `lastDay` is "" before the first. */
export type StoredGlow = { level: number; days: number; best: number; lastDay: string };

/** The same as friends see it today. */
export type GlowStreak = { level: number; days: number; best: number; litToday: boolean };

/** Whole minutes, as the friends read them. Another clock than ours may have set the end. */
export const hangMinutesLeft = (until: string, now: number) =>
  Math.min(HANG_MINUTES, Math.max(1, Math.ceil((Date.parse(until) - now) / 60_000)));

export const EMPTY_SOCIAL = {
  glows: {},
  hanging: [],
  myHang: null,
  birthdays: [],
  broadcasts: [],
  shareBirthday: false,
};

/** Lit at most once a day; each missed day costs a level, and at none the streak starts again. */
export function lightGlow(glow: StoredGlow, today: string): StoredGlow {
  if (glow.lastDay === today) return glow;
  const level = dimmedLevel(glow, today);
  const days = level === 0 ? 1 : glow.days + 1;
  return { level: Math.min(level + 1, GLOW_MAX), days, best: Math.max(glow.best, days), lastDay: today };
}

export function glowNow(glow: StoredGlow, today: string): GlowStreak | null {
  const level = dimmedLevel(glow, today);
  if (!glow.lastDay || level === 0) return null;
  return { level, days: glow.days, best: glow.best, litToday: dayGap(glow.lastDay, today) === 0 };
}

function dimmedLevel({ level, lastDay }: StoredGlow, today: string) {
  const missed = lastDay ? Math.max(dayGap(lastDay, today) - 1, 0) : 0;
  return Math.max(level - missed, 0);
}

export function glowLabel({ level, days }: { level: number; days: number }) {
  return `${level >= GLOW_MAX ? 'Bright ' : ''}${days}-day glow`;
}
