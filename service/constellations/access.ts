import { ALL_PERMISSIONS, type Permission } from '@/rules/constellations';
import { canSeeNebula } from '@/rules/gates';
import { type Chat, newMembership } from '../chats/state';
import type { Account } from '../people/state';
import type { Service } from '../server/frame';
import { refuse } from '../server/http';
import type { State } from '../server/state';
import { stamp } from '../server/time';
import type { Constellation, StoredNebula, StoredRole } from './state';

/** The constellation, when this person is in it. Others don't learn whether it exists. */
export function constellationOf({ state }: Service, id: string, me: Account) {
  const cx = state.constellations.get(id);
  const place = cx?.members.get(me.id);
  if (!cx || !place) return refuse(404, "That constellation isn't available.");
  return { cx, place };
}

export function nebulaOfChat({ constellations }: State, chat: Chat) {
  const cx = constellations.get(chat.constellationId ?? '');
  const nebula = cx?.nebulas.find(({ conversationId }) => conversationId === chat.id);
  return cx && nebula && { cx, nebula };
}

// Roles and rights

export function rolesOf(cx: Constellation, userId: string) {
  const held = cx.members.get(userId)?.roleIds ?? [];
  return cx.roles.filter(
    ({ id, kind }) => kind === 'member' || (kind === 'owner' && userId === cx.ownerId) || held.includes(id),
  );
}

/** Roles that people pick themselves say what they like, not what they are here. */
export function topRole(cx: Constellation, userId: string): StoredRole {
  const ranked = rolesOf(cx, userId).filter(({ selfAssign }) => !selfAssign);
  return ranked.reduce((top, role) => (role.position > top.position ? role : top));
}

export const permissionsOf = (cx: Constellation, userId: string): Permission[] =>
  userId === cx.ownerId
    ? ALL_PERMISSIONS
    : [...new Set(rolesOf(cx, userId).flatMap(({ permissions }) => permissions))];

export const may = (cx: Constellation, userId: string, permission: Permission) =>
  permissionsOf(cx, userId).includes(permission);

/** Somebody of lower rank than this moderator, who may act on them. */
export function memberBelow({ state }: Service, cx: Constellation, me: Account, userId: string): Account {
  const other = state.accounts.get(userId);
  if (!other || !cx.members.has(other.id)) return refuse(404, "They aren't in this constellation.");
  if (topRole(cx, other.id).position >= topRole(cx, me.id).position) {
    refuse(403, "You can't do that to somebody of your rank or above.");
  }
  return other;
}

const categoryOf = (cx: Constellation, nebula: StoredNebula) =>
  cx.categories.find(({ id }) => id === nebula.categoryId);

/** The nebulas whose gates are open to somebody, those that they hid themselves among them. */
export function openNebulas(cx: Constellation, userId: string) {
  const roleIds = new Set(rolesOf(cx, userId).map(({ id }) => id));
  const manages = may(cx, userId, 'manageNebulas');
  return cx.nebulas.filter((nebula) => canSeeNebula(manages, roleIds, nebula, categoryOf(cx, nebula)));
}

export const shownNebulas = (cx: Constellation, userId: string) =>
  openNebulas(cx, userId).filter(({ id }) => !cx.members.get(userId)?.hidden.has(id));

/**
 * Puts into each nebula's chat exactly the members who see it. Messages, typing and files then need no rule of
 * their own. To be called after every change of members, roles and gates.
 */
export function seatMembers({ state }: Service, cx: Constellation) {
  const now = stamp();
  const shown = new Map([...cx.members.keys()].map((id) => [id, new Set(shownNebulas(cx, id))]));
  for (const nebula of cx.nebulas) {
    const chat = state.chats.get(nebula.conversationId);
    if (!chat) continue;
    for (const id of chat.members.keys()) if (!shown.get(id)?.has(nebula)) chat.members.delete(id);
    for (const [id, nebulas] of shown) {
      if (nebulas.has(nebula) && !chat.members.has(id)) chat.members.set(id, newMembership(now));
    }
  }
}
