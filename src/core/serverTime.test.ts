/*
 * Checks, under three settings of the device's clock, that closing, mutes and time-outs follow the
 * server's time. Each case first feeds `noteServerTime`, since the offset it sets is module state
 * that outlives the case before.
 */
import { isClosed } from '@/rules';
import type { ConstellationDetail } from './constellationRecords';
import type { Conversation } from './records';
import { cantPost } from './roles';
import { noteServerTime } from './serverTime';
import { unreadTotal } from './stores/chatList';
import { nowAfter } from './stores/messages';

const HOUR = 3_600_000;

/**
 * What is added to this device's time to get the server's: a clock three hours ahead needs minus
 * three.
 */
const CLOCKS: [string, number][] = [
  ['right', 0],
  ['three hours ahead', -3 * HOUR],
  ['three hours behind', 3 * HOUR],
];

test.each(CLOCKS)('a chat that I close comes back with the next message: the clock here is %s', (_, away) => {
  const now = Date.now() + away;
  noteServerTime(new Date(now).toUTCString());
  const closedAt = nowAfter(null);
  const writtenAt = (ms: number) => ({ createdAt: new Date(now + ms).toISOString() });
  // `toUTCString` drops the milliseconds, so a minute either way leaves ample room for that.
  expect(isClosed({ closedAt, lastMessage: writtenAt(-60_000) })).toBe(true);
  expect(isClosed({ closedAt, lastMessage: writtenAt(60_000) })).toBe(false);
});

test.each(CLOCKS)(
  'what is muted or timed out until a time of the server’s ends then: the clock here is %s',
  (_, away) => {
    const now = Date.now() + away;
    noteServerTime(new Date(now).toUTCString());
    const after = (ms: number) => new Date(now + ms).toISOString();
    const unread = (ms: number) =>
      unreadTotal([{ mutedUntil: after(ms), unreadCount: 4, mentionCount: 1 } as Conversation]);
    // While muted, the chat counts only its 1 mention; an hour after the mute ended, all 4 unread.
    expect([unread(HOUR), unread(-HOUR)]).toEqual([1, 4]);
    const isBlocked = (ms: number) =>
      cantPost({ me: { timedOutUntil: after(ms) }, roles: [] } as unknown as ConstellationDetail, {
        readOnly: false,
        name: 'garden',
      }) !== null;
    expect([isBlocked(HOUR), isBlocked(-HOUR)]).toEqual([true, false]);
  },
);
