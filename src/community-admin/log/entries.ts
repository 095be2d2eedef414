/*
 * Turns a moderation entry into a kind, for the log's filter, and into the parts of a sentence,
 * for its row. Both go by the action's name and have a fallback, so an action that isn't listed
 * still gets a kind and readable words. What comes with an entry as details is of no certain type,
 * so it passes `isText` before it's put into words.
 */
import type { ModerationEntry } from '@/core/constellationRecords';
import type { Person } from '@/core/records';
import { TIMEOUT_LENGTHS } from '@/rules/constellations';

/**
 * Worded to stand between actor and target: "You", "deleted a message by", "sam". An action that's
 * missing here is told by its name with spaces for underscores.
 */
const MODERATION_VERBS = new Map([
  ['joined', 'joined'],
  ['left', 'left'],
  ['kicked', 'kicked'],
  ['banned', 'banned'],
  ['unbanned', 'unbanned'],
  ['timed_out', 'timed out'],
  ['timeout_removed', 'ended the time-out of'],
  ['message_deleted', 'deleted a message by'],
  ['roles_changed', 'changed the roles of'],
  ['role_created', 'created a role'],
  ['role_changed', 'changed a role'],
  ['onboarding_changed', 'changed onboarding'],
  ['role_deleted', 'deleted a role'],
  ['nebula_deleted', 'deleted a nebula'],
  ['category_deleted', 'deleted a category'],
  ['voice_muted', 'muted in voice'],
  ['voice_unmuted', 'unmuted in voice'],
  ['voice_disconnected', 'disconnected from voice'],
  ['visibility_changed', 'changed who can join'],
  ['request_approved', 'let in'],
  ['request_denied', 'turned down'],
  ['ownership_transferred', 'gave ownership to'],
]);

/**
 * Anchored at both ends, so the whole action has to match: `voice_muted` is about members,
 * `voice_painted` isn't. A new action about members has to be added here, or it counts as `other`.
 */
const OF_MEMBERS =
  /^(joined|left|(un)?banned|kicked|timed_out|timeout_removed|request_(approved|denied)|ownership_transferred|voice_((un)?muted|disconnected))$/;

export type ModerationKind = 'messages' | 'members' | 'roles' | 'other';

/** What an entry is about, for the log's filter. */
export function moderationKind({ action }: Pick<ModerationEntry, 'action'>): ModerationKind {
  if (action === 'message_deleted') return 'messages';
  // By prefix, so `roles_changed` belongs here as well, though it has a member as its target.
  if (action.startsWith('role')) return 'roles';
  return OF_MEMBERS.test(action) ? 'members' : 'other';
}

/** The sentence that tells of an entry, in the parts that it's drawn by. `nameOf` says what people are called. */
export function moderationParts(entry: ModerationEntry, myId: string, nameOf: (person: Person) => string) {
  const { action, actor, target } = entry;
  const called = (person: Person, me: string) => (person.id === myId ? me : nameOf(person));
  // Here the actor may be the target too, and naming both would give "sam joined sam".
  const isAlone = action === 'joined' || action === 'left';
  return {
    actor: actor ? called(actor, 'You') : 'Quivel',
    verb: MODERATION_VERBS.get(action) ?? action.replaceAll('_', ' '),
    target: target && !isAlone ? called(target, 'you') : null,
    extra: extraOf(entry),
    detail: detailOf(entry),
  };
}

/**
 * What follows the target. It starts with a space of its own, so that '' leaves no gap.
 */
function extraOf({ action, details }: ModerationEntry) {
  const { length, name, nebula } = details ?? {};
  // A known length is written by its name, so `1h` gives " for 1 hour".
  if (action === 'timed_out' && isText(length)) {
    return ` for ${TIMEOUT_LENGTHS.find(({ id }) => id === length)?.name ?? length}`;
  }
  // The underscore after `role` keeps `roles_changed` out, so its sentence ends with the member.
  if (/^(role_|(nebula|category)_deleted$)/.test(action) && isText(name)) return ` “${name}”`;
  if (action.startsWith('voice_') && isText(nebula)) return ` in ${nebula}`;
  return action === 'message_deleted' && isText(nebula) ? ` in #${nebula}` : '';
}

/**
 * Conditions that fail leave `false`, which the filter removes. If nothing remains, the joined ''
 * becomes null, by which the row knows to leave out its dot. The reason `account_removed` is held
 * back from the text.
 */
function detailOf({ action, details }: ModerationEntry) {
  const { excerpt, reason } = details ?? {};
  const parts = [
    action === 'message_deleted' && isText(excerpt) && `“${excerpt}”`,
    isText(reason) && reason !== 'account_removed' && `reason: ${reason}`,
  ];
  return parts.filter(Boolean).join(' · ') || null;
}

const isText = (value: unknown): value is string => typeof value === 'string' && value !== '';
