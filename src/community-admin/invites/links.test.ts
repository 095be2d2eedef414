/*
 * Checks that `lifetimeOf` picks the nearest lifetime for a link's span, including a tie at 4 days
 * and a link without an end.
 */
import { lifetimeOf } from './links';

const DAY = 86_400_000;
const AT = Date.parse('2030-03-01T12:00:00Z');

test.each([
  [null, 'never'],
  [3, '1d'],
  [4, '1d'],
  [5, '7d'],
  [10, '7d'],
  [400, '30d'],
])('a link that works for %s days', (days, lifetime) => {
  const iso = (ms: number) => new Date(ms).toISOString();
  const expiresAt = days === null ? null : iso(AT + days * DAY);
  expect(lifetimeOf({ createdAt: iso(AT), expiresAt })).toBe(lifetime);
});
