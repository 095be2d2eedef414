/*
 * Checks with a fake clock that `endMutes` clears `mutedUntil` in chats and nebulas alike. It is
 * started before either store is filled, so the later changes have to set its timer.
 */
import type { ConstellationDetail } from '../constellationRecords';
import type { Conversation } from '../records';
import { setConversations } from './chats';
import { putDetail } from './constellationDetails';
import { useCx } from './constellations';
import { endMutes } from './endedMutes';
import { useStore } from './store';

test('a mute is over when its time has come, by day and by night', () => {
  // This comes first, as the end times and the timers must run on the same fake clock.
  jest.useFakeTimers();
  const inMinutes = (minutes: number) => new Date(Date.now() + minutes * 60_000).toISOString();
  const muted = () =>
    [
      ...Object.values(useStore.getState().conversations),
      ...Object.values(useCx.getState().details).flatMap(({ nebulas }) => nebulas),
    ].flatMap(({ id, mutedUntil }) => (mutedUntil ? [id] : []));

  endMutes();
  const chats = { family: inMinutes(1), work: inMinutes(3), loud: null };
  setConversations(
    Object.entries(chats).map(
      ([id, mutedUntil]) => ({ id, mutedUntil, members: [] }) as unknown as Conversation,
    ),
  );
  const nebulas = [{ id: 'lounge', conversationId: 'l', mutedUntil: inMinutes(2) }];
  putDetail({ id: 'cx', members: [], nebulas } as unknown as ConstellationDetail);
  expect(muted()).toEqual(['family', 'work', 'lounge']);
  // After 61 seconds only `family`, at one minute, is over.
  jest.advanceTimersByTime(61_000);
  expect(muted()).toEqual(['work', 'lounge']);
  // At 181 seconds in all, `lounge` (120) and `work` (180) have both ended, so the timer must have
  // been set again in between.
  jest.advanceTimersByTime(120_000);
  expect(muted()).toEqual([]);
});
