/*
 * Feeds scripted player reports to the sync step and compares the status and commands that come
 * back. The steps of one player share a memory, so an expectation depends on the steps before it,
 * and the gaps in seconds are part of the test. Server and device time are equal here: with the
 * default state, which is at second 100 at START, a step at n seconds has its target at 100 + n.
 * The server clock is tested apart from this, with fake timers.
 */
import type { PlayerReport } from './watchState';
import { newSyncMemory, noteWatchChange, ServerClock, watchSyncStep } from './watchSync';

const START = 1_900_000_000_000;

type Shared = Parameters<typeof watchSyncStep>[0];

const shared = (change: Partial<Shared> = {}): Shared => ({
  live: false,
  playing: true,
  position: 100,
  at: START,
  durationSec: 600,
  ...change,
});

/** One player through several steps: each gives the status and the commands, in short. */
function player(state = shared(), options?: { neverMute: boolean }) {
  const memory = newSyncMemory();
  const step = (seconds: number, report: Partial<PlayerReport>) => {
    const now = START + seconds * 1000;
    const full: PlayerReport = { state: 'playing', time: 0, duration: 600, muted: false, ...report };
    const { commands, status } = watchSyncStep(state, now, full, memory, now, options);
    // Rounded to tenths, so that floating-point remainders don't decide the comparison.
    const sent = commands.map((command) =>
      command.cmd === 'seek' ? `seek ${Math.round(command.to * 10) / 10}` : command.cmd,
    );
    return [status, ...sent].join(' ');
  };
  return { memory, step };
}

test('a running player is moved only when it is far off, and not twice at once', () => {
  const { step } = player();
  expect(step(0, { time: 99 })).toBe('sync');
  // The target is 101 and the player 2 s behind, over the 1.2 s allowed, so it is sent 0.4 s past
  // the target. Two seconds later the next seek still has to wait, as 2.5 s must pass; at 4 s the
  // player is ahead and gets the bare target.
  expect(step(1, { time: 99 })).toBe('catching seek 101.4');
  expect(step(3, { time: 99.5 })).toBe('catching');
  expect(step(4, { time: 110 })).toBe('catching seek 104');
});

test('a player whose time moves on runs, whatever it calls itself', () => {
  const { step } = player();
  expect(step(0, { state: 'paused', time: 100 })).toBe('catching play');
  expect(step(0.5, { state: 'buffering', time: 100.5 })).toBe('sync');
  // An unchanged time keeps the verdict of the step before, which was moving.
  expect(step(1, { state: 'unstarted', time: 100.5 })).toBe('sync');
  // "Paused" outweighs the moving time. No play is sent, since exactly 1.5 s after the last one
  // isn't yet more than 1.5 s.
  expect(step(1.5, { state: 'paused', time: 101 })).toBe('catching');
  // A leap isn't running.
  expect(step(2, { state: 'cued', time: 110 })).toBe('catching seek 102 play');
});

// While buffering, the drift must exceed 5 s and the last seek be over 4 s old. At 0 s the drift
// is 3 s; at 4 s the last seek is 3 s old, at 6 s it is 5 s old.
test('a buffering player is left alone unless it is very far off', () => {
  const { step } = player();
  expect(step(0, { state: 'buffering', time: 97 })).toBe('catching');
  expect(step(1, { state: 'buffering', time: 94 })).toBe('catching seek 101');
  expect(step(4, { state: 'buffering', time: 94 })).toBe('catching');
  expect(step(6, { state: 'buffering', time: 94 })).toBe('catching seek 106');
});

test('a player that will not start is muted once, then needs a tap', () => {
  const { step } = player(shared({ position: 0 }));
  const stuck = { state: 'unstarted', time: 0 } as const;
  expect(step(0, stuck)).toBe('catching play');
  expect(step(1, stuck)).toBe('catching');
  // The player is 2 s behind by now, but one that is unstarted at time 0 isn't sought, just told
  // to play.
  expect(step(2, stuck)).toBe('catching play');
  // The third try mutes. The status is "blocked" until a report says that the player is muted,
  // which happens at 8 s.
  expect(step(4, stuck)).toBe('blocked volume play');
  expect(step(6, stuck)).toBe('blocked play');
  expect(step(8, { ...stuck, muted: true })).toBe('catching play');
  expect(step(10, { state: 'playing', time: 10, muted: true })).toBe('sync');
  // Running at 10 s set the tries back to zero, so this is a first try again and mutes nothing.
  expect(step(12, { state: 'paused', time: 12 })).toBe('catching play');
});

test('a player that may not be muted is blocked after eight tries', () => {
  const { step } = player(shared(), { neverMute: true });
  // Steps 2 s apart get past the wait of 1.5 s, so each one counts as a try.
  const seen = Array.from({ length: 8 }, (_, at) => step(at * 2, { state: 'unstarted' }));
  expect(seen).toEqual([...Array(7).fill('catching play'), 'blocked play']);
});

test('a paused video is paused at once, then set to the same place', () => {
  const { step } = player(shared({ playing: false }));
  expect(step(0, { time: 100.4 })).toBe('paused pause');
  // The pause was sent 0.5 s ago and isn't repeated within a second, but 0.9 s off is over the 0.5
  // s allowed. At 1.2 s it is the other way round: the pause is due again and the seek too recent.
  expect(step(0.5, { time: 100.9 })).toBe('paused seek 100');
  expect(step(1.2, { time: 101.5 })).toBe('paused pause');
  expect(step(2, { state: 'cued', time: 0 })).toBe('paused seek 100 pause');
  expect(step(2.5, { state: 'paused', time: 100.4 })).toBe('paused');
});

test('somebody’s action is followed at once and more exactly', () => {
  const { step, memory } = player();
  expect(step(0, { time: 90 })).toBe('catching seek 100.4');
  noteWatchChange(memory, { last: { userId: 'x', action: 'seek' } });
  // 0.4 s behind is fine for an ordinary step but over the 0.3 s of a forced one, which seeks to
  // 100.5 + 0.2. The wait after the last seek is void too.
  expect(step(0.5, { time: 100.1 })).toBe('catching seek 100.7');
  expect(step(1, { time: 100.6 })).toBe('sync');
  // A change of control moves nothing, so the same 0.4 s is let pass.
  noteWatchChange(memory, { last: { userId: 'x', action: 'control' } });
  expect(step(1.5, { time: 101.1 })).toBe('sync');
});

test('a live stream is played and paused, never moved', () => {
  const live = player(shared({ live: true, durationSec: null }));
  expect(live.step(0, { state: 'paused', time: 5000 })).toBe('catching play');
  expect(live.step(2, { time: 5000 })).toBe('sync');
  const held = player(shared({ live: true, playing: false }));
  expect(held.step(0, { time: 5000 })).toBe('paused pause');
  expect(held.step(0.5, { time: 5000 })).toBe('paused');
});

test('at its end a video runs out by itself', () => {
  const state = shared({ position: 590 });
  // The target 599.8 is within 0.25 s of the end, and a player at 598 may run out, being past
  // 597.5. At 590 it is too far back and gets paused.
  expect(player(state).step(9.8, { time: 598 })).toBe('ended');
  expect(player(state).step(9.8, { time: 590 })).toBe('ended pause');
  expect(player(state).step(60, { state: 'ended', time: 600 })).toBe('ended');
  // The target is 598.2: a player that reports "ended" is believed from 2 s before the end.
  expect(player(state).step(8.2, { state: 'ended', time: 600 })).toBe('ended');
  // A length that only the player knows.
  expect(player(shared({ position: 590, durationSec: null })).step(14, { time: 599 })).toBe('ended pause');
  // With no length from either side there is no end to reach, and 604 is just the target.
  expect(player(shared({ position: 590, durationSec: null })).step(14, { time: 604, duration: 0 })).toBe(
    'sync',
  );
});

test('the server clock keeps the largest offset for a minute', () => {
  jest.useFakeTimers({ now: START });
  const clock = new ServerClock();
  const ahead = () => clock.now() - Date.now();
  expect(ahead()).toBe(0);
  clock.note(START - 500);
  expect(ahead()).toBe(-500);
  // The request is taken to be answered midway, at START - 200, which makes the offset 1200.
  clock.note(START + 1000, START - 400);
  expect(ahead()).toBe(1200);
  jest.setSystemTime(START + 60_000);
  // Exactly 60 seconds after the offset was set it still holds; one millisecond later a smaller
  // one replaces it.
  clock.note(START + 60_000 + 300);
  expect(ahead()).toBe(1200);
  jest.setSystemTime(START + 60_001);
  clock.note(START + 60_001 + 300);
  expect(ahead()).toBe(300);
  jest.useRealTimers();
});
