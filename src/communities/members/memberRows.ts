import type { ConstellationDetail, ConstellationMember } from '@/core/constellationRecords';
import { activityOf, type MemberActivity, memberGroups } from '@/core/memberGroups';

type Group = { title: string; color: string };

export type MemberEntry = Group & { key: string } & (
    | { kind: 'heading'; count: number }
    | { kind: 'member'; member: ConstellationMember; activity: MemberActivity | null }
  );

type Detail = Pick<ConstellationDetail, 'ownerId' | 'roles' | 'members' | 'voice' | 'nebulas'>;

/** The members whom a search finds, each group under its heading. */
export function memberRows(detail: Detail, query: string, now: number): MemberEntry[] {
  const isSearch = query.trim() !== '';
  return memberGroups(detail, query).flatMap(({ key, title, color, members }): MemberEntry[] => {
    // A role counts everybody who holds it, also those listed under a higher one.
    const holders = isSearch ? undefined : detail.roles.find(({ id }) => id === key)?.memberCount;
    return [
      { kind: 'heading', key: `role ${key}`, title, color, count: holders ?? members.length },
      ...members.map((member) => ({
        kind: 'member' as const,
        // Another one in each place that somebody may have.
        key: `${key} ${member.status === 'offline'} ${member.user.id}`,
        title,
        color,
        member,
        activity: activityOf(detail, member, now),
      })),
    ];
  });
}
