import { liveAlertText, parseChannel } from './liveAlerts';

const ID = `UC${'aB3_-'.repeat(4)}xy`;

test.each([
  ['twitch', ' HTTPS://www.Twitch.tv/Some_One?x=1 ', { login: 'some_one' }],
  ['twitch', 'm.twitch.tv/someone/videos', { login: 'someone' }],
  ['twitch', 'someone', { login: 'someone' }],
  ['twitch', 'twitch.tv', null],
  ['twitch', 'x', null],
  ['twitch', 'some-one', null],
  ['twitch', 'someone else', null],
  ['kick', 'kick.com/Some-One#top', { login: 'some-one' }],
  ['kick', 'twitch.tv/someone', null],
  ['youtube', `https://www.youtube.com/channel/${ID}/videos`, { youtubeId: ID }],
  ['youtube', ID, { youtubeId: ID }],
  ['youtube', ID.slice(0, -1), null],
  ['youtube', 'youtube.com/@Some.One', { handle: 'Some.One' }],
  ['youtube', '@Some.One?x', { handle: 'Some.One' }],
  ['youtube', '@ab', null],
  ['youtube', 'someone', null],
] as const)('on %s, %j', (site, typed, channel) => {
  expect(parseChannel(site, typed)).toEqual(channel);
});

const url = 'https://kick.com/ana';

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
