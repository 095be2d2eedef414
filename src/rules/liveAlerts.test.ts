/*
 * Checks the text posted for a live channel, which addresses an alert's card may lead to, and how
 * the address is taken off the text again. The rows for the text lay their own title or game over
 * one shared stream.
 */
import { isCardUrl, liveAlertBody, liveAlertText } from './liveAlerts';

const url = 'https://kick.com/ana';

// A title's `$&` and `{game}` must come out unchanged, since a function fills the fields in one
// pass. In the last row the limit of 1000 falls between the emoji's two code units, so the whole
// emoji goes.
test.each([
  ['the usual message', ' ', {}, undefined, `Ana is live: untitled\n${url}`],
  [
    'values that look like fields and patterns',
    '@here {streamer}  plays {game}: {title}',
    { title: '$& {game} @everyone', game: null },
    undefined,
    `@here Ana plays : $& {game} ＠everyone\n${url}`,
  ],
  ['a mention', '{game}!', { game: 'Chess' }, '@Night owls', `@Night owls Chess!\n${url}`],
  ['a long title', '{title}', { title: `${'x'.repeat(999)}😀` }, undefined, 'x'.repeat(999)],
])('an alert with %s', (_, message, about, mention, text) => {
  expect(liveAlertText(message, { channelName: 'Ana', url, ...about }, mention)).toBe(text);
});

test.each([
  ['twitch', 'https://www.twitch.tv/ana_floats', true],
  ['twitch', 'https://www.twitch.tv/Ana', false],
  ['twitch', 'https://www.twitch.tv/ana/', false],
  ['twitch', 'https://www.twitch.tv/videos/ana', false],
  ['twitch', 'https://www.twitch.tv.evil.example/ana', false],
  ['twitch', 'https://kick.com/ana', false],
  ['kick', 'https://kick.com/ana-b', true],
  ['kick', 'http://kick.com/ana-b', false],
  ['youtube', 'https://www.youtube.com/watch?v=a-B_c012345', true],
  ['youtube', 'https://www.youtube.com/watch?v=a-B_c012345&t=9', false],
  ['youtube', 'https://www.youtube.com/watch?v=a-B_c012345\n', false],
])('a card of %s with %j leads there: %s', (site, address, leads) => {
  expect(isCardUrl({ site, url: address })).toBe(leads);
});

test('only a whole address at the end is left out of an alert', () => {
  // After the usual body come an address one character short, one with a word behind it, and one
  // without a line break in front.
  const bodies = [`Ana is live\n${url}`, `Ana is live\n${url.slice(0, -1)}`, `Ana\n${url} now`, url];
  expect(bodies.map((body) => liveAlertBody(body, { url }))).toEqual(['Ana is live', ...bodies.slice(1)]);
});
