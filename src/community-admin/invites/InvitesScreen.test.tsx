/*
 * Renders the invite screen against a fake `fetch` and takes it through one long story: no
 * permission, a failed request for the links, a retry, then links being turned off. `links`
 * decides whether the list request succeeds, and `asked` keeps the requests in order. Every step
 * starts from the state that the one before left, so they can't be reordered.
 */
import { act, fireEvent, render, screen, waitFor } from '@testing-library/react-native';
import type { ConstellationDetail } from '@/core/constellationRecords';
import { useSession } from '@/core/session';
import { putDetail } from '@/core/stores/constellationDetails';
import type { Permission } from '@/rules/constellations';
import { answerConfirm, useOverlayStack } from '@/ui/overlays';
import { person } from '../../../test/records';
import { InvitesScreen } from './InvitesScreen';

/**
 * Puts a constellation with these permissions in the store. Called again after rendering, it
 * changes the permissions under the mounted screen.
 */
const hold = (permissions: Permission[]) =>
  act(() =>
    putDetail({
      id: 'garden',
      name: 'Garden',
      members: [],
      nebulas: [],
      me: { owner: false, permissions },
    } as unknown as ConstellationDetail),
  );

/**
 * `about` is spread last, so that a caller can override any of the defaults.
 */
const link = (code: string, about = {}) => ({
  ...{ id: code, code, uses: 3, maxUses: 10, expiresAt: null, createdBy: null },
  ...{ createdAt: '2030-01-01T00:00:00Z', ...about },
});

beforeEach(() => jest.useFakeTimers());
afterEach(() => jest.useRealTimers());

test('links that didn’t come can be asked for again, and the next one takes the place of one turned off', async () => {
  const asked: string[] = [];
  let links: object[] | null = null;
  globalThis.fetch = async (address, { method = 'GET' } = {}) => {
    // Keeps what follows the constellation's id: an address ending in `/garden/links/FIRST1` gives
    // `/links/FIRST1`, and the constellation itself gives an empty path.
    const path = String(address).replace(/.*\/garden/, '');
    // Never settles, so no answer replaces the detail that `hold` has put in the store, and the
    // request stays out of `asked`.
    if (path === '') return new Promise(() => {});
    asked.push(`${method} ${path}`);
    if (method === 'DELETE') return new Response(null, { status: 204 });
    return links
      ? new Response(JSON.stringify({ links }))
      : new Response(JSON.stringify({ error: 'server_error', message: 'Not now.' }), { status: 500 });
  };
  useSession.setState({ status: 'signedIn', token: 't', user: { ...person('me', 'Me'), restricted: false } });
  hold([]);
  render(<InvitesScreen cid="garden" />);
  expect(screen.getByText("Your role can't invite people here.")).toBeTruthy();
  // Without the permission the part that loads links isn't mounted, so nothing is requested.
  expect(asked).toEqual([]);

  hold(['invite']);
  await waitFor(() => expect(screen.getByText('Not now.')).toBeTruthy());
  links = [link('FIRST1'), link('SECOND'), link('THIRD3'), link('FOURTH')];
  fireEvent.press(screen.getByRole('button', { name: 'Try again' }));
  await waitFor(() => expect(screen.getByText('3 used of 10 · never expires')).toBeTruthy());
  // Four links came: the first is worded with its cap, the other three without.
  expect(screen.getAllByText('3 used · never expires')).toHaveLength(3);

  const agree = () =>
    act(() => {
      const [question] = useOverlayStack.getState().stack;
      if (question?.kind === 'confirm') answerConfirm(question, true);
    });
  fireEvent.press(screen.getByText('Turn off this link'));
  expect(screen.getByText(/FIRST1/)).toBeTruthy();
  agree();
  await waitFor(() => expect(screen.queryByText(/FIRST1/)).toBeNull());
  expect(asked.at(-1)).toBe('DELETE /links/FIRST1');
  // SECOND has moved up to be the current link, which leaves two in the other list.
  expect(screen.getAllByText('3 used · never expires')).toHaveLength(2);

  // The second tap of two meets the link that has come up.
  const turnOff = () => fireEvent.press(screen.getAllByLabelText('Turn this link off')[0] as never);
  act(() => jest.advanceTimersByTime(400));
  turnOff();
  agree();
  await waitFor(() => expect(screen.queryByText(/THIRD3/)).toBeNull());
  turnOff();
  agree();
  expect(asked.at(-1)).toBe('DELETE /links/THIRD3');
});
