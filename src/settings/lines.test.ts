/*
 * Pins the short lines of text that the settings show for a Steam account, a game server link and
 * a connected app. Each table row pairs the input with the exact line expected, against one fixed
 * time, so the outcome doesn't depend on when the tests run.
 */
import type { ConnectedApp, ConnectionAccount, GameServerLink } from '@/core/records';
import { appLine, serverLine } from './apps/apps';
import { steamLine } from './connections/connections';

const NOW = Date.parse('2030-05-20T12:00:00Z');
const MINUTE = 60;
const HOUR = 60 * MINUTE;
const DAY = 24 * HOUR;
const before = (seconds: number) => new Date(NOW - seconds * 1000).toISOString();

// 89 s is still "just now" and 90 s is "1 min ago"; a whole day gives a date.
test.each([
  [{ gameCount: 1 }, '1 game · not synced yet'],
  [{ gameCount: 1200, syncedAt: before(89) }, '1,200 games · synced just now'],
  [{ syncedAt: before(90) }, 'synced 1 min ago'],
  [{ syncedAt: before(HOUR) }, 'synced 1 h ago'],
  [{ syncedAt: before(DAY) }, 'synced May 19'],
])('Steam with %j: %s', (account, line) => {
  expect(steamLine(account as ConnectionAccount, NOW)).toBe(line);
});

// Has no "just now": 30 s already counts as 1 min, while 3599 s rounds down to 59 min.
test.each([
  [null, [], 'Gull · no roles · no joins yet'],
  [30, ['Mate', 'Cook'], 'Gull · Mate, Cook · last join 1 min ago'],
  [HOUR - 1, [], 'Gull · no roles · last join 59 min ago'],
  [HOUR, [], 'Gull · no roles · last join 1 h ago'],
  [DAY, [], 'Gull · no roles · last join May 19'],
])('a join %s s ago, with the roles %j: %s', (ago, roles, line) => {
  const server = { playerName: 'Gull', roles, lastUsedAt: ago === null ? null : before(ago) };
  expect(serverLine(server as GameServerLink, NOW)).toBe(line);
});

// Roles are named only together with constellations.
test.each([
  [['roles'], [], 'name, photo'],
  [['email', 'roles'], [], 'name, photo, email'],
  [['email', 'roles'], ['Street', 'Guild'], 'name, photo, email, roles in Street, Guild'],
])('an app that may see %j of %j: %s', (scopes, constellations, line) => {
  expect(appLine({ scopes, constellations } as unknown as ConnectedApp)).toBe(line);
});
