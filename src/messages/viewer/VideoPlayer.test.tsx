/*
 * Runs the player against a replaced expo-video, whose status changes are sent by hand. Each test
 * renders the player in a LayerRoot, sends statuses through become, and then checks which address
 * was played last, what is on the screen, or whether the player was paused.
 */
import { act, fireEvent, render, screen } from '@testing-library/react-native';
import { ActivityIndicator } from 'react-native';
import { useCall } from '@/calls/engine/useCall';
import { keepLocalFile } from '@/core/localFiles';
import type { Call } from '@/core/records';
import { LayerRoot } from '@/ui/layers';
import { VideoPlayer } from './VideoPlayer';

/**
 * The mock prefix is needed: Jest lifts jest.mock above the other code and lets its factory use
 * outer variables if their names begin that way.
 */
const mockListeners = new Set<(event: { status: string }) => void>();
const mockPause = jest.fn();
const mockPlayed: string[] = [];
jest.mock('expo-video', () => ({
  VideoView: () => null,
  useVideoPlayer(source: { uri: string }) {
    // Noted on each render, so the tests look at the last entry and not at the count.
    mockPlayed.push(source.uri);
    return {
      status: 'loading',
      pause: mockPause,
      addListener(_: string, hear: (event: { status: string }) => void) {
        mockListeners.add(hear);
        return { remove: () => mockListeners.delete(hear) };
      },
    };
  },
}));
const become = (status: string) =>
  act(() => {
    // Goes through a copy, as a listener may be removed or added while the statuses are handed
    // out.
    for (const hear of [...mockListeners]) hear({ status });
  });

test('my own video is played from the server once its file has left the phone', () => {
  keepLocalFile('mine', 'file:///cache/cat.mp4');
  const attachment = { id: 'mine', kind: 'video', name: 'cat.mp4', size: 1 } as const;
  render(
    <LayerRoot>
      <VideoPlayer conversationId="chat" attachment={attachment} onClose={() => {}} />
    </LayerRoot>,
  );
  expect(mockPlayed.at(-1)).toBe('file:///cache/cat.mp4');
  become('error');
  // The first failure costs the local file and not the video: no message appears, and the next
  // source is the server's.
  expect(screen.queryByText("This video can't be played.")).toBeNull();
  expect(mockPlayed.at(-1)).toMatch(/mine\/video$/);
});

test('on a phone, too, a video that cannot be played says so and can be tried again, and none plays over a ringing call', () => {
  const attachment = { id: 'v', kind: 'video', name: 'cat.mp4', size: 1 } as const;
  render(
    <LayerRoot>
      <VideoPlayer conversationId="chat" attachment={attachment} onClose={() => {}} />
    </LayerRoot>,
  );
  const waits = () => screen.UNSAFE_queryByType(ActivityIndicator) !== null;
  expect(waits()).toBe(true);
  // No file was kept for this id, so there is nothing to fall back on and the failure shows at
  // once.
  become('error');
  expect(screen.getByText("This video can't be played.")).toBeOnTheScreen();
  fireEvent.press(screen.getByRole('button', { name: 'Try again' }));
  expect(waits()).toBe(true);
  become('readyToPlay');
  expect(waits()).toBe(false);
  // At its end.
  become('idle');
  expect(waits()).toBe(false);

  expect(mockPause).not.toHaveBeenCalled();
  // A change in the call store alone has to reach the player; the check before it shows that
  // nothing had paused it until then.
  act(() => useCall.setState({ incoming: { call: {} as Call, caller: null } }));
  expect(mockPause).toHaveBeenCalledTimes(1);
});
