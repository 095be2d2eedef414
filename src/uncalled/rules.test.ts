import { friendLinkText, friendLinkUrl } from '@/rules/friendLinks';
import {
  cfxConnectUrl,
  cleanCfxName,
  colorForName,
  eventIcs,
  fileSize,
  friendLinkCodeFrom,
  isConstellationAccent,
  isForumTagColor,
  isPhoneMessageSound,
  isPhoneRingtone,
  missingRule,
  mmss,
  onboardingQuestionLine,
  parseChannel,
  qrIdFrom,
  splitMatch,
  watchEnded,
} from './rules';

test.each([
  [missingRule(''), 'At least 8 characters'],
  [missingRule('        '), 'One number'],
  [missingRule('abcdefgh'), 'One number'],
  [missingRule('abcdefg1'), null],
  [missingRule('abcdef1!'), null],
  [mmss(59_400), '0:59'],
  [mmss(59_500), '1:00'],
  [mmss(75 * 60_000), '75:00'],
  [mmss(-5000), '0:00'],
  [fileSize(1023), '1023 B'],
  [fileSize(1536), '2 KB'],
  [fileSize(5 * 1024 * 1024), '5.0 MB'],
  [fileSize(10 * 1024 * 1024), '10 MB'],
  [cfxConnectUrl('abcd', 'fivem'), 'fivem://connect/cfx.re/join/abcd'],
])('%s', (shown, expected) => {
  expect(shown).toBe(expected);
});

test.each([
  ['an accent', isConstellationAccent, 'gold', ['green', 'Gold', 'constructor', null]],
  ['a tag color', isForumTagColor, 'amber', ['Amber', 'constructor', ['amber']]],
  ['a message sound', isPhoneMessageSound, 'nudge', ['chime', 7]],
  ['a ringtone', isPhoneRingtone, 'doowop', ['glowBells', null]],
])('only %s is one', (_, is, one, others) => {
  expect([one, ...others].filter(is)).toEqual([one]);
});

test('a shared video is over a little before its end', () => {
  const state = { position: 590, at: 0, playing: true, durationSec: 600 };
  expect([9700, 9750].map((time) => watchEnded(state, time))).toEqual([false, true]);
});

const ID = `${'aB3_-'.repeat(4)}xy`;

test.each([
  [` https://quivel.example/qr/${ID}?x=1 `, ID],
  [`qr-login/${ID}`, ID],
  [`qr-login/${ID}z`, null],
  [`/qr/short/qr/${ID}/`, ID],
  [ID, null],
])('scanning %j', (scanned, id) => {
  expect(qrIdFrom(scanned)).toBe(id);
});

const CODE = 'ana-aB3xY9';

test.each([
  [friendLinkUrl(CODE), CODE],
  [friendLinkText(CODE), CODE],
  [`i/${CODE}/`, CODE],
  [`Join me: https://anywhere/i/${CODE}?from=chat`, CODE],
  [`https://anywhere/register?a=1&friend=${CODE}#top`, CODE],
  [`  ${CODE} `, CODE],
  [`anywhere/i/${CODE}z`, null],
  [`anywhere/i/${CODE}.`, null],
  [`anywhere/hi/${CODE}`, null],
  [`friend=${CODE}`, null],
  [`anywhere?friend=${CODE}/`, null],
])('pasting %j', (pasted, code) => {
  expect(friendLinkCodeFrom(pasted)).toBe(code);
});

test.each([
  ['Ana Lucia', ' LUC ', ['Ana ', 'Luc', 'ia']],
  ['Ana Lucia', 'ana', ['', 'Ana', ' Lucia']],
  [' ana', 'ana', [' ', 'ana', '']],
  ['İrem Ali', 'ali', ['İrem ', 'Ali', '']],
  ['Ana Lucia', 'uci', null],
  ['Ana', ' ', null],
])('%j searched for %j', (text, search, parts) => {
  const found = splitMatch(text, search);
  expect(found && [found.before, found.match, found.after]).toEqual(parts);
});

test.each([
  ['', 'ember'],
  ['a', 'violet'],
  ['Campfire', 'green'],
])('the color of "%s"', (name, color) => expect(colorForName(name)).toBe(color));

test.each([
  [{ multi: true, required: true, answers: [1, 2, 3] }, 'Pick any · 3 answers · required'],
  [{ multi: false, required: false, answers: [1] }, 'Pick one · 1 answer'],
])('an onboarding question in short', (question, line) =>
  expect(onboardingQuestionLine(question)).toBe(line),
);

test.each([
  ['^1Los ~b~Santos', 'Los Santos'],
  ['Los\tSantos   RP\u202E ', 'LosSantos RP'],
  [`${'x'.repeat(79)}🎲`, 'x'.repeat(79)],
])('the server name %j', (name, expected) => {
  expect(cleanCfxName(name)).toBe(expected);
});

const CHANNEL = `UC${'aB3_-'.repeat(4)}xy`;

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
  ['youtube', `https://www.youtube.com/channel/${CHANNEL}/videos`, { youtubeId: CHANNEL }],
  ['youtube', CHANNEL, { youtubeId: CHANNEL }],
  ['youtube', CHANNEL.slice(0, -1), null],
  ['youtube', 'youtube.com/@Some.One', { handle: 'Some.One' }],
  ['youtube', '@Some.One?x', { handle: 'Some.One' }],
  ['youtube', '@ab', null],
  ['youtube', 'someone', null],
] as const)('on %s, %j', (site, typed, channel) => {
  expect(parseChannel(site, typed)).toEqual(channel);
});

test('a calendar file keeps every text in its line', () => {
  const startsAt = '2026-01-05T19:30:00.000Z';
  const title = 'Pizza, dips; a\\b\r\nBEGIN:VEVENT\rX';
  const escaped = 'Pizza\\, dips\\; a\\\\b\\nBEGIN:VEVENT\\nX';
  const lines = eventIcs({ id: 'e1', title, startsAt }, '').split('\r\n');
  expect(lines.filter((line) => !/^(UID|DTSTAMP):/.test(line))).toEqual([
    'BEGIN:VCALENDAR',
    'VERSION:2.0',
    'PRODID:-//Quivel//Events//EN',
    'BEGIN:VEVENT',
    'DTSTART:20260105T193000Z',
    'DTEND:20260105T223000Z',
    `SUMMARY:${escaped}`,
    'LOCATION:',
    'BEGIN:VALARM',
    'TRIGGER:-PT15M',
    'ACTION:DISPLAY',
    `DESCRIPTION:${escaped}`,
    'END:VALARM',
    'END:VEVENT',
    'END:VCALENDAR',
    '',
  ]);
  expect(() => eventIcs({ id: 'e1', title, startsAt: '?' }, '')).toThrow(RangeError);
});
