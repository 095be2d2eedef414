/*
 * Builds the requests by which a person finds, joins, runs and moderates constellations, and those
 * for their games. No state is kept here: a function turns its arguments into a method, an address
 * and perhaps a body, and hands them to `request` or `upload`. Many changes go through `detail`,
 * whose answer holds the full constellation for the caller to swap in. Others answer with a list,
 * a single value or nothing typed, and after those the caller has to bring its own copy up to
 * date. The module is exported as `cx`, so short names such as `get` and `order` don't clash with
 * other modules.
 */
import type { MuteDuration } from '@/rules';
import type { LinkLifetime, MyGamesVisibility, TimeoutLength } from '@/rules/constellations';
import type { ConstellationTemplate } from '@/rules/constellationTemplates';
import type {
  Ban,
  Category,
  CfxPreview,
  ConstellationCard,
  ConstellationDetail,
  ConstellationNotifications,
  DirectoryEntry,
  FoundGame,
  GameEntry,
  InviteLink,
  InvitePreview,
  JoinRequest,
  ModerationEntry,
  Nebula,
  NebulaPin,
  NewsItem,
  NotifyLevel,
  OnboardingAnswers,
  PendingInvite,
  Role,
  RoleGate,
} from '../constellationRecords';
import { type Method, path, request, type UploadFile, upload } from '../http';
import type { Audience, Person, RoomAccess } from '../records';
import { encoded, field, query } from './answers';

/** The constellation as I see it now, whole: it replaces the one that the store holds. */
type DetailReply = { constellation: ConstellationDetail };

/**
 * Fixes the reply type in one place for the calls that answer with the whole constellation. The
 * parameter `path` hides the imported tag of the same name in this body, so callers finish the
 * address before they pass it.
 */
const detail = (method: Method, path: string, body?: unknown) => request<DetailReply>(method, path, body);

// The dashboard and the dock

export const dashboard = () =>
  request<{ constellations: ConstellationCard[]; invites: PendingInvite[] }>('GET', '/constellations');

/**
 * The position in the array is the only thing that tells the order, so pass the ids as they should
 * appear.
 */
export const order = (ids: string[]) => request('PUT', '/constellations/order', { ids });

/**
 * Shared by `create`, which needs all five fields, and `update`, which takes any part of them.
 */
type Overview = Pick<ConstellationDetail, 'name' | 'description' | 'visibility' | 'type' | 'tags'>;

/**
 * Only the id of the template is sent, next to the fields, in one flat body. A colour can't be
 * given here; that goes through `update`.
 */
export const create = (fields: Overview & { template: ConstellationTemplate['id'] }) =>
  detail('POST', '/constellations', fields);

/**
 * Takes no constellation id. `pin` and `unpin` answer in the same shape, so a caller can replace
 * its list with the result of whichever of the three ran last.
 */
export const pins = () => request<{ pins: NebulaPin[] }>('GET', '/constellations/pins');

/**
 * Also asked without a constellation id, so one call serves the whole dashboard.
 */
export const news = () => request<{ news: NewsItem[] }>('GET', '/constellations/news');

/**
 * Differs from `unpin` by the method alone; the address is the same and there is no body.
 */
export const pin = (cid: string, nid: string) =>
  request<{ pins: NebulaPin[] }>('PUT', path`/constellations/${cid}/nebulas/${nid}/pin`);

/**
 * Answers with the list of pins, so the caller needn't take the entry out itself.
 */
export const unpin = (cid: string, nid: string) =>
  request<{ pins: NebulaPin[] }>('DELETE', path`/constellations/${cid}/nebulas/${nid}/pin`);

/**
 * Without `before` the query gets an undefined value. The answer is typed as a count only, not as
 * the mentions themselves.
 */
export const mentions = (before?: string) =>
  request<{ unread: number }>('GET', `/constellations/mentions${query({ before })}`);

/** Which constellation and nebula a chat belongs to; "not_found" for an ordinary chat. */
export const chatOf = (conversationId: string) =>
  request<{ constellationId: string; nebulaId: string }>(
    'GET',
    path`/constellations/chats/${conversationId}`,
  );

// Finding and joining

export const discover = () =>
  request<{ tags: string[]; suggestions: DirectoryEntry[] }>('GET', '/constellations/discover');

/**
 * Empty values become undefined before they reach `query`: a text of only spaces trims to '' and
 * is dropped, and so are an empty or null type or tag. An offset of 0 is dropped as well, so the
 * first page is asked for without one, while an offset of 20 is sent as 20. For the next page,
 * repeat the same text, type and tag.
 */
export const directory = (text: string, type?: string | null, tag?: string | null, offset = 0) =>
  request<{ results: DirectoryEntry[]; hasMore: boolean }>(
    'GET',
    `/constellations/directory${query({
      q: text.trim() || undefined,
      type: type || undefined,
      tag: tag || undefined,
      offset: offset || undefined,
    })}`,
  );

/**
 * Reads only; the same code goes to `joinLink` once the person decides to join.
 */
export const linkPreview = (code: string) =>
  request<InvitePreview>('GET', path`/constellations/links/${code}`);

/**
 * Typed to answer with the constellation itself, unlike `join`, which may only report a filed
 * request.
 */
export const joinLink = (code: string) => detail('POST', path`/constellations/links/${code}/join`);

/**
 * Takes the id of the invite, not that of the constellation it leads to.
 */
export const dismissInvite = (id: string) => request('POST', path`/constellations/invites/${id}/dismiss`);

/** Where a moderator lets people in, the answer is that the request was filed. */
export const join = (cid: string, note?: string) =>
  request<Partial<DetailReply> & { requested?: boolean | null }>('POST', path`/constellations/${cid}/join`, {
    note: note || undefined,
  });

/**
 * Withdraws my own request, so no user id is needed. Moderators act through `decide`, which names
 * the user in the address.
 */
export const cancelRequest = (cid: string) => request('DELETE', path`/constellations/${cid}/request`);

/**
 * No constellation comes back in the type, so the caller has to drop its own copy after success.
 */
export const leave = (cid: string) => request('POST', path`/constellations/${cid}/leave`);

// One constellation

export async function get(cid: string): ReturnType<typeof detail> {
  // With `get('inbox')` the address is the one that `inbox` in community.ts reads. That answer has
  // counts and items but no `constellation`, so a successful result still turns into "not_found".
  // The `?.` also covers a success without data, and a failed result passes through with its own
  // error.
  const result = await detail('GET', path`/constellations/${cid}`);
  // An address can hold any word in place of the id. That of another call, as "inbox", answers with something else.
  return result.ok && !result.data?.constellation
    ? { ok: false, error: 'not_found', message: "That constellation isn't available." }
    : result;
}

/**
 * Pass only the fields that change. The answer is the whole constellation, not just those fields.
 */
export const update = (cid: string, fields: Partial<Overview & Pick<ConstellationDetail, 'color'>>) =>
  detail('PATCH', path`/constellations/${cid}`, fields);

/**
 * Goes through `upload` because the body is a file. Only the new `iconVersion` comes back, so the
 * caller has to put it into the constellation it holds.
 */
export const setIcon = (cid: string, file: UploadFile) =>
  upload<{ iconVersion: string }>('PUT', path`/constellations/${cid}/icon`, file);

/**
 * Answers with nothing typed, not even a version, so the caller clears the icon in its own copy.
 */
export const removeIcon = (cid: string) => request('DELETE', path`/constellations/${cid}/icon`);

/** The owner types the name to confirm. */
export const remove = (cid: string, name: string) =>
  request('DELETE', path`/constellations/${cid}`, { name });

export const transfer = (cid: string, userId: string) =>
  detail('POST', path`/constellations/${cid}/transfer`, { userId });

// My side of it

export const welcomeDone = (cid: string, agreed: boolean, roleIds: string[]) =>
  detail('POST', path`/constellations/${cid}/welcome`, { agreed, roleIds });

/**
 * The list is sent as given: an empty array goes out as an empty list and isn't left out.
 */
export const myRoles = (cid: string, roleIds: string[]) =>
  detail('PUT', path`/constellations/${cid}/me/roles`, { roleIds });

/**
 * `done` is a flag in the body here, not the helper of that name that other modules import from
 * './answers'.
 */
export const answerOnboarding = (cid: string, answers: OnboardingAnswers, done: boolean) =>
  detail('POST', path`/constellations/${cid}/onboarding/answers`, { answers, done });

/**
 * Showing and hiding share one method and address; the flag in the body tells them apart, unlike
 * `pin` and `unpin`.
 */
export const showNebula = (cid: string, nid: string, shown: boolean) =>
  detail('PUT', path`/constellations/${cid}/me/nebulas/${nid}`, { shown });

/**
 * Covers the constellation as a whole; `markRead` in conversations.ts does the same for a single
 * chat.
 */
export const readAll = (cid: string) => request('POST', path`/constellations/${cid}/read`);

/**
 * `mutedUntil` is kept out of the last form because muting has a form of its own, which sends a
 * duration rather than an end time. Null there is a real value to send, not a missing one.
 */
export type NotifyChange =
  | { level: NotifyLevel }
  | { mute: MuteDuration | null }
  | Partial<Omit<ConstellationNotifications, 'mutedUntil'>>;

/** One change a call. */
export const notifySettings = (cid: string, change: NotifyChange) =>
  request('PUT', path`/constellations/${cid}/notify`, change);

/** Null follows the constellation's own level. */
export const nebulaNotify = (cid: string, nid: string, level: NotifyLevel | null) =>
  request('PUT', path`/constellations/${cid}/nebulas/${nid}/notify`, { level });

// Nebulas and categories

export const addCategory = (cid: string, name: string) =>
  detail('POST', path`/constellations/${cid}/categories`, { name });

/**
 * Uses the same method and address as `categoryVisibility`. Each sends only its own fields, so a
 * rename says nothing about who can see the category.
 */
export const renameCategory = (cid: string, categoryId: string, name: string) =>
  detail('PATCH', path`/constellations/${cid}/categories/${categoryId}`, { name });

/**
 * Visibility and roles travel together, so a caller that changes one must pass the current value
 * of the other too.
 */
export const categoryVisibility = (
  cid: string,
  categoryId: string,
  visibility: Category['visibility'],
  roleIds: string[],
) => detail('PATCH', path`/constellations/${cid}/categories/${categoryId}`, { visibility, roleIds });

/**
 * Read the answer to learn where the category's nebulas ended up, rather than working it out on
 * the client.
 */
export const removeCategory = (cid: string, categoryId: string) =>
  detail('DELETE', path`/constellations/${cid}/categories/${categoryId}`);

/**
 * Sends both orders and the category of each nebula in one request, so a move between categories
 * needs no second call. No position field exists: with nebulas a and b both in category x, a
 * stands first only because it comes first in the array. TypeScript also accepts full `Nebula`
 * objects here, and they would be sent with all their fields, so map them down to the two first.
 */
export const layout = (cid: string, categories: string[], nebulas: Pick<Nebula, 'id' | 'categoryId'>[]) =>
  detail('PUT', path`/constellations/${cid}/layout`, { categories, nebulas });

/**
 * `kind` is missing on purpose of the type: `addNebula` adds it, and `updateNebula` therefore
 * can't change it.
 */
type NebulaFields = RoleGate & Pick<Nebula, 'name' | 'categoryId' | 'topic' | 'readOnly'>;

/**
 * The only call here that sets `kind`, so it has to be right from the start.
 */
export const addNebula = (cid: string, fields: NebulaFields & Pick<Nebula, 'kind'>) =>
  detail('POST', path`/constellations/${cid}/nebulas`, fields);

/**
 * Fields left out of `fields` aren't sent. To clear a value, send it explicitly in the form its
 * type allows.
 */
export const updateNebula = (cid: string, nid: string, fields: Partial<NebulaFields>) =>
  detail('PATCH', path`/constellations/${cid}/nebulas/${nid}`, fields);

/**
 * The answer no longer needs merging: swap in the returned constellation as after the other
 * `detail` calls.
 */
export const removeNebula = (cid: string, nid: string) =>
  detail('DELETE', path`/constellations/${cid}/nebulas/${nid}`);

// Voice nebulas

export const joinVoice = (cid: string, nid: string) =>
  request<RoomAccess>('POST', path`/constellations/${cid}/nebulas/${nid}/voice`);

/**
 * One call for both directions; `muted` gives the wanted state, so it isn't a toggle and repeating
 * it asks for the same thing.
 */
export const voiceMute = (cid: string, nid: string, userId: string, muted: boolean) =>
  request('POST', path`/constellations/${cid}/nebulas/${nid}/voice/mute`, { userId, muted });

/**
 * The user is named in the body, while the address names only the nebula, as in `voiceMute`.
 */
export const voiceDisconnect = (cid: string, nid: string, userId: string) =>
  request('POST', path`/constellations/${cid}/nebulas/${nid}/voice/disconnect`, { userId });

// Roles

export const addRole = (cid: string, fields: Pick<Role, 'name' | 'color' | 'permissions'>) =>
  detail('POST', path`/constellations/${cid}/roles`, fields);

/**
 * `mentionable` can be set here but not in `addRole`, so a role that needs it takes two calls: add
 * it, then update it.
 */
export const updateRole = (
  cid: string,
  roleId: string,
  fields: Partial<Pick<Role, 'name' | 'color' | 'mentionable' | 'permissions'>>,
) => detail('PATCH', path`/constellations/${cid}/roles/${roleId}`, fields);

/**
 * Members may hold the role that goes, so use the returned constellation instead of only filtering
 * the list of roles.
 */
export const removeRole = (cid: string, roleId: string) =>
  detail('DELETE', path`/constellations/${cid}/roles/${roleId}`);

/** The movable roles, highest first. */
export const orderRoles = (cid: string, ids: string[]) =>
  detail('PUT', path`/constellations/${cid}/roles/order`, { ids });

// Members

export const memberCard = (cid: string, userId: string) =>
  request<{ mutualCount: number; mutualFriends: Person[] }>(
    'GET',
    path`/constellations/${cid}/members/${userId}/card`,
  );

/**
 * Sends role ids as one list, not as single additions, so start from the roles the member has and
 * change that list.
 */
export const setMemberRoles = (cid: string, userId: string, roleIds: string[]) =>
  detail('PUT', path`/constellations/${cid}/members/${userId}/roles`, { roleIds });

/**
 * `endTimeout` uses the same address with DELETE. The reason is passed on untouched, so an empty
 * text is sent as an empty text.
 */
export const timeout = (cid: string, userId: string, length: TimeoutLength, reason?: string) =>
  detail('POST', path`/constellations/${cid}/members/${userId}/timeout`, { length, reason });

/**
 * Needs only the user, not the length or an id of the timeout.
 */
export const endTimeout = (cid: string, userId: string) =>
  detail('DELETE', path`/constellations/${cid}/members/${userId}/timeout`);

/**
 * Shares its shape with `ban`; only the last word of the address differs.
 */
export const kick = (cid: string, userId: string, reason?: string) =>
  detail('POST', path`/constellations/${cid}/members/${userId}/kick`, { reason });

/**
 * Answers with the constellation, not with the list that `bans` reads, so an open ban list has to
 * be loaded again.
 */
export const ban = (cid: string, userId: string, reason?: string) =>
  detail('POST', path`/constellations/${cid}/members/${userId}/ban`, { reason });

/**
 * The list stays wrapped: read `data.bans`, whereas `links` below picks its field out first.
 */
export const bans = (cid: string) => request<{ bans: Ban[] }>('GET', path`/constellations/${cid}/bans`);

/**
 * Unlike `ban`, this has no typed answer, so the caller removes the entry from its own list.
 */
export const unban = (cid: string, userId: string) =>
  request('DELETE', path`/constellations/${cid}/bans/${userId}`);

/**
 * The `userId` that `decide` expects is that of the person who asked, not an id of the request.
 */
export const requests = (cid: string) =>
  request<{ requests: JoinRequest[] }>('GET', path`/constellations/${cid}/requests`);

/**
 * The choice is part of the address and there is no body: with `approve` false the address ends in
 * "/deny". `answerRequest` in community.ts calls the same address but takes the word itself and
 * promises no constellation.
 */
export const decide = (cid: string, userId: string, approve: boolean) =>
  detail('POST', path`/constellations/${cid}/requests/${userId}/${approve ? 'approve' : 'deny'}`);

/**
 * Pages backwards: while `hasMore` is true, call again with a `before` taken from the oldest entry
 * held.
 */
export const moderation = (cid: string, before?: string) =>
  request<{ entries: ModerationEntry[]; hasMore: boolean }>(
    'GET',
    path`/constellations/${cid}/moderation` + query({ before }),
  );

// Invites

export const invite = (cid: string, userIds: string[]) =>
  request('POST', path`/constellations/${cid}/invites`, { userIds });

/**
 * `field` picks the list out of the reply, so callers don't deal with the wrapper object.
 */
export const links = (cid: string) =>
  field(request<{ links: InviteLink[] }>('GET', path`/constellations/${cid}/links`), 'links');

/**
 * Without `maxUses` the body carries an explicit null instead of leaving the field out.
 */
export const addLink = (cid: string, lifetime: LinkLifetime, maxUses: number | null = null) =>
  field(
    request<{ link: InviteLink }>('POST', path`/constellations/${cid}/links`, { lifetime, maxUses }),
    'link',
  );

/**
 * Takes the link's id, not the code that `linkPreview` and `joinLink` use.
 */
export const revokeLink = (cid: string, id: string) =>
  request('DELETE', path`/constellations/${cid}/links/${id}`);

// Games

/** Game keys hold any text; in a path they stand as the hex digits of their UTF-8 bytes. */
export const encodeKey = (key: string) =>
  encoded(key).replace(/%(..)|./g, (char, byte?: string) =>
    byte ? byte.toLowerCase() : char.charCodeAt(0).toString(16),
  );

/**
 * Games and their visibility come together, though they are changed by separate calls.
 */
export const myGames = () =>
  request<{ games: GameEntry[]; visibility: MyGamesVisibility }>('GET', '/games/me');

/**
 * The text isn't trimmed or checked for being empty, so the caller does that. Look at `available`
 * before reading an empty list as "nothing found".
 */
export const searchGames = (text: string) =>
  request<{ games: FoundGame[]; available: boolean }>('GET', path`/games/search?q=${text}`);

/**
 * The code goes into the address as given, and the answer is the preview itself without a wrapper.
 */
export const cfxCard = (code: string) => request<CfxPreview>('GET', path`/games/cfx/${code}`);

/**
 * Changes the setting for all my games at once; `setGame` hides a single one.
 */
export const setGamesVisibility = (visibility: MyGamesVisibility) =>
  request('PUT', '/games/me/settings', { visibility });

/**
 * The key must pass through `encodeKey`, since it may hold a slash or other signs with a meaning
 * in an address. The key "a/é" becomes "612fc3a9": 61 for a, 2f for the slash, c3 and a9 for the
 * two bytes of é. Pass the plain key, as encoding it twice would name another game.
 */
export const setGame = (key: string, fields: Partial<Pick<GameEntry, 'favorite' | 'hidden'>>) =>
  request<{ games: GameEntry[] }>('PUT', path`/games/me/${encodeKey(key)}`, fields);

/**
 * Encodes the key just as `setGame` does, so both reach the same entry, and answers with the list
 * in the same shape.
 */
export const removeGame = (key: string) =>
  request<{ games: GameEntry[] }>('DELETE', path`/games/me/${encodeKey(key)}`);

/** Of my own, what others get. */
export const gamesOf = (userId: string, as?: Audience) =>
  request<{ games: GameEntry[]; shared: boolean }>('GET', path`/games/user/${userId}` + query({ as }));
