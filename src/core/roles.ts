import { hexA, isMuted, type RoleColor, roleNight, STATUS_LABEL } from '@/rules';
import type { Permission } from '@/rules/constellations';
import type { ConstellationDetail, Nebula, Role } from './constellationRecords';
import type { PresenceStatus } from './records';
import { serverNow } from './serverTime';

/**
 * Who may do what in a constellation, and how roles look. `can`, `outranks` and `cantPost` speak for the signed-in
 * user, the others for whoever is named.
 */

type Detail = ConstellationDetail;

export const STATUS_WORD: Record<PresenceStatus, string> = STATUS_LABEL;

export const can = ({ me }: Pick<Detail, 'me'>, permission: Permission) =>
  me.owner || me.permissions.includes(permission);

/** Whoever looks after what is written: some things are only theirs to start and to tag. */
export const isStaff = (detail: Pick<Detail, 'me'>) =>
  can(detail, 'manageNebulas') || can(detail, 'deleteMessages');

export const highestFirst = (a: Role, b: Role) => b.position - a.position;

type Ranks = Pick<Detail, 'ownerId' | 'roles'>;

/** A role that people pick for themselves raises nobody. */
export function topRoleOf({ ownerId, roles }: Ranks, userId: string, roleIds: readonly string[]): Role {
  const held =
    userId === ownerId
      ? roles.find(({ kind }) => kind === 'owner')
      : roles
          .filter(({ id, kind, selfAssign }) => kind === 'member' || (roleIds.includes(id) && !selfAssign))
          .sort(highestFirst)[0];
  // The server sends at least the owner's role and the members'.
  return held ?? (roles.at(userId === ownerId ? 0 : -1) as Role);
}

type Members = Ranks & Pick<Detail, 'members'>;

export const memberOf = ({ members }: Pick<Detail, 'members'>, userId: string) =>
  members.find(({ user }) => user.id === userId);

export const onlineMembers = ({ members }: Pick<Detail, 'members'>) =>
  members.filter(({ status }) => status !== 'offline');

const NONE: string[] = [];

export const roleIdsOf = (detail: Pick<Detail, 'members'>, userId: string) =>
  memberOf(detail, userId)?.roleIds ?? NONE;

export const topRole = (detail: Members, userId: string) =>
  topRoleOf(detail, userId, roleIdsOf(detail, userId));

export const rankOf = (detail: Members, userId: string) => topRole(detail, userId).position;

/** Whether I may act on somebody. My own rank is the server's. */
export function outranks(detail: Members & Pick<Detail, 'me'>, myId: string, userId: string) {
  if (userId === myId || userId === detail.ownerId) return false;
  return detail.me.owner || detail.me.rank > rankOf(detail, userId);
}

export const roleColor = ({ kind, color }: { kind: Role['kind']; color?: RoleColor | null }) =>
  roleNight(color, kind === 'owner').text;

const PLAIN = '#f5ede6';
const TOOL = '#ffb36b';
const BOT = '#7fd4e8';

const badge = (name: string, color: string) => ({ name, color, badgeBg: hexA(color, 0.16) });

export type RoleLook = { name: string | null; color: string; badgeBg: string };

/** How somebody's name and badge are drawn; null for who isn't a member. */
export function roleLook(detail: Members, userId: string): RoleLook | null {
  const member = memberOf(detail, userId);
  if (!member) return null;
  if (member.user.tool) return badge('TOOL', TOOL);
  if (member.user.bot) return badge('BOT', BOT);
  const role = topRoleOf(detail, userId, member.roleIds);
  if (role.kind === 'member') return { name: null, color: PLAIN, badgeBg: 'transparent' };
  return badge(role.name, roleColor(role));
}

/** Who may see what is only for some roles. */
export function gateLabel({ roles }: Pick<Detail, 'roles'>, roleIds: readonly string[] = []) {
  const names = roleIds.flatMap((id) => roles.find((role) => role.id === id)?.name ?? []);
  const [first = 'Owner and admins', ...others] = names;
  return others.length > 0 ? `${first} +${others.length}` : first;
}

/** Some have it and others don't: it's neither the owner's nor everybody's. */
export const isGiven = ({ kind }: Pick<Role, 'kind'>) => kind !== 'member' && kind !== 'owner';

export type PostBlock = { kind: 'timeout' | 'readonly'; text: string };

/** Why I can't write in a nebula, or null when I can. */
export function cantPost(
  detail: Pick<Detail, 'me' | 'roles'>,
  { readOnly, name }: Pick<Nebula, 'readOnly' | 'name'>,
  now = serverNow(),
): PostBlock | null {
  if (isMuted({ mutedUntil: detail.me.timedOutUntil }, now)) {
    return { kind: 'timeout', text: "You're timed out for now, so you can read but not post." };
  }
  if (!readOnly || isStaff(detail)) return null;
  const least = detail.roles
    .filter(isGiven)
    .filter(({ permissions }) => permissions.some((id) => id === 'manageNebulas' || id === 'deleteMessages'))
    .sort(highestFirst)
    .at(-1);
  return { kind: 'readonly', text: `Only ${least ? `${least.name}s` : 'moderators'} can post in #${name}` };
}

/** Whom the composer offers to mention besides people. */
export function mentionGroupsOf(detail: Pick<Detail, 'me' | 'roles' | 'members'>, userId: string) {
  return {
    roles: detail.roles
      .filter(isGiven)
      .map(({ id, name, kind, mentionable, color, memberCount }) => ({
        id,
        name,
        kind,
        mentionable,
        color: roleNight(color).text,
        count: memberCount,
      }))
      .sort((a, b) => b.count - a.count),
    myRoleIds: roleIdsOf(detail, userId),
    canEveryone: can(detail, 'mentionEveryone'),
    onlineIds: onlineMembers(detail).map(({ user }) => user.id),
  };
}

export type MentionGroups = ReturnType<typeof mentionGroupsOf>;
