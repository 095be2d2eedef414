import { isObject } from '@/rules';

/**
 * `next`, but every part that equals the held one is the held one itself. What a fresh answer didn't change
 * keeps its identity, so nothing that shows it draws again.
 */
export function keepSame<T>(held: unknown, next: T): T {
  if (held === next || !isObject(held) || !isObject(next) || Array.isArray(held) !== Array.isArray(next)) {
    return next;
  }
  const kept = Object.entries(next).map(([key, value]) => [key, keepSame(held[key], value)] as const);
  const unchanged =
    kept.length === Object.keys(held).length &&
    kept.every(([key, value]) => key in held && held[key] === value);
  if (unchanged) return held as T;
  return (Array.isArray(next) ? kept.map(([, value]) => value) : Object.fromEntries(kept)) as T;
}

/** Whether two things hold the same, all the way down. */
export const isSame = (one: unknown, other: unknown) => keepSame(one, other) === one;
