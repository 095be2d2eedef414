import type { ConstellationDetail } from '@/core/constellationRecords';
import { roleIdsOf } from '@/core/roles';

/** A nebula that comes with a role that I can give myself. */
type Unlock = { roleId: string; name: string; comesWith: string; on: boolean };

export function unlocksFor(c: ConstellationDetail, meId: string): Unlock[] {
  const mine = roleIdsOf(c, meId);
  const answers = c.onboarding?.questions.flatMap((question) => question.answers) ?? [];
  return Object.entries(c.unlocks).flatMap(([roleId, names]) => {
    const answer = answers.find(({ roleIds }) => roleIds.includes(roleId));
    const role = c.roles.find(({ id }) => id === roleId);
    const comesWith = answer
      ? `Comes with the ${answer.label} answer`
      : `Comes with the ${role?.name ?? ''} role`;
    const on = mine.includes(roleId);
    return [...new Set(names)].map((name) => ({ roleId, name: name.replace(/^#/, ''), comesWith, on }));
  });
}

/**
 * All roles that I give myself, with or without this one. The server takes away those that are left out: whoever opens
 * one nebula keeps the others.
 */
export function rolesWith(c: ConstellationDetail, meId: string, roleId: string, on: boolean): string[] {
  const isOwn = (id: string) => id in c.unlocks || c.roles.some((role) => role.id === id && role.selfAssign);
  const others = roleIdsOf(c, meId).filter((id) => id !== roleId && isOwn(id));
  return on ? [...others, roleId] : others;
}

/** Roles that I give myself without an answer. */
export const ownRoles = (c: ConstellationDetail) => c.roles.filter(({ selfAssign }) => selfAssign);

/** Whether there is anything that I could choose or change. */
export const hasChoices = (c: ConstellationDetail) =>
  !!c.onboarding?.enabled ||
  ownRoles(c).length > 0 ||
  Object.keys(c.unlocks).length > 0 ||
  optionalFor(c).length > 0;

/** The nebulas that everybody may hide, those that I see first. */
export const optionalFor = ({ nebulas, browse }: Pick<ConstellationDetail, 'nebulas' | 'browse'>) => [
  ...nebulas.filter(({ optional }) => optional).map(({ id, name }) => ({ id, name, on: true })),
  ...browse.map(({ id, name }) => ({ id, name, on: false })),
];
