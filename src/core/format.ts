import {
  clockTime,
  daysFromNow,
  hourClock,
  inSentence,
  monthDay,
  shortDate,
  shortWeekday,
  timeWriter,
  wordsOf,
} from '@/rules';

type Named = { displayName: string; username: string };
type Someone = Named & { id: string };
type People = readonly Someone[];

/** Whoever has a blank name is called by their username. */
export const wholeName = ({ displayName, username }: Named) => displayName.trim() || username;

export function firstName(name: string, fallback = '') {
  const [first = fallback] = wordsOf(name);
  return inSentence(first);
}

export const firstNameOf = ({ displayName, username }: Named) => firstName(displayName, username);

const namesOf = (person: Named) => [firstNameOf(person), inSentence(wholeName(person))];

/** Calls each by the first of their names from `start` on that nobody else is called by, or adds their username. */
function tellApart(people: People, start: number) {
  const bearers = new Map<string, Set<string>>();
  for (const person of people) {
    for (const name of namesOf(person)) bearers.set(name, (bearers.get(name) ?? new Set()).add(person.id));
  }
  const isTheirs = (name: string, { id }: Someone) =>
    [...(bearers.get(name) ?? [])].every((bearer) => bearer === id);
  return (person: Someone) =>
    namesOf(person)
      .slice(start)
      .find((name) => isTheirs(name, person)) ?? `${inSentence(wholeName(person))} (@${person.username})`;
}

/** Calls each by their first name, or by as much more as tells them from the others. */
export const namesApart = (people: People) => tellApart(people, 0);

/** Calls each by their whole name, with the username where that is another's, too, or another's first name. */
export const wholeNamesApart = (people: People) => tellApart(people, 1);

const isTime = (time: string | number) => !Number.isNaN(new Date(time).getTime());

const fullDate = timeWriter({ month: 'long', day: 'numeric', year: 'numeric' });

/** "March 4, 2030", in the device's language. */
export const longDate = (time: string | number) => (isTime(time) ? fullDate(time) : '');

/** The shortest text that tells when: the time today, then the day, then the date. */
export function listTime(time: string | number, now: string | number) {
  if (!isTime(time)) return '';
  const days = daysFromNow(time, now);
  if (days >= 0) return clockTime(time);
  if (days === -1) return 'Yesterday';
  if (days >= -6) return shortWeekday(time);
  const thisYear = new Date(time).getFullYear() === new Date(now).getFullYear();
  return thisYear ? monthDay(time) : shortDate(time);
}

/** How long ago something was, rounded: "5m", "2h", then the date. */
export function shortAge(time: string, now: number) {
  const minutes = Math.round((now - Date.parse(time)) / 60_000);
  if (minutes < 1) return 'now';
  if (minutes < 60) return `${minutes}m`;
  const hours = Math.round(minutes / 60);
  return hours < 24 ? `${hours}h` : monthDay(time);
}

/** How long a call has been running, as "1:02:05" or "2:05". */
export const timer = (start: string, now: number) =>
  hourClock(Math.max(0, Math.floor((now - Date.parse(start)) / 1000)));
