/*
 * Renders CallPip against a fake native module and checks both directions: what it announces to
 * the phone as the tiles change, and what it draws once the phone reports a small window. The fake
 * collects announcements in mockAnnounced and keeps the pipChanged listener in mockTell for the
 * test to fire. Call state is set straight into useCall, without a room.
 */
import { act, render, screen } from '@testing-library/react-native';
import { setConversations } from '@/core/stores/chats';
import { rememberPeople } from '@/core/stores/people';
import type { CallVideoTrack } from '@/platform/callVideoProps';
import { LayerRoot } from '@/ui/layers';
import { callTile } from '../../../test/records';
import { noCall, useCall } from '../engine/useCall';
import { CallPip } from './CallPip';
// Loaded when it's needed, which takes a while here.
import './PipView';

const mockAnnounced: unknown[] = [];
let mockTell: (event: { inPip: unknown }) => void;

jest.mock('@/platform/nativeModule', () => ({
  nativeModule: {
    isInPip: () => false,
    setPipCall: (...call: unknown[]) => mockAnnounced.push(call),
    addListener: (name: string, listener: typeof mockTell) => {
      if (name === 'pipChanged') mockTell = listener;
      return { remove: () => {} };
    },
  },
}));

const theo = callTile('theo');

test('the small window has the shape of what it shows, and is filled while it is there', async () => {
  setConversations([]);
  rememberPeople([{ id: 'theo', username: 'theo', displayName: 'Theo Marchetti', avatarVersion: null }]);
  render(
    <LayerRoot>
      <CallPip />
    </LayerRoot>,
  );
  // CallPip passes only false; 9 and 16 are added on the way. Reading with splice(0) empties the
  // list, so the next check sees new announcements only.
  expect(mockAnnounced.splice(0)).toEqual([[false, 9, 16]]);

  const call = {
    id: 'c',
    conversationId: 'chat',
    callerId: 'me',
    video: false,
    status: 'ongoing' as const,
    members: [],
    createdAt: new Date().toISOString(),
    answeredAt: new Date(Date.now() - 65_000).toISOString(),
  };
  await act(async () => useCall.setState({ call, tiles: [theo] }));
  await act(async () => useCall.setState({ tiles: [{ ...theo, screen: {} as CallVideoTrack }] }));
  await act(async () => useCall.setState({ tiles: [theo] }));
  // A face is square, a shared screen is wide, and the shape goes back when the sharing ends.
  expect(mockAnnounced.splice(0)).toEqual([
    [true, 1, 1],
    [true, 16, 9],
    [true, 1, 1],
  ]);

  expect(screen.queryByText('Theo Marchetti')).toBeNull();
  await act(async () => mockTell({ inPip: true }));
  expect(await screen.findByText('Theo Marchetti')).toBeTruthy();
  // Answered 65 seconds ago, the clock stands near 1:05.
  expect(screen.getByText(/^1:\d\d$/)).toBeTruthy();

  await act(async () => useCall.setState(noCall));
  expect(screen.queryByText('Theo Marchetti')).toBeNull();
  expect(mockAnnounced).toEqual([[false, 9, 16]]);
});
