/*
 * Turns a constellation's detail into what a member list shows. memberGroups searches and sorts
 * the members once, gives each a single section key, and then fills the sections from that sorted
 * list, so the order within a section needs no second sort. activityOf works out the line of text
 * for one member from the same detail. Both only read what they are given and return new objects.
 */
import { compareNames } from '@/rules';
import { playingFor } from '@/rules/playedGames';
import type { ConstellationDetail, ConstellationMember } from './constellationRecords';
import { highestFirst, isGiven, roleColor, topRoleOf } from './roles';

type Detail = ConstellationDetail;

export type MemberSection = { key: string; title: string; color: string; members: ConstellationMember[] };

/** Who is there before who isn't, then by name. */
const inOrder = (a: ConstellationMember, b: ConstellationMember) =>
  Number(a.status === 'offline') - Number(b.status === 'offline') ||
  compareNames(a.user.displayName, b.user.displayName);

/** The members whom a search finds, by their top role. */
export function memberGroups(
  detail: Pick<Detail, 'ownerId' | 'roles' | 'members'>,
  query = '',
): MemberSection[] {
  const wanted = query.trim().toLowerCase().replace(/^@/, '');
  const found = detail.members
    .filter(({ user }) =>
      [user.displayName, user.username].some((name) => name.toLowerCase().includes(wanted)),
    )
    .sort(inOrder);
  const listed = detail.roles.filter((role) => isGiven(role) && !role.selfAssign).sort(highestFirst);
  const everybody = detail.roles.find(({ kind }) => kind === 'member');

  const keyOf = ({ user, roleIds }: ConstellationMember) => {
    if (user.id === detail.ownerId) return 'owner';
    const top = topRoleOf(detail, user.id, roleIds);
    // `includes` compares by identity, so this relies on topRoleOf returning one of the objects in
    // detail.roles. A top role that isn't listed puts its holder under "member".
    return listed.includes(top) ? top.id : 'member';
  };
  const keys = new Map(found.map((member) => [member, keyOf(member)]));

  return [
    { key: 'owner', title: 'Owner', color: roleColor({ kind: 'owner' }) },
    ...listed.map((role) => ({ key: role.id, title: role.name, color: roleColor(role) })),
    { key: 'member', title: everybody?.name ?? 'Member', color: roleColor(everybody ?? { kind: 'member' }) },
  ]
    .map((section) => ({ ...section, members: found.filter((member) => keys.get(member) === section.key) }))
    .filter(({ members }) => members.length > 0);
}

export type MemberActivity = { text: string; voice: boolean };

/** What somebody is doing: talking, playing, or what their status says. */
export function activityOf(
  { voice, nebulas }: Pick<Detail, 'voice' | 'nebulas'>,
  { user, playing, activity }: ConstellationMember,
  now: number,
): MemberActivity | null {
  // Voice wins over a game, and a game over the status text. Somebody sharing in "Lounge" gets
  // "Streaming in Lounge".
  const entry = voice.find(({ userIds }) => userIds.includes(user.id));
  if (entry) {
    const name = nebulas.find(({ id }) => id === entry.nebulaId)?.name ?? 'voice';
    return { text: `${entry.sharing.includes(user.id) ? 'Streaming in' : 'In'} ${name}`, voice: true };
  }
  if (playing) return { text: `${playing.name} · ${playingFor(playing.since, now)}`, voice: false };
  return activity ? { text: activity, voice: false } : null;
}
