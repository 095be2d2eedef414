/*
 * Checks what the cleaners of watch messages keep, repair or refuse, and the exact wording of the
 * lines made for people. A well-formed raw state is spread into the cases with small changes, so a
 * failure points at the changed fields. A bad title, length or last action is expected to fall
 * back, while a bad id, site, position or control makes the state null.
 */
import {
  cleanWatchReaction,
  cleanWatchState,
  cleanWatchUpdate,
  type PlayerReport,
  videoTime,
  watchActionText,
  watchDiagText,
  watchErrorText,
} from './watchState';

/**
 * Ends in a capital A: ids match in either case and come back as they were.
 */
const CALL = '0a1b2c3d-0000-4000-8000-00000000000A';
const ME = '0a1b2c3d-0000-4000-8000-000000000001';

/**
 * Has no site, so it counts as YouTube and its id must have eleven characters.
 */
const raw = {
  callId: CALL,
  videoId: 'dQw4w9WgXcQ',
  title: 'A film',
  startedBy: ME,
  control: 'everyone',
  playing: true,
  position: 12.5,
  at: 1_900_000_000_000,
  seq: 3,
  secret: 'x',
};

test('a state keeps its own fields and no others', () => {
  const { secret, ...known } = raw;
  const derived = { site: 'youtube', live: false, channel: null, durationSec: null, last: null };
  expect(cleanWatchState(raw)).toEqual({ ...known, ...derived });
});

// Pairs of a change and the part of the result it leads to; the other fields aren't compared. A
// position of 172800 is exactly 48 hours and passes, while a length one second above that turns to
// null without costing the state. A `live` of 1 isn't taken for true.
test.each([
  [{ live: true }, { live: false }],
  [
    { position: 172800, durationSec: 172801 },
    { position: 172800, durationSec: null },
  ],
  [{ title: 'a'.repeat(200) }, { title: 'a'.repeat(120) }],
  [{ title: '' }, { title: '' }],
  [
    { title: undefined, site: 'twitch', videoId: 'c:abc', live: true },
    { title: 'Twitch stream', live: true },
  ],
  [
    { title: undefined, site: 'twitch', videoId: 'v12345', live: 1 },
    { title: 'Twitch video', live: false },
  ],
  [
    { title: undefined, site: 'kick', videoId: 'c:abc' },
    { title: 'Kick stream', live: true },
  ],
  [{ title: null, site: 'vimeo', videoId: '12345' }, { title: 'Vimeo video' }],
  [{ last: { userId: ME, action: 'explode' } }, { last: null }],
  [{ last: { userId: ME, action: 'back', x: 1 } }, { last: { userId: ME, action: 'back' } }],
])('a state with %j', (change, expected) => {
  expect(cleanWatchState({ ...raw, ...change })).toMatchObject(expected);
});

// Null isn't replaced by the default site as undefined would be, "constructor" is a name that
// plain objects inherit, and the Vimeo case fails because the id has YouTube's form. The position
// is half a second over the limit.
test.each([
  { callId: 'call-1' },
  { site: null },
  { site: 'constructor' },
  { site: 'vimeo' },
  { control: 'nobody' },
  { playing: 1 },
  { position: 172800.5 },
  { position: '12' },
  { at: Number.NaN },
  { seq: -1 },
])('no state with %j', (change) => {
  expect(cleanWatchState({ ...raw, ...change })).toBeNull();
});

test('an update says what is watched, or that watching has stopped', () => {
  const stopped = { callId: CALL, watch: null, serverNow: 5 };
  expect(cleanWatchUpdate(stopped)).toEqual(stopped);
  expect(cleanWatchUpdate({ ...stopped, watch: raw })?.watch?.title).toBe('A film');
  // This state is valid by itself but belongs to another call.
  expect(cleanWatchUpdate({ ...stopped, watch: { ...raw, callId: ME } })).toBeNull();
  // Only an explicit null says that watching has stopped; a missing `watch` refuses the update.
  expect(cleanWatchUpdate({ callId: CALL, serverNow: 5 })).toBeNull();
  expect(cleanWatchUpdate(null)).toBeNull();
});

test('a reaction needs a known kind and a short id', () => {
  const reaction = { callId: CALL, userId: ME, reaction: 'wow', id: '' };
  expect(cleanWatchReaction({ ...reaction, more: 1 })).toEqual(reaction);
  // One character over the limit of 64; the empty id above passes.
  expect(cleanWatchReaction({ ...reaction, id: 'x'.repeat(65) })).toBeNull();
  expect(cleanWatchReaction({ ...reaction, reaction: 'toString' })).toBeNull();
});

// The position 3725.7 is floored to 3725 seconds, 1 h 2 min 5 s, and shows up in the seek line
// alone.
test.each([
  ['seek', 'everyone', 'Kim', 'Kim skipped to 1:02:05'],
  ['back', 'everyone', 'You', 'You went back 10 seconds'],
  ['control', 'everyone', 'You', 'You let everyone pause and skip'],
  ['control', 'starter', 'You', 'Only you can pause and skip now'],
  ['control', 'starter', 'Kim', 'Only Kim can pause and skip now'],
] as const)('%s with control by %s', (action, control, who, text) => {
  expect(watchActionText({ last: { userId: ME, action }, control, position: 3725.7 }, who)).toBe(text);
});

test('clock times of a video', () => {
  // 65.9 is cut to 65, not rounded to 66; 4000 is 3600 + 6 × 60 + 40.
  const times = [0, 65.9, 3600, 4000, -5, Number.NaN].map(videoTime);
  expect(times).toEqual(['0:00', '1:05', '1:00:00', '1:06:40', '0:00', '0:00']);
});

test.each([
  ['150', 'youtube', "This video can't be played outside YouTube."],
  [999, 'vimeo', "This video couldn't be played here."],
  [999, undefined, "YouTube couldn't play this video."],
  ['noload', 'kick', "Kick didn't load here."],
  ['noload', 'other', "The video site didn't load here."],
])('player error %s of %s', (code, site, text) => {
  expect(watchErrorText(code, site)).toBe(text);
});

test('the diagnostics line', () => {
  // A duration of 0 means unknown, so the lines made from this report lack the "of" part.
  const report: PlayerReport = { state: 'playing', time: 12.34, duration: 0, muted: false };
  expect(watchDiagText(null, false, report)).toBe('player: not ready · no word from the player page yet');
  expect(watchDiagText({ since: 4 }, true, report)).toBe(
    'player: ready (?) · nothing from YouTube in 4 s · listening sent 0× · state playing, 12.3 s',
  );
  // An `ago` of 0 still counts as having heard something, and 99.5 s is rounded to 100.
  const diag = { site: 'kick', mode: 'embed', from: 'time', ago: 0, count: 7, listens: 2, reloads: 1 };
  expect(watchDiagText(diag, true, { ...report, duration: 99.5 })).toBe(
    'player: ready (embed) · Kick last said "time" 0 s ago (7 messages) · listening sent 2× · reloaded 1× · state playing, 12.3 s of 100 s',
  );
});
