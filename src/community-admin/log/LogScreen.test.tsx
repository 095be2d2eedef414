import { act, render, screen } from '@testing-library/react-native';
import type { ConstellationDetail } from '@/core/constellationRecords';
import { useSession } from '@/core/session';
import { putDetail } from '@/core/stores/constellations';
import { person } from '../../../test/records';
import { LogScreen } from './LogScreen';

test('who is silent for now is told from others of that name', () => {
  // The log itself is still on its way.
  globalThis.fetch = () => new Promise(() => {});
  useSession.setState({ status: 'signedIn', token: 't', user: { ...person('me', 'Me'), restricted: false } });
  const timedOutUntil = new Date(Date.now() + 3_600_000).toISOString();
  const members = ['zora1', 'zora2'].map((id) => ({ user: person(id, 'Zora'), roleIds: [], timedOutUntil }));
  act(() =>
    putDetail({
      ...{ id: 'garden', name: 'Garden', members, nebulas: [], roles: [] },
      me: { owner: true, permissions: [] },
    } as unknown as ConstellationDetail),
  );
  render(<LogScreen cid="garden" />);
  for (const name of ['zora1', 'zora2']) {
    expect(screen.getByText(new RegExp(`^Zora \\(@${name}\\) until `))).toBeTruthy();
  }
});
