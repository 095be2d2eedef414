/*
 * Presses Join on an invite while the server's answer is held back, then lets it come and counts
 * how often the constellation is opened. If the card was closed in between, joining still runs to
 * its end, but nobody is taken anywhere.
 */
import { act, fireEvent, render, screen } from '@testing-library/react-native';
import type { CxInvite } from '@/core/constellationRecords';
import { useSession } from '@/core/session';
import { useCx } from '@/core/stores/constellations';
import { wait } from '@/core/wait';
import { openPlace } from '@/navigation';
import { InvitePopup } from './InvitePopup';

jest.mock('@/navigation', () => ({ openPlace: jest.fn() }));

const invite = {
  id: 'invite',
  constellationId: 'harbour',
  name: 'Harbour',
  color: 'ember',
  iconVersion: null,
  memberCount: 2,
  by: { id: 'kofi', username: 'kofi', displayName: 'Kofi', avatarVersion: null },
} as CxInvite;

test.each([
  ['is there', 'by whoever waits for it', 1],
  ['was closed meanwhile', 'by nobody', 0],
])('an invite that %s is followed %s', async (_, __, times) => {
  jest.mocked(openPlace).mockClear();
  const user = { id: 'm', username: 'maya', displayName: 'Maya', avatarVersion: null, restricted: false };
  useSession.setState({ status: 'signedIn', token: 't', user });
  let answer = () => {};
  // The request stays open until the test calls `answer`, which leaves time to press Close. An
  // empty object stands for a success without `requested`, so join takes its path to the end.
  globalThis.fetch = () =>
    new Promise((resolve) => {
      answer = () => resolve(new Response('{}', { status: 200 }));
    });
  useCx.setState({ invitePopups: [invite] });
  render(<InvitePopup />);
  // The card ignores presses until it has settled, and the clock here is real.
  await act(() => wait(400));
  fireEvent.press(screen.getByRole('button', { name: 'Join' }));
  if (times === 0) fireEvent.press(screen.getByRole('button', { name: 'Close' }));
  await act(async () => {
    answer();
    await wait(50);
  });
  expect(openPlace).toHaveBeenCalledTimes(times);
});
