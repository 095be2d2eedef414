import { useEffect, useState } from 'react';
import { serverNow } from '@/core/serverTime';
import { inForeground, onForegroundChange } from '@/platform/foreground';

/** The time in ms, drawn anew at every interval. Another clock than the server's is the same function each time. */
export function useNow(interval = 1000, read = serverNow): number {
  const [now, setNow] = useState(read);
  useEffect(() => {
    const timer = setInterval(() => setNow(read()), interval);
    return () => clearInterval(timer);
  }, [interval, read]);
  return now;
}

const startOfDay = () => new Date(serverNow()).setHours(0, 0, 0, 0);

/** When this day began. Whoever asks is drawn anew when the next one has, as after a night asleep. */
export function useToday(): number {
  const [today, setToday] = useState(startOfDay);
  useEffect(() => {
    const timer = setInterval(() => setToday(startOfDay()), 60_000);
    return () => clearInterval(timer);
  }, []);
  return today;
}

/** True once the caller has been on screen for so many ms, which it isn't while the app is out of sight. */
export function useAfter(ms: number): boolean {
  const [isOver, setIsOver] = useState(false);
  useEffect(() => {
    let timer: ReturnType<typeof setTimeout> | undefined;
    const follow = (front: boolean) => {
      clearTimeout(timer);
      if (front) timer = setTimeout(() => setIsOver(true), ms);
    };
    follow(inForeground());
    const stop = onForegroundChange(follow);
    return () => {
      stop();
      clearTimeout(timer);
    };
  }, [ms]);
  return isOver;
}

const LONGEST_TIMER_MS = 2 ** 31 - 1;

/** Whether a time is still to come. Whoever asks is drawn anew when it has. */
export function useIsAhead(time: string | null): boolean {
  const end = time === null ? 0 : Date.parse(time);
  const [now, setNow] = useState(serverNow);
  useEffect(() => {
    if (end <= now) return;
    const timer = setTimeout(
      () => setNow(serverNow()),
      Math.min(Math.max(0, end - serverNow()), LONGEST_TIMER_MS),
    );
    return () => clearTimeout(timer);
  }, [end, now]);
  return end > now;
}

type Typing = Record<string, Record<string, number>>;

/** The time for rows of a list: every minute, and every 4 s while somebody types. */
export function useListNow(typing: Typing): number {
  const [now, setNow] = useState(serverNow);
  // By the time that is shown: who has just stopped counts until the next tick, which then comes soon.
  const someoneTypes = Object.values(typing).some((people) => Object.values(people).some((end) => end > now));
  useEffect(() => {
    const tick = () => setNow(serverNow());
    // Who typed beneath another screen may have stopped: what was shown there is up to a minute old.
    if (someoneTypes) tick();
    const timer = setInterval(tick, someoneTypes ? 4000 : 60_000);
    return () => clearInterval(timer);
  }, [someoneTypes]);
  return now;
}
