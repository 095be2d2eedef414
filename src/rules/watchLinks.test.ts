/*
 * Feeds typed text to watchLinkFrom and compares the site, video id, live flag and start in
 * seconds. Each id found must also pass isWatchVideoId, so the two have to agree on the form of
 * ids. The second table holds text that must give null, such as a link with words before it or a
 * site's own page.
 */
import { isWatchVideoId, watchLinkFrom } from './watchLinks';

const ID = 'dQw4w9WgXc_';

// A start of 1h2m3s is 3600 + 120 + 3 = 3723 seconds, and a huge one is held at 86400, a day. An
// empty t still wins over start=5 and gives 0.
test.each([
  [ID, 'youtube', ID, 0],
  [` https://www.youtube.com/watch?v=${ID}&v=aaaaaaaaaaa&t=1h2m3s `, 'youtube', ID, 3723],
  [`WWW.YouTube.com:443/shorts/${ID}?t=99999999`, 'youtube', ID, 86400],
  [`youtu.be/${ID}?t=abc`, 'youtube', ID, 0],
  [`youtu.be/${ID}?t=&start=5`, 'youtube', ID, 0],
  [`youtu.be/${ID}?t=1h30`, 'youtube', ID, 0],
  [`https://m.youtube.com/live/${ID}?start=5`, 'youtube', ID, 5],
  [`https://www.youtube-nocookie.com/embed/${ID}#t=90s&x`, 'youtube', ID, 90],
  ['https://www.twitch.tv/videos/123456789?t=5m', 'twitch', 'v123456789', 300],
  ['https://m.twitch.tv/someone/v/123456', 'twitch', 'v123456', 0],
  ['https://twitch.tv/Some_One?t=90', 'twitch', 'c:some_one', 0],
  ['https://player.twitch.tv/?video=v123456&channel=x', 'twitch', 'v123456', 0],
  ['https://player.twitch.tv/?channel=Directory', 'twitch', 'c:directory', 0],
  ['https://kick.com/Some-One', 'kick', 'c:some-one', 0],
  ['https://vimeo.com/channels/staff/123456/0123456789', 'vimeo', '123456:0123456789', 0],
  ['https://vimeo.com/123456/ABCDEF0123#t=5s', 'vimeo', '123456', 5],
  ['https://player.vimeo.com/video/123456?h=abcdef', 'vimeo', '123456:abcdef', 0],
  ['https://www.dailymotion.com/video/X8abcd_a-title?start=7', 'dailymotion', 'x8abcd', 7],
  ['https://geo.dailymotion.com/player/x1.html?video=x8abcd', 'dailymotion', 'x8abcd', 0],
  ['dai.ly/x8abcd', 'dailymotion', 'x8abcd', 0],
])('%s', (text, site, videoId, start) => {
  // Channel ids begin with "c:" and video ids don't, so the expected live flag is read from the
  // id.
  expect(watchLinkFrom(text)).toEqual({ site, videoId, live: videoId.startsWith('c:'), start });
  expect(isWatchVideoId(site, videoId)).toBe(true);
});

// The host "constructor" is also a property that plain objects inherit, so a bare lookup by host
// in one would find something.
test.each([
  '',
  `${ID}x`,
  `look https://youtu.be/${ID}`,
  `https://youtu.be/${ID}?${'x'.repeat(500)}`,
  `https://example.com/watch?v=${ID}`,
  `ftp://youtu.be/${ID}`,
  'https://youtube.com/@someone',
  'https://twitch.tv/Directory',
  'https://twitch.tv/someone/clips',
  'https://twitch.tv/videos/1234',
  'https://kick.com/someone/clips',
  'https://kick.com/a',
  'https://kick.com/terms-of-service',
  'https://vimeo.com/about',
  'https://player.vimeo.com/123456',
  'https://dailymotion.com/x8abcd',
  'https://constructor/x',
])('no video in %j', (text) => {
  expect(watchLinkFrom(text)).toBeNull();
});
