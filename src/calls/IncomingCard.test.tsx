import { act, render, screen } from '@testing-library/react-native';
import { LayerRoot } from '@/ui/layers';
import { CallOverlay } from './CallOverlay';
import { useCall } from './engine/useCall';
// Loaded when it's needed, which takes a while here.
import './IncomingCard';

const mockOverLock: boolean[] = [];

jest.mock('@/platform/nativeModule', () => ({
  nativeModule: {
    addListener: () => ({ remove: () => {} }),
    showOverLockScreen: (on: boolean) => mockOverLock.push(on),
  },
}));

const ring = (name: string) => {
  const caller = { id: name, username: name, displayName: name, avatarVersion: null };
  const call = {
    id: name,
    conversationId: name,
    callerId: name,
    video: false,
    status: 'ringing' as const,
    members: [],
    createdAt: new Date().toISOString(),
  };
  return act(async () => useCall.setState({ incoming: { call, caller } }));
};

test('a locked phone goes on showing the app when a second call rings in place of the first', async () => {
  render(
    <LayerRoot>
      <CallOverlay />
    </LayerRoot>,
  );
  await ring('Theo');
  expect(await screen.findByText('Theo')).toBeTruthy();
  await ring('Noor');
  expect(screen.getByText('Noor')).toBeTruthy();
  expect(mockOverLock).toEqual([]);
  await act(async () => useCall.setState({ incoming: null }));
  expect(mockOverLock).toEqual([false]);
});
