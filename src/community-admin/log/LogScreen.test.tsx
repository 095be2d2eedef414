/*
 * Puts a constellation with three timed-out members straight into the store, renders its log and
 * looks for their names.
 */
import { act, render, screen } from '@testing-library/react-native';
import type { ConstellationDetail } from '@/core/constellationRecords';
import { useSession } from '@/core/session';
import { putDetail } from '@/core/stores/constellationDetails';
import { person } from '../../../test/records';
import { LogScreen } from './LogScreen';

test('who is silent for now is told from others of that name', () => {
  // The log itself is still on its way.
  globalThis.fetch = () => new Promise(() => {});
  useSession.setState({ status: 'signedIn', token: 't', user: { ...person('me', 'Me'), restricted: false } });
  // An hour ahead, so all three still count as silent when `TimedOut` compares this with its
  // clock.
  const timedOutUntil = new Date(Date.now() + 3_600_000).toISOString();
  const people = [person('zora1', 'Zora'), person('zora2', 'Zora'), person('fern', 'Fern Ask')];
  const members = people.map((user) => ({ user, roleIds: [], timedOutUntil }));
  act(() =>
    putDetail({
      ...{ id: 'garden', name: 'Garden', members, nebulas: [], roles: [] },
      me: { owner: true, permissions: [] },
    } as unknown as ConstellationDetail),
  );
  render(<LogScreen cid="garden" />);
  // Two people are called Zora, so both get their handle added; nobody shares the name Fern Ask,
  // which stays bare.
  for (const name of ['Zora (@zora1)', 'Zora (@zora2)', 'Fern Ask']) {
    expect(screen.getByText(name)).toBeTruthy();
  }
});
