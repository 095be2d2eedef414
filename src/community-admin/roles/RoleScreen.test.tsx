/*
 * Tests the role form against the real stores, with fetch replaced. Each test puts a constellation
 * into the store with hold, opens the screen, and then presses, answers a request or calls hold
 * again, as if somebody else had changed the role. What counts is the request sent, the state of
 * the store, or what the screen lets me do.
 */
import { act, fireEvent, render, screen, waitFor } from '@testing-library/react-native';
import type { ConstellationDetail, Role } from '@/core/constellationRecords';
import { useSession } from '@/core/session';
import { putDetail } from '@/core/stores/constellationDetails';
import { useCx } from '@/core/stores/constellations';
import type { Permission } from '@/rules/constellations';
import { person } from '../../../test/records';
import { RoleScreen } from './RoleScreen';

jest.mock('@/ui/backOr', () => ({ backOr() {} }));

const role = (about: Partial<Role>) =>
  ({
    ...{ id: 'crew', name: 'Crew', kind: 'custom', color: 'green', position: 3 },
    ...{ permissions: [], selfAssign: false, mentionable: false, memberCount: 2 },
    ...about,
  }) as Role;

/** I rank at 5, may manage roles, invite and delete messages. */
const hold = (about: Partial<Role>, onboarding?: object) =>
  act(() =>
    putDetail({
      id: 'garden',
      name: 'Garden',
      members: [],
      nebulas: [],
      roles: [role(about)],
      onboarding,
      me: { owner: false, rank: 5, permissions: ['manageRoles', 'invite', 'deleteMessages'] },
    } as unknown as ConstellationDetail),
  );

/**
 * Body of the last PATCH, cleared before each test so that none passes on an earlier one's
 * request.
 */
let sent: unknown;

beforeEach(() => {
  sent = undefined;
  globalThis.fetch = (_, { method, body } = {}) => {
    if (method === 'PATCH') sent = JSON.parse(String(body));
    // Never answers, so nothing but the test itself changes the store after a save.
    return new Promise(() => {});
  };
  useSession.setState({ status: 'signedIn', token: 't', user: { ...person('me', 'Me'), restricted: false } });
});

/**
 * Both ids have to match what hold puts into the store.
 */
const open = () => render(<RoleScreen cid="garden" rid="crew" />);
const right = (name: string) => screen.getByRole('switch', { name });

test('who renames a role gives back no right that was taken from it meanwhile, and takes none that only the server knows', async () => {
  const before: Permission[] = ['ban', 'invite', 'events'];
  hold({ permissions: before });
  open();
  expect(screen.getByRole('button', { name: 'Save' })).toBeDisabled();
  fireEvent.changeText(screen.getByDisplayValue('Crew'), ' Harbour crew ');
  fireEvent.press(right('Delete messages'));
  hold({ permissions: ['events', 'sing' as Permission], color: 'red' });
  fireEvent.press(screen.getByRole('button', { name: 'Save' }));
  await waitFor(() =>
    expect(sent).toEqual({
      name: 'Harbour crew',
      permissions: ['deleteMessages', 'events', 'sing'],
    }),
  );
});

test('whoever saved the same role at the same moment took a right back: I am told', async () => {
  hold({});
  open();
  fireEvent.press(right('Invite people'));
  const { garden } = useCx.getState().details;
  // The answer confirms my save: the role has "invite" now.
  globalThis.fetch = async () =>
    new Response(
      JSON.stringify({ constellation: { ...garden, roles: [role({ permissions: ['invite'] })] } }),
    );
  fireEvent.press(screen.getByRole('button', { name: 'Save' }));
  await waitFor(() => expect(useCx.getState().details.garden?.roles[0]?.permissions).toEqual(['invite']));
  hold({ permissions: ['deleteMessages'] });
  // waitFor gives up after one second by default, and the notice may take longer.
  await waitFor(() => expect(useCx.getState().toast).toMatch(/^Somebody else has changed Crew, too/), {
    timeout: 5000,
  });
});

test('whoever takes a right back themselves, at once, is told of nobody else', async () => {
  jest.useFakeTimers();
  // The store outlives a test, so a toast from the one before could still be in it.
  useCx.setState({ toast: null });
  hold({});
  open();
  const { garden } = useCx.getState().details;
  // The first round switches the right on, the second switches it off a second later, each
  // answered with just what was saved.
  for (const permissions of [['invite'], []] as Permission[][]) {
    globalThis.fetch = async () =>
      new Response(JSON.stringify({ constellation: { ...garden, roles: [role({ permissions })] } }));
    fireEvent.press(right('Invite people'));
    fireEvent.press(screen.getByRole('button', { name: 'Save' }));
    await act(() => jest.advanceTimersByTimeAsync(1000));
  }
  // Time for a late notice about the first save, whose "invite" is gone by now through my own
  // doing.
  await act(() => jest.advanceTimersByTimeAsync(3000));
  expect(useCx.getState()).toMatchObject({
    toast: null,
    details: { garden: { roles: [{ permissions: [] }] } },
  });
  jest.useRealTimers();
});

test.each<[string, Partial<Role>, Partial<Record<'Invite people' | 'Ban people' | 'Delete', boolean>>]>([
  ['below mine', {}, { 'Invite people': true, 'Ban people': false, Delete: true }],
  ['of my rank', { position: 5 }, { 'Invite people': false, 'Ban people': false, Delete: false }],
  [
    'that everybody has',
    { kind: 'member', position: 0 },
    { 'Invite people': true, 'Ban people': false, Delete: false },
  ],
])('of a role %s, I change what I may', (_, about, { Delete: mayDelete, ...switches }) => {
  // Delete is taken out, so the names left over are those of switches.
  hold(about);
  open();
  const live = Object.keys(switches).map((name) => [name, !right(name).props.accessibilityState?.disabled]);
  expect(Object.fromEntries(live)).toEqual(switches);
  expect(screen.queryByText('Delete this role') !== null).toBe(mayDelete);
});

// The role named in an answer is the one on screen, "crew". In the other two cases onboarding is
// on as well, but its answer gives no role, so being on isn't enough for the notice.
test.each<[string, Partial<Role>, string[], boolean]>([
  ['only others give', {}, [], false],
  ['members pick', { selfAssign: true }, [], true],
  ['comes with an answer', {}, ['crew'], true],
])('whoever gives rights to a role that %s is told who gets them', (_, about, roleIds, isTold) => {
  hold(about, { enabled: true, questions: [{ answers: [{ roleIds }] }] });
  open();
  expect(screen.queryByText(/^Members pick this role themselves/) !== null).toBe(isTold);
});
