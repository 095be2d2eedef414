/*
 * Renders the whole watch screen with five people in a call and checks what can be read, pressed
 * and sent. The stores it touches live outside the component, so the tests set them directly, and
 * time passes only when a test calls `pass`. Changes by others are played by rendering again with
 * a changed watch state, since what is there at first counts as old.
 */
import { act, fireEvent, render, screen } from '@testing-library/react-native';
import type { WatchState } from '@/core/records';
import { useSession } from '@/core/session';
import { useStore } from '@/core/stores/store';
import { person, sharedVideo } from '../../../test/records';
import { type CallTile, useCall } from '../engine/useCall';
import { useWatchStore } from './useWatchStore';
import { WatchScreen } from './WatchScreen';

jest.mock('expo-router', () => ({ useIsFocused: () => true }));

const ANA = person('ana', 'Ana Lee');
/**
 * Everybody is speaking, me included, so a test on who gets named depends on the order here and on
 * who is local.
 */
const tiles = ['me', 'ana', 'ben', 'cleo', 'dag'].map(
  (userId): CallTile => ({
    userId,
    local: userId === 'me',
    camera: null,
    screen: null,
    micMuted: userId === 'me',
    speaking: true,
  }),
);

/**
 * Starts from the same shared video each time; a test names only the fields that matter to it.
 * Passed to `rerender`, it updates the mounted screen instead of starting another.
 */
const shown = (change: Partial<WatchState> = {}, mode: 'portrait' | 'full' = 'portrait') => (
  <WatchScreen
    watch={{ ...sharedVideo, ...change }}
    meId="me"
    people={(id) => (id === 'ana' ? ANA : person(id, `${id} Lee`))}
    tiles={tiles}
    conversationId="chat"
    top={0}
    bottom={0}
    mode={mode}
  />
);

beforeEach(() => jest.useFakeTimers());
afterEach(() => jest.useRealTimers());
/**
 * Wrapped in `act`, so the state that the timers set is rendered before the next line looks.
 */
const pass = (ms: number) => act(() => jest.advanceTimersByTime(ms));

test('who may not steer is told so for a moment, and nothing is sent', () => {
  useWatchStore.setState({ callId: 'call' });
  render(shown());
  const sent = jest.spyOn(globalThis, 'fetch');
  fireEvent.press(screen.getByLabelText('Pause for everyone'));
  expect(screen.getByText('Only Ana can pause and skip this video.')).toBeTruthy();
  expect(sent).not.toHaveBeenCalled();
  // Just past the 3500 ms for which a caption stays.
  pass(3600);
  expect(screen.queryByText('Only Ana can pause and skip this video.')).toBeNull();
  expect(screen.queryByText('Stop watching')).toBeNull();
});

test('whoever pauses at the same time as somebody else doesn’t start the video again', () => {
  useWatchStore.setState({ callId: 'call' });
  useStore.setState({ connected: true });
  useSession.setState({ token: 'mine' });
  // The answer never comes, so nothing that would follow it can change what is checked here.
  const sent = jest.spyOn(globalThis, 'fetch').mockReturnValue(new Promise(() => {}));
  render(shown({ control: 'everyone', playing: true }));
  const press = () => fireEvent.press(screen.getAllByLabelText('Play for everyone')[0] as never);
  // Other requests may go through the same `fetch`, so only those that steer are counted.
  const steered = () => sent.mock.calls.filter(([url]) => String(url).includes('/watch/control'));
  // The pause of somebody else arrives, and the button turns to Play. A press right after it was
  // meant to pause, so it must send nothing.
  screen.rerender(shown({ control: 'everyone', playing: false }));
  press();
  expect(steered()).toEqual([]);
  pass(400);
  press();
  expect(steered()).toHaveLength(1);
  sent.mockRestore();
  useSession.setState({ token: null });
  useStore.setState({ connected: false });
});

test('what others do is said once, but not what was there at first, nor another video', () => {
  render(shown());
  expect(screen.queryByText(/Ana started/)).toBeNull();
  // A new `seq` is what makes it news; a changed `last` alone would not be said.
  screen.rerender(shown({ seq: 8, last: { userId: 'ana', action: 'forward' } }));
  expect(screen.getByText('Ana skipped ahead 10 seconds')).toBeTruthy();
  pass(3600);
  expect(screen.queryByText(/skipped/)).toBeNull();
  // The action `change` is left out of the captions, though its `seq` is new as well.
  screen.rerender(shown({ seq: 9, last: { userId: 'ana', action: 'change' } }));
  expect(screen.queryByText(/Ana changed/)).toBeNull();
});

test('a live stream has nothing to skip, and three of those who talk are named over a full screen', () => {
  render(shown({ live: true, durationSec: null }, 'full'));
  expect(screen.getByText('● LIVE')).toBeTruthy();
  expect(screen.queryByLabelText(/10 seconds|Where in the video/)).toBeNull();
  // Ana, ben and cleo are the first three who aren't me; dag speaks too, but is the fourth.
  for (const name of ['Ana', 'ben', 'cleo']) expect(screen.getByText(name)).toBeTruthy();
  expect(screen.queryByText('dag')).toBeNull();
  pass(3600);
  expect(screen.getByLabelText('Show video controls')).toBeTruthy();
  expect(screen.queryByLabelText('Pause for everyone')).toBeNull();
});

test('over a full screen, too, one reads that the others are out of reach', () => {
  useCall.setState({ lostAt: Date.now() });
  render(shown({}, 'full'));
  expect(screen.getByText('Ana')).toBeTruthy();
  pass(3600);
  expect(screen.getByText('Reconnecting…')).toBeTruthy();
  expect(screen.queryByText('Ana')).toBeNull();
  // Set back within the test, as the call store outlives the rendered screen.
  act(() => useCall.setState({ lostAt: null }));
  expect(screen.getByText('Ana')).toBeTruthy();
});

test('what friends write below the video is read there', () => {
  render(shown());
  expect(useStore.getState().viewing).toBe('chat');
});
