import { fireEvent, render, screen, waitFor } from '@testing-library/react-native';
import type { ConstellationDetail, ConstellationMember, Role } from '@/core/constellationRecords';
import { useSession } from '@/core/session';
import { DEFAULT_ROLES, type Permission } from '@/rules/constellations';
import { LayerRoot } from '@/ui/layers';
import { person } from '../../../test/records';
import { mutualsLine } from './MemberExtras';
import { MemberSheet } from './MemberSheet';
import { memberRows } from './memberRows';
import { RolesSheet } from './RolesSheet';

const member = (id: string, roleIds: string[] = [], about: Partial<ConstellationMember> = {}) =>
  ({
    user: { ...person(id, id), bot: false, tool: false },
    roleIds,
    status: 'online',
    activity: null,
    playing: null,
    timedOutUntil: null,
    joinedAt: '2030-05-01T12:00:00Z',
    ...about,
  }) as ConstellationMember;

/** Owner, Admin, Moderator and Member, from position 9 down. */
const roles = [{ kind: 'owner', name: 'Owner', permissions: [] }, ...DEFAULT_ROLES].map((role, at) => ({
  ...role,
  id: `${role.kind} role`,
  position: 9 - at,
  selfAssign: false,
  memberCount: 5,
})) as unknown as Role[];

type About = Partial<Omit<ConstellationDetail, 'me'>> & { me?: Partial<ConstellationDetail['me']> };

const garden = ({ me, ...about }: About = {}) =>
  ({
    id: 'garden',
    name: 'Garden',
    ownerId: 'Olga',
    roles,
    members: [
      member('Olga'),
      member('Ada', ['admin role']),
      member('Mo', ['moderator role']),
      member('Fern'),
    ],
    nebulas: [],
    voice: [],
    ...about,
    me: { owner: false, rank: 0, permissions: [], ...me },
  }) as unknown as ConstellationDetail;

const memberIn = (c: ConstellationDetail, id: string) =>
  c.members.find(({ user }) => user.id === id) as ConstellationMember;

let put: unknown;

beforeEach(() => {
  globalThis.fetch = async (_, { method, body } = {}) => {
    if (method !== 'PUT') return new Promise(() => {});
    put = JSON.parse(String(body));
    return new Response(JSON.stringify({ constellation: garden() }), { status: 200 });
  };
  const user = { ...person('Mo', 'Mo'), restricted: false };
  useSession.setState({ status: 'signedIn', token: 't', user });
});

const MODERATING: Permission[] = ['timeoutKick', 'muteVoice'];
const voice = [
  { nebulaId: 'deck', callId: 'c', userIds: ['Fern'], live: false, sharing: [], muted: ['Fern'] },
];
const timedOut = [member('Fern', [], { timedOutUntil: '2099-01-01T00:00:00Z' })];
const OFFERS = [
  ...['Message', 'Call', 'Profile', 'Roles', 'Time out', 'End time-out', 'Mute in voice', 'Unmute in voice'],
  ...['Disconnect from voice', 'Kick from Garden', 'Ban'],
];

test.each<[string, string, About, string[]]>([
  ['my own', 'Mo', { me: { rank: 7, permissions: MODERATING } }, ['Profile']],
  ['the owner’s', 'Olga', { me: { rank: 8, permissions: MODERATING } }, ['Message', 'Call', 'Profile']],
  ['a member’s, for a member,', 'Fern', { voice }, ['Message', 'Call', 'Profile']],
  [
    'a member’s, for a moderator,',
    'Fern',
    { voice, me: { rank: 7, permissions: MODERATING } },
    [
      ...['Message', 'Call', 'Profile', 'Time out', 'Unmute in voice', 'Disconnect from voice'],
      'Kick from Garden',
    ],
  ],
  [
    'a timed-out member’s, for who may only ban,',
    'Fern',
    { members: timedOut, me: { rank: 7, permissions: ['ban'] } },
    ['Message', 'Call', 'Profile', 'Ban'],
  ],
  [
    'a timed-out member’s, for the owner,',
    'Fern',
    { members: timedOut, me: { owner: true } },
    ['Message', 'Call', 'Profile', 'Roles', 'End time-out', 'Kick from Garden', 'Ban'],
  ],
])('%s sheet offers what my role allows', (_, id, about, offered) => {
  const c = garden(about);
  render(
    <LayerRoot>
      <MemberSheet visible c={c} m={memberIn(c, id)} />
    </LayerRoot>,
  );
  expect(OFFERS.filter((label) => screen.queryByText(label))).toEqual(offered);
});

test('saving roles changes only those that I switched, and none above me', async () => {
  const extra = ['Gold', 'Silver', 'Tin'].map((name, at) => ({
    ...(roles[3] as Role),
    id: name,
    name,
    kind: 'custom' as const,
    position: 5 - at,
  }));
  const c = garden({ roles: [...roles, ...extra], me: { rank: 7, permissions: ['manageRoles'] } });
  const sheet = (held: string[]) => (
    <LayerRoot>
      <RolesSheet c={c} m={member('Fern', held)} onClose={() => {}} />
    </LayerRoot>
  );
  const { rerender } = render(sheet(['admin role', 'Gold', 'Silver']));
  expect(screen.getByRole('checkbox', { name: 'Admin, above you' })).toBeDisabled();
  fireEvent.press(screen.getByRole('checkbox', { name: 'Tin' }));
  // Somebody else takes one away meanwhile.
  rerender(sheet(['admin role', 'Silver']));
  fireEvent.press(screen.getByText('Save roles'));
  await waitFor(() => expect(put).toEqual({ roleIds: ['admin role', 'Silver', 'Tin'] }));
});

test('a role counts everybody who holds it, a search only whom it found', () => {
  const headings = (query: string) =>
    memberRows(garden(), query, 0).flatMap((row) =>
      row.kind === 'heading' ? `${row.title} ${row.count}` : [],
    );
  expect(headings(' ')).toEqual(['Owner 1', 'Admin 5', 'Moderator 5', 'Member 1']);
  expect(headings('@mo')).toEqual(['Moderator 1']);
});

test.each([
  [0, [], 'No mutual friends yet'],
  [1, ['Ann Lee'], 'Ann is a mutual friend'],
  [2, ['Ann Lee', 'Bo'], 'Ann and Bo are mutual friends'],
  [7, ['Ann Lee', 'Bo', 'Cy'], 'Ann, Bo and 5 more are mutual friends'],
  [3, ['Ann Lee'], 'Ann and 2 more are mutual friends'],
  [4, [], '4 mutual friends'],
])('%d mutual friends', (count, names, line) => {
  expect(
    mutualsLine(
      count,
      names.map((name) => person(name, name)),
    ),
  ).toBe(line);
});
