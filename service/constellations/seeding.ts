/*
 * Turns a short description into one or more constellations in the service's state and returns
 * their ids. Names are resolved on the way: people through the `person` callback, and templates,
 * roles and nebulas by searching for them. Founding comes first, because members, links and events
 * refer to its roles, owner and nebulas. Members are entered directly, without the limits, log
 * entry and greetings of `admit`.
 */
import type { ForumConfig } from '@/core/constellationRecords';
import { CONSTELLATION_TEMPLATES } from '@/rules/constellationTemplates';
import type { RsvpAnswer } from '@/rules/plannedEvents';
import type { Account } from '../people/state';
import type { Service } from '../server/frame';
import { newId } from '../server/ids';
import { stamp } from '../server/time';
import { letCrowdIn } from '../world/crowd';
import { seatMembers } from './access';
import { planEvent } from './events';
import { found } from './founding';
import { type Constellation, newPlace, type StoredEvent } from './state';

type SeedEvent = Partial<Pick<StoredEvent, 'title' | 'description' | 'cancelledAt'>> & {
  /** From now on. */
  startsInMs: number;
  /** Names of nebulas: where it's announced, and where it takes place. */
  nebula?: string;
  voice?: string;
  host?: string;
  answers?: Record<string, RsvpAnswer>;
};

/** What a test wants. People are named by username, roles by their names. */
export type SeedConstellation = Partial<
  Pick<Constellation, 'visibility' | 'type' | 'tags' | 'description' | 'color' | 'onboarding'>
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
  /** A forum more, "questions". */
  forum?: boolean;
  /** Codes of invite links. */
  events?: SeedEvent[];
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
  // Only an absent count gives a single constellation under its plain name. A count of 2 for
  // "Club" gives "Club 1" and "Club 2", a count of 1 still gives "Club 1", and 0 gives an empty
  // list.
  if (count === undefined) return [seedOne(service, seed, person)];
  return Array.from({ length: count }, (_, at) =>
    seedOne(service, { ...seed, name: `${seed.name} ${at + 1}` }, person),
  );
}

const QUESTIONS: ForumConfig = {
  tags: (['tools', 'solved'] as const).map((name) => ({ id: name, name, color: 'green', staffOnly: false })),
  requireTag: false,
};

function seedOne(service: Service, seed: SeedConstellation, person: (name: string) => Account): string {
  const {
    owner,
    template,
    members = {},
    crowd = 0,
    nebulas = 0,
    forum = false,
    links = [],
    events = [],
    invites = [],
    ...about
  } = seed;
  const plan = CONSTELLATION_TEMPLATES.find(({ id }) => id === (template ?? 'blank'));
  if (!plan) throw new Error(`No template "${template}".`);
  const more = Array.from({ length: nebulas }, (_, at) => ({
    name: `more-${at + 1}`,
    kind: 'text' as const,
  }));
  const added = forum ? [...more, { name: 'questions', kind: 'forum' as const, forum: QUESTIONS }] : more;
  // Builds a new list instead of pushing, since the template's own categories are shared by
  // everything founded from it.
  const categories =
    added.length > 0 ? [...plan.categories, { name: 'More', nebulas: added }] : plan.categories;
  // The default visibility stands before the spread, so one named in the seed wins.
  const cx = found(service, person(owner), { ...plan, categories }, { visibility: 'invite', ...about });
  const enter = (member: Account, roles: string[] = []) => {
    // A role name that the template doesn't have is passed over silently, and the member enters
    // without it.
    const roleIds = cx.roles.filter(({ name }) => roles.includes(name)).map(({ id }) => id);
    // Marked as welcomed right away, where `newPlace` alone would leave that open.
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
  for (const { startsInMs, nebula, voice, host = owner, answers = {}, ...event } of events) {
    // A named nebula may be of any kind. Without a name, the first text nebula is taken.
    const place = cx.nebulas.find(({ name, kind }) => (nebula ? name === nebula : kind === 'text'));
    if (!place) throw new Error(`No nebula "${nebula}".`);
    // Times count from now, so a `startsInMs` of -60000 gives an event that began a minute ago. An
    // unknown voice nebula becomes null, whereas an unknown place to announce it throws above.
    planEvent(service, cx, place, {
      title: 'Event',
      ...event,
      startsAt: stamp(Date.now() + startsInMs),
      hostId: person(host).id,
      voiceNebulaId: cx.nebulas.find(({ name }) => name === voice)?.id ?? null,
      answers: new Map(Object.entries(answers).map(([name, answer]) => [person(name).id, answer])),
    });
  }
  return cx.id;
}
