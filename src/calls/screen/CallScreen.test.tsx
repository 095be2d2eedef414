/*
 * Renders the real CallScreen and drives it through its stores, with navigation, the long list and
 * the avatars mocked. All but the last test go through openGroupCall, which fills the session,
 * people, conversation and call stores before it renders. The tests then change a store inside
 * act, so that the screen has settled before they look at labels, texts, tile heights or what the
 * mocks have recorded. The stores and the mocks' records are shared by the whole module, so a test
 * that counts something has to empty the record first if the setup may have added to it.
 */
import { act, fireEvent, render, screen, waitFor } from '@testing-library/react-native';
import { type ComponentType, createElement as mockElement } from 'react';
import { DeviceEventEmitter } from 'react-native';
import type { Call, Conversation, Friend } from '@/core/records';
import { type SessionState, useSession } from '@/core/session';
import { rememberPeople } from '@/core/stores/people';
import { useStore } from '@/core/stores/store';
import type { CallVideoTrack } from '@/platform/callVideoProps';
import { GROUP_MAX } from '@/rules';
import { LayerRoot } from '@/ui/layers';
import { chat, sharedVideo, callTile as tile } from '../../../test/records';
import { type CallTile, useCall } from '../engine/useCall';
import { useWatchStore } from '../watch/useWatchStore';
import { CallScreen } from './CallScreen';
import { TileView } from './TileView';

jest.mock('expo-router', () => ({
  ...jest.requireActual('expo-router'),
  useFocusEffect: () => {},
  useIsFocused: () => true,
}));

/**
 * Jest lifts jest.mock above these constants and lets a factory name outer variables only if they
 * begin with "mock".
 */
const mockLeave = jest.fn();
const mockOpenChat = jest.fn();
jest.mock('@/navigation', () => ({
  ...jest.requireActual('@/navigation'),
  // The arrow reads mockLeave when it's called, not when the factory runs, which may be before the
  // constant has its value.
  leaveCall: (...chats: string[]) => mockLeave(...chats),
  openCallChat: (chat: string) => mockOpenChat(chat),
}));

// Without a window the list shows nothing that can be pressed.
jest.mock('@legendapp/list/react-native', () => ({
  LegendList: ({
    data,
    extraData,
    renderItem,
  }: {
    data: { key: string }[];
    extraData: unknown;
    /**
     * Used as a component and not called as a function, so a row may have hooks of its own.
     */
    renderItem: ComponentType<{ item: unknown; index: number; extraData: unknown }>;
  }) => data.map((item, index) => mockElement(renderItem, { key: item.key, item, index, extraData })),
}));

/**
 * The user id of each Avatar render, in order. A second render of the same person adds a second
 * entry, which is how a needless redraw shows.
 */
const mockDrawn: string[] = [];
jest.mock('@/ui/avatars', () => ({
  Avatar: ({ user }: { user: { id: string } }) => {
    mockDrawn.push(user.id);
    return null;
  },
  GroupAvatar: () => null,
}));

/**
 * The id gives the names that the tests look for: 'ana' becomes "Ana Lee".
 */
const person = (id: string): Friend => ({
  id,
  username: id,
  displayName: `${id[0]?.toUpperCase()}${id.slice(1)} Lee`,
  avatarVersion: null,
  onlineAlert: false,
});

// Runs even when a test fails halfway, so fake timers can't leak into the next one.
afterEach(() => jest.useRealTimers());

/** A group that has room for two more, with Ana in the call and Ben still rung. */
function openGroupCall() {
  // The count is set apart from the three members listed below, so exactly two places are free
  // whatever GROUP_MAX is.
  const group = {
    kind: 'group',
    name: 'Hikes',
    partner: undefined,
    memberCount: GROUP_MAX - 2,
  } as Partial<Conversation>;
  const members = ['ana', 'ben', 'cleo'].map(person);
  const held = chat({ ...group, id: 'hikes', members });
  const call: Call = {
    id: 'call',
    conversationId: 'hikes',
    callerId: 'me',
    video: false,
    status: 'ongoing',
    members: [
      { userId: 'me', state: 'joined' },
      { userId: 'ana', state: 'joined' },
      { userId: 'ben', state: 'ringing' },
    ],
    createdAt: new Date().toISOString(),
    answeredAt: new Date().toISOString(),
  };
  useSession.setState({ user: { ...person('me'), restricted: false } } as Partial<SessionState>);
  rememberPeople(members);
  // Ana is a friend as well as a member in the call, so the first test can check that neither
  // makes her a row to pick. The other fields of the friends slice are kept.
  useStore.setState((s) => ({
    conversations: { hikes: held },
    friends: { ...s.friends, friends: ['dan', 'eva', 'finn', 'ana'].map(person) },
  }));
  useCall.setState({ call, tiles: [tile('me'), tile('ana')] });
  render(
    <LayerRoot>
      <CallScreen />
    </LayerRoot>,
  );
}

test('a group that is full takes in no more friends, but rings everybody who belongs to it', async () => {
  openGroupCall();
  fireEvent.press(screen.getByLabelText('Add people to call'));
  // Looks the row up anew at each use, and waits for it, since every press may change its state.
  const row = (name: string) => screen.findByRole('checkbox', { name });
  expect(await row('Ben Lee, ringing')).toBeDisabled();
  // Stands after an awaited row on purpose: before the list is there, this would pass for nothing.
  expect(screen.queryByRole('checkbox', { name: 'Ana Lee' })).toBeNull();

  // Cleo belongs to the group and takes no place, so the button says "Ring". Dan takes the first
  // of the two places and Finn can still be picked; Eva takes the second and Finn can't. Cleo's
  // row stays enabled, and once she is unpicked the button counts Dan and Eva alone.
  fireEvent.press(await row('Cleo Lee'));
  expect(screen.getByRole('button', { name: 'Ring' })).toBeEnabled();
  fireEvent.press(await row('Dan Lee'));
  expect(await row('Finn Lee')).toBeEnabled();
  fireEvent.press(await row('Eva Lee'));
  expect(screen.getByText(/^That's the most a group can have/)).toBeTruthy();
  expect(await row('Finn Lee')).toBeDisabled();
  fireEvent.press(await row('Cleo Lee'));
  expect(await row('Cleo Lee')).toBeEnabled();
  expect(screen.getByRole('button', { name: 'Add 2 people' })).toBeEnabled();

  // Cleo has come by herself. Whoever was about to press her row doesn't pick the next one.
  const cleo = { userId: 'cleo', state: 'joined' };
  await act(async () =>
    useCall.setState(({ call }) => ({ call: call && { ...call, members: [...call.members, cleo] } })),
  );
  // Dan is already picked, so a press that counted would drop him and the button would no longer
  // say 2.
  fireEvent.press(await row('Dan Lee'));
  expect(screen.getByRole('button', { name: 'Add 2 people' })).toBeEnabled();
});

test('whoever rings a group with the camera on sees whom they ring over it, and not themselves', async () => {
  openGroupCall();
  // The camera opens a moment later.
  for (const camera of [null, { sid: 'TR_me' } as CallTile['camera']]) {
    // Puts the call back to ringing and leaves my tile as the only one, first without a camera
    // track and then with one. Both passes must show the same names.
    await act(async () =>
      useCall.setState(({ call }) => ({
        call: call && { ...call, status: 'ringing', answeredAt: null },
        cameraOn: true,
        tiles: [{ ...tile('me'), local: true, camera }],
      })),
    );
    expect(screen.getAllByText('Hikes')).toHaveLength(2);
    expect(screen.queryByText('Me Lee')).toBeNull();
  }
});

test('in a call of two, one reads that the other is lost', async () => {
  openGroupCall();
  const ana = tile('ana');
  await act(async () => {
    // Kept under the id 'hikes', because the call still points there, but now with a partner.
    useStore.setState({ conversations: { hikes: chat({ id: 'hikes', partner: person('ana') }) } });
    useCall.setState({ tiles: [{ ...tile('me'), local: true }, ana] });
  });
  await act(async () => useCall.setState({ tiles: [tile('me'), { ...ana, lost: true }] }));
  expect(screen.getByText('Ana is reconnecting…')).toBeTruthy();
});

test('a call that has gone on in another chat leads there when it ends', async () => {
  openGroupCall();
  const moved = { conversationId: 'more hikes' };
  // A step of its own: the screen has to render once with the new chat to remember it. Joined with
  // the end of the call below, 'more hikes' would never be seen.
  await act(async () => useCall.setState(({ call }) => ({ call: call && { ...call, ...moved } })));
  await act(async () => useCall.setState({ call: null, tiles: [] }));
  expect(mockLeave.mock.calls).toEqual([['hikes', 'more hikes']]);
});

test('who is pinned and leaves is pinned again when they are back', async () => {
  openGroupCall();
  // Reads the height from the second entry of the tile's style list, so it depends on the order in
  // which the tile puts its styles together.
  const height = () => screen.getByLabelText('Ana Lee. Tap to pin').props.style[1].height;
  const inGrid = height();
  fireEvent.press(screen.getByLabelText('Ana Lee. Tap to pin'));
  const pinned = height();
  expect(pinned).toBeGreaterThan(inGrid);
  // Takes away only the tile. The pin is held as an id by the screen, so it finds Ana again when
  // her tile returns.
  await act(async () => useCall.setState({ tiles: [tile('me')] }));
  await act(async () => useCall.setState({ tiles: [tile('me'), tile('ana')] }));
  expect(height()).toBe(pinned);
});

test('who begins to speak is drawn again, and nobody else; nor is anybody for the clock', async () => {
  openGroupCall();
  // Opening the call has drawn everybody once, which mustn't count.
  mockDrawn.length = 0;
  await act(async () =>
    useCall.setState(({ tiles: [me] }) => ({ tiles: [me as CallTile, { ...tile('ana'), speaking: true }] })),
  );
  expect(mockDrawn).toEqual(['ana']);
  // Digs the clock's own content out of the nested text. It has to differ before the last check
  // means anything, hence the wait for real time to pass, longer than waitFor's usual second.
  const clock = () => screen.getByText(/joined ·/).props.children.props.children;
  const before = clock();
  await waitFor(() => expect(clock()).not.toEqual(before), { timeout: 3000 });
  expect(mockDrawn).toEqual(['ana']);
});

test('a screen that somebody shares is in sight once the video is over, which then stands as it did', () => {
  openGroupCall();
  const last = (action: 'play' | 'ended') => ({ ...sharedVideo, last: { userId: 'ana', action } });
  const shows = () => screen.queryAllByLabelText("Ana Lee's shared screen").length;
  act(() => useWatchStore.setState({ callId: 'call', watch: last('play') }));
  // Without a track the share is taken back.
  const share = (track?: CallVideoTrack) =>
    act(() => useCall.setState({ tiles: [tile('me'), tile('ana', { screen: track ?? null })] }));
  share({} as CallVideoTrack);
  expect(shows()).toBe(0);
  act(() => useWatchStore.setState({ watch: last('ended') }));
  expect(shows()).toBe(1);
  share();
  // The button is there only because the playing stage is back after the share. Once the video is
  // made small, another share that comes and goes must leave it small.
  fireEvent.press(screen.getByLabelText('Make the video small and see everyone'));
  share({} as CallVideoTrack);
  share();
  expect(screen.getByLabelText(/^Make the video big again/)).toBeTruthy();
});

test("whoever writes as a video is stopped doesn't press the call's buttons with the next letter", async () => {
  // Comes before the screen is rendered, so that the timers it starts are fake ones.
  jest.useFakeTimers();
  openGroupCall();
  const keyboard = (event: string, height: number) =>
    act(() => DeviceEventEmitter.emit(event, { endCoordinates: { height } }));
  // A little more than the 1000 ms for which CallScreen ignores presses after writing.
  const pass = () => act(() => jest.advanceTimersByTime(1100));
  const press = () => fireEvent.press(screen.getByLabelText('Back to chat, call keeps going'));
  act(() => useWatchStore.setState({ callId: 'call', watch: sharedVideo }));
  keyboard('keyboardDidShow', 300);
  pass();
  // The video stops while the keyboard is still up, and only then does the keyboard go. This order
  // is what starts the pause.
  act(() => useWatchStore.setState({ watch: null }));
  keyboard('keyboardDidHide', 0);
  mockLeave.mockClear();
  press();
  expect(mockLeave).not.toHaveBeenCalled();
  pass();
  press();
  expect(mockLeave).toHaveBeenCalled();
});

// The same ringing tile at two widths: 180 has room for the name and the state, 118 for "Theo"
// alone. A string has to match the whole text, so the second case fails if the state still follows
// the name.
test.each([
  ['what one does, too', 180, 'Theo · Ringing…'],
  ['the name alone where there is no room for both', 118, 'Theo'],
])('a tile tells %s', (_, w, told) => {
  render(<TileView ringing person={{ ...person('theo'), displayName: 'Theo Lee' }} w={w} h={150} />);
  expect(screen.getByText(told)).toBeTruthy();
});
