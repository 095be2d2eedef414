/*
 * Words an activity item as a title and a line, with its day told relative to `now`.
 */
import type { ActivityItem } from '@/core/records';
import { daysFromNow, monthDay, timeWriter } from '@/rules';
import { playtimeLabel } from '@/rules/playedGames';

const longWeekday = timeWriter({ weekday: 'long' });

function day(time: string, now: number) {
  // Negated so that past days count upwards, and a time ahead of `now` falls under 'today'. At 5
  // days the weekday is named; from 7 on it would be ambiguous, so the date is.
  const ago = -daysFromNow(time, now);
  if (ago <= 0) return 'today';
  if (ago === 1) return 'yesterday';
  return ago < 7 ? longWeekday(time) : monthDay(time);
}

/**
 * The default keeps an empty string from failing.
 */
const capitalised = ([first = '', ...rest]: string) => first.toUpperCase() + rest.join('');

/** What somebody did, and when. Null for a kind that only newer clients know. */
export function activityLines({ kind, at, game, seconds, constellation }: ActivityItem, now: number) {
  const when = day(at, now);
  if (kind === 'played' && game)
    return { title: `Played ${game}`, line: `${playtimeLabel(seconds ?? 0)} in all · ${when}` };
  if (kind === 'started' && game)
    return { title: `Started playing ${game}`, line: `${capitalised(when)} · new to their games` };
  if (kind === 'joined' && constellation)
    return { title: `Joined ${constellation.name}`, line: `${capitalised(when)} · a public constellation` };
  return null;
}
