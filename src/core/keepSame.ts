import { replaceEqualDeep } from '@tanstack/react-query';

/**
 * `keepSame(held, next)` is `next`, but every part that equals the held one is the held one itself. What a fresh answer
 * didn't change keeps its identity, so nothing that shows it draws again.
 */
export const keepSame = replaceEqualDeep;

/** Whether two things hold the same, all the way down. */
export const isSame = (one: unknown, other: unknown) => keepSame(one, other) === one;
