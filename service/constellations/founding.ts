/*
 * Builds a whole constellation from a plan and enters it in the shared state. found makes the
 * roles first, since the gates of categories and nebulas turn role names into their ids, then the
 * categories, which the nebulas point to. newNebula creates a chat for each nebula on the way.
 * Only then is the constellation put together, stored, listed with its owner and seated.
 */
import type { Category, NebulaKind, RoleGate } from '@/core/constellationRecords';
import { ACCENT_THEME } from '@/rules';
import { ALL_PERMISSIONS, DEFAULT_ROLES, DEFAULT_WELCOME } from '@/rules/constellations';
import type { ConstellationTemplate } from '@/rules/constellationTemplates';
import { newChat } from '../chats/state';
import type { Account } from '../people/state';
import type { Service } from '../server/frame';
import { newId } from '../server/ids';
import { stamp } from '../server/time';
import { seatMembers } from './access';
import { type Constellation, newPlace, type StoredNebula, type StoredRole } from './state';

type PlannedNebula = { name: string; kind: NebulaKind; topic?: string; roles?: string[] } & Partial<
  Pick<StoredNebula, 'readOnly' | 'optional' | 'forum'>
>;

/** What a constellation is built from: one of the templates, or more. Gates name their roles. */
export type Plan = Pick<ConstellationTemplate, 'accent' | 'roles' | 'rules'> & {
  categories: { name: string; roles?: string[]; nebulas: PlannedNebula[] }[];
};

/**
 * Name and visibility are a must; anything else given here wins over what found would set.
 */
type About = Pick<Constellation, 'name' | 'visibility'> & Partial<Constellation>;

function planRoles(plan: Plan, idFor: (name: string) => string): StoredRole[] {
  const [admin, moderator, member] = DEFAULT_ROLES;
  // Roles of a plan start without rights, whatever else they bring along.
  const custom = plan.roles.map((role) => ({ ...role, kind: 'custom' as const, permissions: [] }));
  const owner = {
    kind: 'owner' as const,
    name: 'Owner',
    color: 'ember' as const,
    permissions: ALL_PERMISSIONS,
  };
  // Highest rank first. The flatMap drops a default role that isn't there, as undefined becomes an
  // empty list.
  const ranked = [owner, admin, moderator, ...custom, member].flatMap((role) => role ?? []);
  // The last one gets 0. With two custom roles the owner has 5, admins 4, moderators 3, the custom
  // ones 2 and 1, and members 0. A role may bring its own selfAssign, but id, position and
  // mentionable come after the spread and always win.
  return ranked.map((role, i) => ({
    selfAssign: false,
    ...role,
    id: idFor(`role ${role.name}`),
    position: ranked.length - 1 - i,
    mentionable: role.kind === 'custom' || role.kind === 'moderator',
  }));
}

type Begun = { constellationId: string; createdBy: string; createdAt?: string };

/** With the chat that carries its messages. */
export function newNebula(
  { state }: Service,
  begun: Begun,
  about: Pick<StoredNebula, 'name' | 'kind' | 'position'> & Partial<StoredNebula>,
  ids: { id: string; chatId: string } = { id: newId(), chatId: newId() },
): StoredNebula {
  // The time of begun, if given, replaces the current one, so a nebula can be dated back together
  // with its constellation.
  const chat = newChat({ createdAt: stamp(), ...begun, id: ids.chatId, kind: 'nebula' }, []);
  // The chat is stored at once, but the nebula is only returned. Whoever calls this has to add it
  // to the constellation.
  state.chats.set(chat.id, chat);
  return {
    id: ids.id,
    categoryId: null,
    topic: null,
    conversationId: chat.id,
    visibility: 'everyone',
    roleIds: [],
    readOnly: false,
    optional: false,
    threadsStaffOnly: false,
    sharedWith: [],
    ...about,
  };
}

/**
 * With an idFor of their own, callers can get ids that follow from the names. Prefixes such as
 * "role" and "category" keep two things of the same name apart.
 */
export function found(
  service: Service,
  owner: Account,
  plan: Plan,
  about: About,
  { idFor = newId, createdAt = stamp() }: { idFor?: (name: string) => string; createdAt?: string } = {},
): Constellation {
  const { state } = service;
  const roles = planRoles(plan, idFor);
  // No list means open to everyone. An empty list still means "roles", but with none that fits,
  // and names that no role has are dropped.
  const gate = (names?: string[]): RoleGate => ({
    visibility: names ? 'roles' : 'everyone',
    roleIds: roles.filter(({ name }) => names?.includes(name)).map(({ id }) => id),
  });
  const categories: Category[] = plan.categories.map(({ name, roles: only }, position) => ({
    id: idFor(`category ${name}`),
    name,
    position,
    ...gate(only),
  }));
  // Needed before the nebulas are made, because each chat records the constellation that it
  // belongs to.
  const id = idFor('constellation');
  // Positions count through the whole constellation and don't start again in each category: after
  // one with 3 nebulas, the next begins at 3.
  const nebulas = plan.categories
    .flatMap(({ nebulas: planned }, i) => planned.map((nebula) => ({ nebula, category: categories[i] })))
    .map(({ nebula: { roles: only, ...nebula }, category }, position) =>
      newNebula(
        service,
        { constellationId: id, createdBy: owner.id, createdAt },
        { ...nebula, categoryId: category?.id ?? null, position, ...gate(only) },
        { id: idFor(`nebula ${nebula.name}`), chatId: idFor(`chat ${nebula.name}`) },
      ),
    );
  // The default welcome is copied, so that changing it here doesn't change the default for others.
  const cx: Constellation = {
    id,
    description: null,
    type: null,
    tags: [],
    color: ACCENT_THEME[plan.accent].legacy,
    accent: plan.accent,
    ownerId: owner.id,
    forwarding: true,
    welcome: { ...DEFAULT_WELCOME },
    icon: null,
    banner: null,
    rules: plan.rules,
    onboarding: { enabled: false, questions: [] },
    roles,
    categories,
    nebulas,
    events: [],
    members: new Map([[owner.id, { ...newPlace([], createdAt), welcomedAt: createdAt }]]),
    requests: new Map(),
    voiceMutes: [],
    timeouts: new Map(),
    bans: new Map(),
    invites: [],
    links: [],
    keys: [],
    tools: new Map(),
    follows: { alerts: [], members: null },
    log: [],
    ...about,
  };
  state.constellations.set(id, cx);
  // The membership is kept on both sides: the owner is among the members, and their account lists
  // the constellation.
  owner.constellations.push(id);
  // Comes last, when the nebulas, their chats and the owner's place all exist.
  seatMembers(service, cx);
  return cx;
}
