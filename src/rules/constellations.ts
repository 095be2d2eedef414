/*
 * Holds the limits, choices and default roles of constellations, and the small pure functions that
 * check or clean values against them. The id types are derived from the lists, so a new
 * constellation type or permission widens both its type and what the checks accept. Tags are
 * cleaned first and measured afterwards. The milestone search takes the last match, so its list of
 * counts has to stay in ascending order.
 */
import type { RoleColor } from './constellationColors';
import { initialsOf, isOneOf, wordsOf } from './text';

export const CONSTELLATION_NAME_MAX = 40;
export const CONSTELLATION_DESCRIPTION_MAX = 300;
export const NEBULA_NAME_MAX = 32;
export const NEBULA_TOPIC_MAX = 120;
export const CATEGORY_NAME_MAX = 32;
export const ROLE_NAME_MAX = 24;
export const CONSTELLATION_MEMBERS_MAX = 250;
export const NEBULAS_MAX = 50;
export const CATEGORIES_MAX = 20;
export const CUSTOM_ROLES_MAX = 15;
export const CONSTELLATIONS_OWNED_MAX = 10;
export const CONSTELLATIONS_JOINED_MAX = 100;
export const VOICE_NEBULA_MAX = 50;
export const CONSTELLATION_TAGS_MAX = 5;
/**
 * Counts what is left after cleaning: '#' signs in front and spaces around the tag don't use it
 * up.
 */
export const CONSTELLATION_TAG_MAX = 20;
export const JOIN_REQUEST_NOTE_MAX = 200;
export const MODERATION_REASON_MAX = 200;
export const PINNED_NEBULAS_MAX = 8;
export const CHATTING_PEOPLE = 2;
export const CHATTING_WINDOW_MS = 180000;

/** Member counts that are celebrated. */
export const MEMBER_MILESTONES = [10, 50, 100, 250, 500, 1000];

export const DEFAULT_WELCOME = { screen: true, joinLines: true, milestones: true, preview: true };

export const VISIBILITY_LABELS = {
  invite: { name: 'Invite only', what: 'Only people with an invite can join' },
  public: { name: 'Public', what: 'Listed in the directory · anyone can join' },
  approval: { name: 'Public, approval needed', what: 'Listed in the directory · a moderator lets people in' },
};

export type ConstellationVisibility = keyof typeof VISIBILITY_LABELS;
/**
 * Object.keys is typed as plain strings, hence the cast. The order is that of the labels: invite,
 * public, approval.
 */
export const CONSTELLATION_VISIBILITIES = Object.keys(VISIBILITY_LABELS) as ConstellationVisibility[];

export const CONSTELLATION_TYPES = [
  { id: 'gaming', name: 'Gaming' },
  { id: 'study', name: 'Study' },
  { id: 'friends', name: 'Friends & hangout' },
  { id: 'music', name: 'Music' },
  { id: 'art', name: 'Art & creative' },
  { id: 'sports', name: 'Sports' },
  { id: 'tech', name: 'Tech' },
  { id: 'other', name: 'Other' },
] as const;

export type ConstellationType = (typeof CONSTELLATION_TYPES)[number]['id'];

export const PERMISSIONS = [
  { id: 'deleteMessages', name: 'Delete messages', what: "Anyone's, in every nebula" },
  { id: 'timeoutKick', name: 'Time out and kick members', what: 'Members only, never Admins or the Owner' },
  { id: 'ban', name: 'Ban people', what: "They can't come back until they're unbanned" },
  { id: 'muteVoice', name: 'Mute people in voice nebulas', what: null },
  { id: 'manageNebulas', name: 'Manage nebulas and categories', what: 'Create, rename, reorder, delete' },
  { id: 'invite', name: 'Invite people', what: null },
  {
    id: 'approveRequests',
    name: 'Approve join requests',
    what: 'When people ask to join from the directory',
  },
  { id: 'manageRoles', name: 'Manage roles below this one', what: null },
  {
    id: 'manageConstellation',
    name: 'Edit constellation settings',
    what: 'Name, icon, color, description, who can join',
  },
  { id: 'events', name: 'Create events', what: 'Plan events with RSVP in nebulas they can post in' },
  {
    id: 'mentionEveryone',
    name: 'Mention @everyone, @here and all roles',
    what: 'Without it, @everyone is plain text',
  },
] as const;

export type Permission = (typeof PERMISSIONS)[number]['id'];
/**
 * The default Admin role holds this same array and isPermission is given it too, so changing it in
 * place would alter both.
 */
export const ALL_PERMISSIONS: Permission[] = PERMISSIONS.map(({ id }) => id);

/**
 * Permissions are typed by id, so a misspelt one doesn't compile. A permission added to the list
 * above reaches Admin by itself, while Moderator and Member must name it. Moderator goes without
 * ban, manageNebulas, manageRoles and manageConstellation.
 */
export const DEFAULT_ROLES: {
  kind: 'admin' | 'moderator' | 'member';
  name: string;
  color: RoleColor;
  permissions: Permission[];
}[] = [
  { kind: 'admin', name: 'Admin', color: 'lagoon', permissions: ALL_PERMISSIONS },
  {
    kind: 'moderator',
    name: 'Moderator',
    color: 'violet',
    permissions: [
      'deleteMessages',
      'timeoutKick',
      'muteVoice',
      'invite',
      'approveRequests',
      'events',
      'mentionEveryone',
    ],
  },
  { kind: 'member', name: 'Member', color: 'gray', permissions: ['invite', 'events'] },
];

export const TIMEOUT_LENGTHS = [
  { id: '5m', name: '5 minutes', ms: 300000 },
  { id: '1h', name: '1 hour', ms: 3600000 },
  { id: '1d', name: '1 day', ms: 86400000 },
  { id: '1w', name: '1 week', ms: 604800000 },
] as const;

export type TimeoutLength = (typeof TIMEOUT_LENGTHS)[number]['id'];

/**
 * A null `ms` stands for a link without an end, and arithmetic would take it for 0, so test for it
 * first. The 30 days, 2592000000 ms, exceed a signed 32-bit integer, whose largest value is
 * 2147483647.
 */
export const LINK_LIFETIMES = [
  { id: '1d', name: '1 day', ms: 86400000 },
  { id: '7d', name: '7 days', ms: 604800000 },
  { id: '30d', name: '30 days', ms: 2592000000 },
  { id: 'never', name: 'Never', ms: null },
] as const;

export type LinkLifetime = (typeof LINK_LIFETIMES)[number]['id'];
export const DEFAULT_LINK_LIFETIME: LinkLifetime = '7d';

export const MY_GAMES_VISIBILITY = [
  { id: 'everyone', name: 'Everyone' },
  { id: 'friends', name: 'Friends' },
  { id: 'only_me', name: 'Only me' },
] as const;

export type MyGamesVisibility = (typeof MY_GAMES_VISIBILITY)[number]['id'];

export const isConstellationType = (value: unknown) => CONSTELLATION_TYPES.some(({ id }) => id === value);
export const isPermission = (value: unknown) => isOneOf(ALL_PERMISSIONS, value);

/** What a constellation without a picture shows. */
export const constellationInitials = (name: string) => initialsOf(wordsOf(name).slice(0, 2));

/** A tag as constellations carry it, or null where it can't be one. */
export function cleanTag(typed: string) {
  // Order matters. NFKC comes first, as it turns a full-width number sign into the '#' that is
  // stripped later, and trimming has to precede that strip, which only looks at the start. '
  // ##Raids  ' becomes '##Raids', '##raids', then 'raids'.
  const tag = typed.normalize('NFKC').trim().toLowerCase().replace(/^#+/, '').replace(/\s+/g, ' ');
  // The pattern wants at least one character, so an empty tag gives null. Length is in UTF-16
  // units: a letter outside the basic plane counts as two.
  return tag.length <= CONSTELLATION_TAG_MAX && /^[\p{L}\p{N}][\p{L}\p{N} '&+-]*$/u.test(tag) ? tag : null;
}

/** The member count to celebrate after a change, the largest if several were passed. */
export const milestoneReached = (before: number, after: number) =>
  MEMBER_MILESTONES.findLast((count) => count > before && count <= after) ?? null;
