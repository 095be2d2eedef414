/*
 * Checks the wording of a key's last use on both sides of a minute, an hour and a day.
 */
import { lastUse } from './keyMenu';

const NOW = Date.parse('2030-03-04T12:00:00Z');

test.each([
  [59, 'Used just now'],
  [60, 'Used 1 min ago'],
  [3599, 'Used 59 min ago'],
  [3600, 'Used 1 h ago'],
  [86_399, 'Used 23 h ago'],
  [86_400, 'Used Mar 3'],
])('a key used %s s ago', (seconds, text) => {
  expect(lastUse(new Date(NOW - seconds * 1000).toISOString(), NOW)).toBe(text);
});
