import { CONSTELLATION_TEMPLATES } from '@/rules/constellationTemplates';
import type { Account } from '../people/state';
import type { Service } from '../server/frame';
import { newId } from '../server/ids';
import { stamp } from '../server/time';
import { letCrowdIn } from '../world/crowd';
import { seatMembers } from './access';
import { found } from './founding';
import { type Constellation, newPlace } from './state';

/** What a test wants. People are named by username, roles by their names. */
export type SeedConstellation = Partial<
  Pick<Constellation, 'visibility' | 'type' | 'tags' | 'description' | 'color'>
> & {
  name: string;
  owner: string;
  template?: string;
  /** The others, each with their roles. */
  members?: Record<string, string[]>;
  /** That many members more, whom nobody knows. */
  crowd?: number;
  /** That many text nebulas more. */
  nebulas?: number;
  /** Codes of invite links. */
  links?: string[];
  invites?: string[];
  /** That many of them, numbered. */
  count?: number;
};

export function seedConstellation(
  service: Service,
  seed: SeedConstellation,
  person: (name: string) => Account,
): string[] {
  const { count } = seed;
  if (count === undefined) return [seedOne(service, seed, person)];
  return Array.from({ length: count }, (_, at) =>
    seedOne(service, { ...seed, name: `${seed.name} ${at + 1}` }, person),
  );
}

function seedOne(service: Service, seed: SeedConstellation, person: (name: string) => Account): string {
  const { owner, template, members = {}, crowd = 0, nebulas = 0, links = [], invites = [], ...about } = seed;
  const plan = CONSTELLATION_TEMPLATES.find(({ id }) => id === (template ?? 'blank'));
  if (!plan) throw new Error(`No template "${template}".`);
  const more = Array.from({ length: nebulas }, (_, at) => ({
    name: `more-${at + 1}`,
    kind: 'text' as const,
  }));
  const categories =
    more.length > 0 ? [...plan.categories, { name: 'More', nebulas: more }] : plan.categories;
  const cx = found(service, person(owner), { ...plan, categories }, { visibility: 'invite', ...about });
  const enter = (member: Account, roles: string[] = []) => {
    const roleIds = cx.roles.filter(({ name }) => roles.includes(name)).map(({ id }) => id);
    cx.members.set(member.id, { ...newPlace(roleIds), welcomedAt: stamp() });
    member.constellations.push(cx.id);
  };
  for (const [name, roles] of Object.entries(members)) enter(person(name), roles);
  letCrowdIn(service, cx, crowd);
  for (const code of links) {
    const link = { id: newId(), code, uses: 0, maxUses: null, expiresAt: null };
    cx.links.push({ ...link, createdAt: stamp(), byId: cx.ownerId });
  }
  for (const name of invites) cx.invites.push({ id: newId(), userId: person(name).id, byId: cx.ownerId });
  seatMembers(service, cx);
  return cx.id;
}
