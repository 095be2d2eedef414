/*
 * Checks that an event card turns live at the very start, and offers the voice button as soon as a
 * timeout ends.
 */
import { act, render, screen } from '@testing-library/react-native';
import type { CommunityEvent, ConstellationDetail } from '@/core/constellationRecords';
import { EventCard } from './EventCard';

afterEach(() => jest.useRealTimers());

test('whoever waits for an event can join it from its first second on, unless they are timed out', () => {
  // Ten seconds before the start, and fifteen before the timeout ends.
  jest.useFakeTimers({ now: Date.parse('2030-05-01T18:59:50Z') });
  const event = { startsAt: '2030-05-01T19:00:00Z', title: 'Soup', voiceNebulaId: 'v', faces: [], going: 0 };
  const me = { timedOutUntil: '2030-05-01T19:00:05Z' };
  const c = { nebulas: [{ id: 'v', name: 'Campfire' }], voice: [], me };
  render(
    <EventCard
      event={event as unknown as CommunityEvent}
      c={c as unknown as ConstellationDetail}
      onJoinVoice={() => {}}
    />,
  );
  expect(screen.getByText('Starts in 1 min')).toBeTruthy();
  // Ten seconds are less than the card's 30-second clock, so the change must come from the start
  // time itself. The button is still missing for five seconds more.
  act(() => jest.advanceTimersByTime(10_000));
  expect(screen.getByText('Happening now')).toBeTruthy();
  expect(screen.queryByText('Join Campfire')).toBeNull();
  act(() => jest.advanceTimersByTime(5000));
  expect(screen.getByText('Join Campfire')).toBeTruthy();
});
