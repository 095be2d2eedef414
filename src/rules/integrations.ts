/**
 * Defines what API keys and webhooks of a constellation may use: limits, scopes, the shape of a
 * key, lifetimes and event names, beside the built-in tools and whether one still needs setting
 * up. The id types are derived from the `as const` lists, so a changed entry changes its type with
 * it.
 */
export const API_KEY_NAME_MAX = 40;
export const API_KEYS_PER_CONSTELLATION_MAX = 10;
export const API_KEY_ALLOWED_IPS_MAX = 10;

/** What a key may do. */
export const INTEGRATION_SCOPES = [
  {
    id: 'members:read',
    name: 'Read members & roles',
    what: 'Look up who is in the constellation and their roles. Never emails, friends or messages.',
  },
  {
    id: 'link',
    name: 'Link game accounts',
    what: 'Give players a one-time code to link their Quivel account to your server.',
  },
  {
    id: 'messages:write',
    name: 'Post in nebulas you pick',
    what: 'Send messages (with buttons) into the nebulas you pick.',
  },
  {
    id: 'roles:write',
    name: 'Give and take roles',
    what: 'Only roles below its own, like a person with Manage roles.',
  },
  {
    id: 'commands',
    name: 'Slash commands',
    what: 'Add commands like /whitelist that members can use in the message box.',
  },
  {
    id: 'messages:read',
    name: 'Read messages in nebulas you pick',
    what: 'Only for bridges (like Discord). Members of those nebulas see a notice.',
  },
] as const;

export type IntegrationScope = (typeof INTEGRATION_SCOPES)[number]['id'];

/**
 * Compares strictly with the listed ids, so a value that is not a string gives false instead of
 * failing.
 */
export const isIntegrationScope = (value: unknown): value is IntegrationScope =>
  INTEGRATION_SCOPES.some(({ id }) => id === value);

export const API_KEY_PREFIX = 'qvl_';
/**
 * Anchored at both ends: the 4 characters of the prefix, then exactly 43 letters, digits, `_` or
 * `-`, 47 in all. The prefix goes in unescaped, so it must hold no character that is special in a
 * regular expression.
 */
export const API_KEY_PATTERN = new RegExp(`^${API_KEY_PREFIX}[\\w-]{43}$`);

/** A key in lists, of which only the beginning is kept. */
export const apiKeyShown = (beginning: string) => `${beginning}••••••••`;

/**
 * `days` is null for a key without an end and has to be tested before any reckoning, since null
 * counts as 0 in arithmetic. A year is a flat 365 days.
 */
export const API_KEY_LIFETIMES = [
  { id: 'never', name: 'Never (until you reset it)', days: null },
  { id: '30d', name: 'In 30 days', days: 30 },
  { id: '90d', name: 'In 90 days', days: 90 },
  { id: '1y', name: 'In a year', days: 365 },
] as const;

export type ApiKeyLifetime = (typeof API_KEY_LIFETIMES)[number]['id'];

export const WEBHOOK_EVENTS = [
  { id: 'member.joined', name: 'Member joined' },
  { id: 'member.left', name: 'Member left (or was removed)' },
  { id: 'member.roles', name: "Someone's roles changed" },
] as const;

export type WebhookEvent = (typeof WEBHOOK_EVENTS)[number]['id'];

/** Our own tools, in the order in which they are shown. */
export const BUILT_IN_TOOLS = [
  { id: 'tickets', name: 'Tickets', what: 'Private help nebulas with staff' },
  { id: 'welcome', name: 'Welcome', what: 'Greets new members' },
  { id: 'buttonRoles', name: 'Button roles', what: 'Pick self-assigned roles' },
  { id: 'logging', name: 'Logging', what: 'Joins, edits, deletes to staff' },
  { id: 'giveaways', name: 'Giveaways', what: 'Enter with a button' },
] as const;

/** Whether a tool has to be told first where and how it works. */
export const needsSetUp = (toolId: string, state?: { settings: object }) =>
  toolId !== 'giveaways' && Object.keys(state?.settings ?? {}).length === 0;
