/*
 * Renders the whole voice stage against the real stores and checks who is drawn again, how a
 * moderator's mute looks, where a press on a tile leads and when a shared screen takes the video's
 * place. Before each test the stores are filled with a call of two people, me and Ana, and the
 * stage is rendered once. The tests then change a store inside act and look at the screen, or at
 * the list of faces drawn.
 */
import { act, fireEvent, render, screen } from '@testing-library/react-native';
import { type CallTile, type CurrentCall, useCall } from '@/calls/engine/useCall';
import { useWatchStore } from '@/calls/watch/useWatchStore';
import type { ConstellationDetail, VoiceEntry } from '@/core/constellationRecords';
import type { Call } from '@/core/records';
import { type SessionState, useSession } from '@/core/session';
import { useCx } from '@/core/stores/constellations';
import { rememberPeople } from '@/core/stores/people';
import type { CallVideoTrack } from '@/platform/callVideoProps';
import { LayerRoot } from '@/ui/layers';
import { callTile, person, sharedVideo } from '../../../test/records';
import { useMemberSheet } from '../members/memberSheet';
import { VoiceStage } from './VoiceStage';

// The stage is rendered without a navigator, which the real useFocusEffect needs. The rest of the
// module stays as it is.
jest.mock('expo-router', () => ({ ...jest.requireActual('expo-router'), useFocusEffect: () => {} }));

/**
 * The name has to begin with "mock": Jest moves jest.mock above the other code and refuses
 * factories that use outside variables named otherwise.
 */
const mockDrawn: string[] = [];
// Notes the user's id each time a face is rendered, which makes renders countable.
jest.mock('@/ui/night/Face', () => ({
  Face: ({ user }: { user: { id: string } }) => {
    mockDrawn.push(user.id);
    return null;
  },
}));

/**
 * One hour ago, so that the call's clock starts at about 1:00:00.
 */
const started = new Date(Date.now() - 3_600_000).toISOString();

/**
 * Replaces all the details with one constellation whose voice entry has the given fields laid over
 * the defaults. A call without arguments therefore also takes back an earlier mute.
 */
function setVoice(about: Partial<VoiceEntry> = {}) {
  const entry = { nebulaId: 'steps', userIds: ['me', 'ana'], live: false, sharing: [], muted: [], ...about };
  const members = [{ user: person('ana', 'Ana Ito') }];
  const street = { id: 'street', members, voice: [entry] } as unknown as ConstellationDetail;
  useCx.setState({ details: { street } });
}

// The stores are filled before render, so that the first drawing already has the call, the names
// and the voice entry.
beforeEach(() => {
  useSession.setState({ user: { ...person('me', 'Mia Lee'), restricted: false } } as Partial<SessionState>);
  rememberPeople([person('me', 'Mia Lee'), person('ana', 'Ana Ito')]);
  setVoice();
  const call = { id: 'call', conversationId: 'chat', members: [], createdAt: started, answeredAt: started };
  const voice = {
    constellationId: 'street',
    nebulaId: 'steps',
    nebulaName: 'Steps',
    constellationName: 'Street',
  };
  const here: Partial<CurrentCall> = {
    call: call as unknown as Call,
    voice,
    tiles: [callTile('me'), callTile('ana')],
  };
  useCall.setState(here);
  render(
    <LayerRoot>
      <VoiceStage />
    </LayerRoot>,
  );
});

test('who begins to speak is drawn again, and nobody else; nor is anybody for the clock', async () => {
  // Forgets the faces from the first render, so that only later ones count.
  mockDrawn.length = 0;
  // My tile goes back into the store as the same object. A copy would be a new value for my tile's
  // selector and could have me drawn again, too.
  const [me] = useCall.getState().tiles;
  await act(async () => useCall.setState({ tiles: [me as CallTile, callTile('ana', { speaking: true })] }));
  expect(mockDrawn).toEqual(['ana']);
  expect(screen.getByLabelText('Ana, talking')).toBeTruthy();
  // One pattern takes seconds that end in an even digit, the other those that end in an odd one.
  // Finding both, one after the other, proves that the clock has moved on, whichever second the
  // test begins in.
  for (const second of ['[02468]', '[13579]']) {
    const clock = new RegExp(`^· 2 in voice · 1:0\\d:\\d${second}$`);
    await screen.findByText(clock, {}, { timeout: 3000 });
  }
  expect(mockDrawn).toEqual(['ana']);
});

test('whom a moderator muted is told so, and finds the microphone as it was when they may talk again', async () => {
  await act(async () => setVoice({ muted: ['me'] }));
  expect(screen.getByLabelText('A moderator muted you')).toBeDisabled();
  expect(screen.getByText('A moderator muted you. You can still listen.')).toBeTruthy();
  expect(screen.getByLabelText('You, muted')).toBeTruthy();
  await act(async () => setVoice());
  expect(screen.getByLabelText('Mute microphone')).toBeEnabled();
});

test("a tile leads to what one can do with somebody, but not one's own", () => {
  // My own tile is there but can't be pressed, so the member sheet stays closed.
  fireEvent.press(screen.getByLabelText('You'));
  expect(useMemberSheet.getState().open).toBeNull();
  fireEvent.press(screen.getByLabelText('Ana'));
  expect(useMemberSheet.getState().open).toEqual({ constellationId: 'street', userId: 'ana' });
});

test('a screen that somebody shares takes the place of a video that is over', () => {
  const { members } = useCall.getState().call as Call;
  const call = { ...useCall.getState().call, members: [...members, { userId: 'me', state: 'joined' }] };
  const tiles = [callTile('me'), callTile('ana', { screen: {} as CallVideoTrack })];
  act(() => useCall.setState({ call: call as Call, tiles }));
  const last = { userId: 'ana', action: 'ended' } as const;
  // While the shared video isn't over it keeps the place, and Ana's screen isn't drawn although
  // her tile has one.
  act(() => useWatchStore.setState({ callId: 'call', watch: { ...sharedVideo, last: null } }));
  expect(screen.queryByText("Ana's screen")).toBeNull();
  // Only last changes, to "ended", and that alone lets the shared screen take over.
  act(() => useWatchStore.setState({ watch: { ...sharedVideo, last } }));
  expect(screen.getByText("Ana's screen")).toBeTruthy();

  // Over the whole window, I'm heard all the same.
  fireEvent.press(screen.getByLabelText('Full screen'));
  expect(screen.getByLabelText('Hang up')).toBeTruthy();
});
