/*
 * Checks what roles decide in a constellation: who outranks whom, how names and badges look, who
 * may post, and how members and nebulas are grouped. Apart from the mute texts, the cases build a
 * detail from one fixture of roles and members and change just the fields they are about. The
 * clock stands still at noon, so times and timeouts come out exact. Order and numbers in the
 * fixture lists are part of several expectations, so a change there moves results further down.
 */
import type { ConstellationDetail, ConstellationMember, Nebula, Role } from './constellationRecords';
import { activityOf, memberGroups } from './memberGroups';
import { mutedUntilText, sectionsOf, stepNebula } from './nebulaSections';
import { can, cantPost, gateLabel, mentionGroupsOf, outranks, rankOf, roleLook, topRole } from './roles';

/**
 * Built from local parts, so it is noon in whichever time zone the tests run; the expected "2:00
 * PM" and "Thu" depend on that.
 */
const NOON = new Date(2030, 4, 1, 12).getTime();
const hours = (n: number) => new Date(NOON + n * 3_600_000).toISOString();
beforeAll(() => jest.useFakeTimers({ now: NOON }));
afterAll(() => jest.useRealTimers());

const role = (id: string, kind: Role['kind'], position: number, about: Partial<Role> = {}): Role => ({
  id,
  kind,
  position,
  name: id,
  color: 'violet',
  permissions: [],
  selfAssign: false,
  mentionable: false,
  memberCount: 0,
  ...about,
});

/**
 * `about` replaces fields of the membership and `user` those of the person inside it, hence the
 * empty object before pia's display name.
 */
const member = (id: string, roleIds: string[] = [], about = {}, user = {}) =>
  ({
    user: { id, username: id, displayName: id, bot: false, tool: false, ...user },
    roleIds,
    status: 'online',
    activity: null,
    playing: null,
    ...about,
  }) as ConstellationMember;

const nebula = (id: string, position: number, categoryId: string | null = null, about = {}) =>
  ({ id, name: id, position, categoryId, kind: 'text', readOnly: false, ...about }) as Nebula;

/**
 * Painter stands at 8, above Admin and Moderator, but is self-assigned and so must raise nobody.
 * Member and Owner have to stay the first two: a case below cuts the list after them to be left
 * without a role that may moderate.
 */
const roles = [
  role('Member', 'member', 1, { color: 'gray' }),
  role('Owner', 'owner', 9),
  role('Moderator', 'moderator', 2, { permissions: ['deleteMessages'], memberCount: 1 }),
  role('Admin', 'admin', 3, { permissions: ['manageNebulas'], color: 'lagoon', memberCount: 4 }),
  role('Painter', 'custom', 8, { selfAssign: true }),
];

const members = [
  member('olga', ['Admin', 'Owner'], { status: 'offline' }),
  member('zoe', ['Moderator']),
  member('ben', ['Moderator'], { status: 'dnd' }),
  member('ann', ['Moderator', 'Painter'], { status: 'offline' }),
  member('ada', ['Admin']),
  member('pia', ['Painter'], {}, { displayName: 'Pia Maria' }),
  member('tolly', [], {}, { tool: true, bot: true }),
  member('botty', ['Admin'], { status: 'away' }, { bot: true }),
];

/**
 * Rank 2 is the Moderator's position, yet there are no permissions: `can` reads them from here and
 * not from the roles.
 */
const me = { owner: false, rank: 2, permissions: [], timedOutUntil: null };

const detail = (about: object = {}) =>
  ({
    ownerId: 'olga',
    roles,
    members,
    nebulas: [],
    categories: [],
    voice: [],
    me,
    ...about,
  }) as unknown as ConstellationDetail;

// ann holds Moderator at 2 and Painter at 8; Painter is filtered out, and Moderator beats Member
// at 1. A stranger holds no ids and still gets Member, which is matched by its kind.
test.each([
  ['olga', 'Owner'],
  ['ada', 'Admin'],
  ['ann', 'Moderator'],
  ['pia', 'Member'],
  ['a stranger', 'Member'],
])('the top role of %s is %s', (id, expected) => {
  expect(topRole(detail(), id).name).toBe(expected);
});

// With no 'owner' or 'member' kind, the fallback goes by place in the list, not by position: olga
// gets index 0 although its position is the lower one.
test('without the usual roles, the owner has the first of the list and everybody else the last', () => {
  const few = detail({ roles: [role('first', 'custom', 1), role('last', 'custom', 2)] });
  expect([topRole(few, 'olga').id, topRole(few, 'pia').id]).toEqual(['first', 'last']);
});

test.each([
  ['myself, though I own it', { owner: true, rank: 9 }, 'ann', 'ann', false],
  ['the owner', { rank: 99 }, 'ann', 'olga', false],
  ['anybody else, as the owner, whatever my rank', { owner: true, rank: 0 }, 'olga', 'ada', true],
  ['an equal', {}, 'ann', 'zoe', false],
  ['who is lower', {}, 'ann', 'pia', true],
  ['who is higher', {}, 'ann', 'ada', false],
])('acting on %s', (_, mine, myId, userId, expected) => {
  expect(outranks(detail({ me: { ...me, ...mine } }), myId, userId)).toBe(expected);
});

// The tool check comes before the bot's and both before roles: tolly is tool and bot, botty a bot
// and Admin. pia has only the self-assigned Painter, so she is drawn plain.
test('badges', () => {
  const look = (id: string) => roleLook(detail(), id);
  expect(look('a stranger')).toBeNull();
  expect(look('tolly')).toMatchObject({ name: 'TOOL', color: '#ffb36b' });
  expect(look('botty')).toMatchObject({ name: 'BOT', badgeBg: 'rgba(127,212,232,0.16)' });
  expect(look('pia')).toEqual({ name: null, color: '#f5ede6', badgeBg: 'transparent' });
  expect(look('olga')).toMatchObject({ name: 'Owner', color: '#ffb347' });
  expect(look('ada')).toMatchObject({ name: 'Admin', color: '#8ad8ef' });
});

describe('the members', () => {
  const listed = (query?: string) =>
    memberGroups(detail(), query).map(({ title, members }) => [title, ...members.map(({ user }) => user.id)]);

  // ann is offline and comes last among the Moderators, though her name sorts first.
  test('stand under their top role, those who are there first', () => {
    expect(listed()).toEqual([
      ['Owner', 'olga'],
      ['Admin', 'ada', 'botty'],
      ['Moderator', 'ben', 'zoe', 'ann'],
      ['Member', 'pia', 'tolly'],
    ]);
  });

  // The @, the capitals and the space at the end don't count, and a match may lie inside a word,
  // as "ol" does in tolly. Groups without a hit are left out.
  test.each([
    ['@MARIA ', [['Member', 'pia']]],
    [
      'ol',
      [
        ['Owner', 'olga'],
        ['Member', 'tolly'],
      ],
    ],
    ['nobody', []],
  ])('are found by %j', (query, expected) => {
    expect(listed(query)).toEqual(expected);
  });
});

// Voice goes before a game, and a game before the written activity. zoe has all three at first,
// and each step takes one away.
test('what somebody is doing', () => {
  const game = { name: 'Chess', since: hours(-1) };
  const zoe = member('zoe', [], { playing: game, activity: 'Reading' });
  const voice = (sharing: string[], nebulaId = 'Den') =>
    detail({ nebulas: [nebula('Den', 0)], voice: [{ nebulaId, userIds: ['zoe'], sharing }] });
  expect(activityOf(voice([]), zoe, Date.now())).toEqual({ text: 'In Den', voice: true });
  expect(activityOf(voice(['zoe'], 'gone'), zoe, Date.now())?.text).toBe('Streaming in voice');
  expect(activityOf(detail(), zoe, Date.now())).toEqual({ text: 'Chess · 1 h', voice: false });
  expect(activityOf(detail(), { ...zoe, playing: null }, Date.now())?.text).toBe('Reading');
  expect(activityOf(detail(), member('zoe'), Date.now())).toBeNull();
});

// A timeout is told even where the nebula is read-only as well. Otherwise the lowest role that may
// moderate is named: Moderator at 2, not Admin at 3. Cut to Member and Owner, the list has no such
// role, and the general word stands in.
describe('writing in a nebula', () => {
  const news = nebula('news', 0, null, { readOnly: true });
  const timedOut = { ...me, timedOutUntil: hours(1) };
  test.each([
    ['anybody', {}, nebula('chat', 0), undefined],
    ['timed out', { me: timedOut }, news, "You're timed out for now, so you can read but not post."],
    ['no longer timed out', { me: { ...me, timedOutUntil: hours(-1) } }, nebula('chat', 0), undefined],
    ['read-only', {}, news, 'Only Moderators can post in #news'],
    ['read-only, no such role', { roles: roles.slice(0, 2) }, news, 'Only moderators can post in #news'],
    ['read-only, for a moderator', { me: { ...me, permissions: ['deleteMessages'] } }, news, undefined],
    ['read-only, for the owner', { me: { ...me, owner: true } }, news, undefined],
  ])('%s', (_, about, where, expected) => {
    expect(cantPost(detail(about), where)?.text).toBe(expected);
  });
});

// b names a category that doesn't exist and joins a under 'none', by position 2 before 5. The
// category without nebulas is dropped.
test('nebulas stand in their categories, and one steps through them in a circle', () => {
  const places = detail({
    nebulas: [nebula('c', 1, 'talk'), nebula('b', 5, 'deleted'), nebula('a', 2), nebula('d', 0, 'first')],
    categories: [
      { id: 'talk', name: 'Talk', position: 2 },
      { id: 'empty', name: 'Empty', position: 1 },
      { id: 'first', name: 'First', position: 0 },
    ],
  });
  expect(sectionsOf(places).map(({ id, nebulas }) => [id, ...nebulas.map((n) => n.id)])).toEqual([
    ['none', 'a', 'b'],
    ['first', 'd'],
    ['talk', 'c'],
  ]);
  // The circle is a, b, d, c, as the sections show them. Without a known start, a step forward
  // begins at a and a step back at c.
  const steps = [
    ['c', 1],
    ['a', -1],
    ['gone', -1],
    [null, 1],
    ['b', 1],
  ] as const;
  expect(steps.map(([from, step]) => stepNebula(places, from, step)?.id)).toEqual(['a', 'c', 'c', 'a', 'd']);
  const one = detail({ nebulas: [nebula('a', 0)] });
  expect([stepNebula(one, 'a', 1), stepNebula(one, null, -1)?.id, stepNebula(detail(), 'a', 1)]).toEqual([
    null,
    'a',
    null,
  ]);
});

// Ids without a role are dropped before counting: four ids leave three names, so "+2". If no name
// is left, the general label is used.
test.each([
  [['Admin', 'gone', 'Moderator', 'Painter'], 'Admin +2'],
  [['Admin'], 'Admin'],
  [['gone'], 'Owner and admins'],
  [undefined, 'Owner and admins'],
])('what is only for %j says so', (ids, expected) => {
  expect(gateLabel(detail(), ids)).toBe(expected);
});

// Sorted by member counts 4, 1 and 0. Unlike the top role, `myRoleIds` keeps the self-assigned
// Painter.
test('the groups to mention, the largest first', () => {
  const groups = mentionGroupsOf(detail(), 'ann');
  expect(groups.roles.map(({ id, color }) => [id, color])).toEqual([
    ['Admin', '#8ad8ef'],
    ['Moderator', '#cfa8ff'],
    ['Painter', '#cfa8ff'],
  ]);
  expect(groups).toMatchObject({ myRoleIds: ['Moderator', 'Painter'], canEveryone: false });
  expect(groups.onlineIds).toEqual(['zoe', 'ben', 'ada', 'pia', 'tolly', 'botty']);
  expect(can(detail({ me: { ...me, owner: true } }), 'mentionEveryone')).toBe(true);
  expect(rankOf(detail(), 'ann')).toBe(2);
});

// A date far ahead counts as no end, the same day needs only the time, and another day its
// weekday. `\s` also matches the narrow no-break space that some Intl versions put before PM.
test.each([
  [new Date(2099, 5, 1).toISOString(), /^until you turn it back on$/],
  [hours(2), /^until 2:00\sPM$/],
  [hours(24), /^until Thu 12:00\sPM$/],
])('muted %#', (time, expected) => {
  expect(mutedUntilText(time)).toMatch(expected);
});
