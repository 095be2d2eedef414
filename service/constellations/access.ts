import type { Context } from 'hono';
import { ALL_PERMISSIONS, type Permission } from '@/rules/constellations';
import { canSeeNebula } from '@/rules/gates';
import { type Chat, newMembership } from '../chats/state';
import type { Account } from '../people/state';
import { type Service, signedIn } from '../server/frame';
import { refuse } from '../server/http';
import type { State } from '../server/state';
import { stamp } from '../server/time';
import type { Constellation, StoredNebula, StoredRole } from './state';

/** Who is asking, and the constellation they ask of, when they are in it. Others don't learn whether it exists. */
export function inside(c: Context, service: Service) {
  const { me } = signedIn(c, service);
  const cx = service.state.constellations.get(c.req.param('cid') ?? '');
  const place = cx?.members.get(me.id);
  if (!cx || !place) return refuse(404, "That constellation isn't available.");
  return { me, cx, place };
}

/** The same for one of its nebulas, with the chat that carries its messages. */
export function insideNebula(c: Context, service: Service) {
  const found = inside(c, service);
  const nebula = shownNebulas(found.cx, found.me.id).find(({ id }) => id === c.req.param('nid'));
  const chat = service.state.chats.get(nebula?.conversationId ?? '');
  if (!nebula || !chat) return refuse(404, "We couldn't find that nebula.");
  return { ...found, nebula, chat };
}

/** Invite-only ones look like none at all to those outside. */
export const canReach = ({ visibility, members, invites }: Constellation, me: Account) =>
  visibility !== 'invite' || members.has(me.id) || invites.some(({ userId }) => userId === me.id);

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

/** Nobody acts on themselves or on the owner, and others only on those ranked below them. */
export const outranks = (cx: Constellation, meId: string, userId: string) =>
  userId !== meId &&
  userId !== cx.ownerId &&
  (meId === cx.ownerId || topRole(cx, meId).position > topRole(cx, userId).position);

/** Moderators delete what others wrote, and what was left by those who are no longer here. */
export const mayErase = (cx: Constellation, meId: string, senderId: string) =>
  may(cx, meId, 'deleteMessages') && (!cx.members.has(senderId) || outranks(cx, meId, senderId));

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
