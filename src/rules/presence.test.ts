/*
 * Checks the presence texts against one fixed moment, so that no result depends on when the tests
 * run. The same table of phrases is run with the platform's relative formatter and again without
 * it, which holds both paths to the same English wording. The last test also checks object
 * identity, because an unchanged presence must come back as the same object.
 */
import { playedFor, presenceHeader, presenceLine, seenSince, timeAgo } from './presence';

/**
 * Noon on 15 May 2030 in the device's zone; months count from 0.
 */
const NOW = new Date(2030, 4, 15, 12).getTime();
/**
 * Negative seconds give a time in the future.
 */
const ago = (seconds: number) => new Date(NOW - seconds * 1000).toISOString();
const online = {
  status: 'online',
  statusText: null,
  lastSeenAt: null,
  activity: null,
  mobile: false,
} as const;
/**
 * 61 minutes, so that the header shows both hours and minutes: "1h 1m".
 */
const game = { name: 'Tides', since: ago(61 * 60) };

test.each([
  [null, '', ''],
  [{ ...online, status: 'offline', mobile: true }, 'Offline', 'Offline'],
  [
    { ...online, status: 'offline', lastSeenAt: ago(120) },
    'Last seen 2 minutes ago',
    'Last seen 2 minutes ago',
  ],
  [{ ...online, activity: game, statusText: 'Tea' }, 'Playing Tides', 'Online · Playing Tides · 1h 1m'],
  [{ ...online, mobile: true }, 'Active on mobile', 'Active on mobile'],
  [{ ...online, mobile: true, statusText: 'Tea' }, 'Tea', 'Active on mobile · Tea'],
  [{ ...online, status: 'away', mobile: true }, 'Away', 'Away · on mobile'],
  [{ ...online, status: 'dnd', mobile: 1 as unknown as boolean }, 'Do not disturb', 'Do not disturb'],
] as const)('%j', (presence, line, header) => {
  expect(presenceLine(presence, NOW)).toBe(line);
  expect(presenceHeader(presence, NOW)).toBe(header);
});

const PHRASES = [
  [59, 'just now'],
  [90, '1 minute ago'],
  [150, '2 minutes ago'],
  [3599, '60 minutes ago'],
  [86_400, 'yesterday'],
  [-86_400, 'tomorrow'],
  [-7200, 'in 2 hours'],
  [7 * 86_400, 'on May 8'],
] as const;

test.each(PHRASES)('%d seconds ago', (seconds, phrase) => {
  expect(timeAgo(ago(seconds), NOW)).toBe(phrase);
});

test('the phrases are the same where the platform has no formatter for them', () => {
  const formatter = Intl.RelativeTimeFormat;
  // The code looks for the formatter on each call, before it uses the one it kept, so removing it
  // here works even though earlier tests have already made one.
  Object.assign(Intl, { RelativeTimeFormat: undefined });
  try {
    expect(PHRASES.map(([seconds]) => timeAgo(ago(seconds), NOW))).toEqual(
      PHRASES.map(([, phrase]) => phrase),
    );
  } finally {
    // Put back even when the expectation fails, or the tests after it would run without the
    // formatter.
    Object.assign(Intl, { RelativeTimeFormat: formatter });
  }
});

test.each([
  [ago(59), 'just started'],
  [ago(-600), 'just started'],
  ['soon', 'just started'],
  [ago(7200), '2h'],
])('played since %s', (since, text) => {
  expect(playedFor({ name: 'Tides', since }, NOW)).toBe(text);
});

test("a message sent since moves last seen forward, within the chat's last 200", () => {
  const offline = { ...online, status: 'offline', lastSeenAt: ago(600) } as const;
  const sent = (senderId: string, seconds: number) => ({ senderId, createdAt: ago(seconds) });
  // Exactly 200 newer messages from someone else push the one from "a" to place 201 from the end,
  // out of reach.
  const others = Array.from({ length: 200 }, () => sent('b', 10));
  expect(seenSince(offline, [sent('a', 60), sent('b', 10)], 'a')).toEqual({
    ...offline,
    lastSeenAt: ago(60),
  });
  // toBe, not toEqual: the very same object must come back when nothing moves.
  expect(seenSince(offline, [sent('a', 60), ...others], 'a')).toBe(offline);
  expect(seenSince(offline, [sent('a', 900)], 'a')).toBe(offline);
  expect(seenSince(online, [sent('a', 60)], 'a')).toBe(online);
});
