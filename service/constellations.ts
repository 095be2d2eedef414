/*
 * Holds the stored form of constellations and decides who sees, posts, gets named and gets alerted
 * in them. Roles give permissions, these and the gates give the nebulas somebody sees, and
 * `seatMembers` copies that result into the members of each nebula's chat. The functions that tell
 * of activity and voice trust those chat members and don't check gates again, so they are right
 * only if seating ran after the last change. `nebulaOfChat` leads back from a chat to its nebula.
 */
import type {
  Category,
  ConstellationDetail,
  ConstellationNotifications,
  InviteLink,
  Nebula,
  NotifyLevel,
  OnboardingAnswers,
  Role,
  VoiceEntry,
} from '@/core/constellationRecords';
import type { Message } from '@/core/records';
import {
  ALL_PERMISSIONS,
  attachmentSummary,
  canSeeNebula,
  groupMentionsIn,
  isMuted,
  mentionsMe,
  type Permission,
  shortBody,
} from '@/rules';
import { refuse, type Service } from './frame';
import { personOf } from './people';
import { type Account, type Chat, newMembership, type Picture, type State } from './state';
import { stamp } from './time';

/**
 * The fields left out differ from reader to reader, so they can't be stored once for all.
 */
export type StoredNebula = Omit<
  Nebula,
  'unreadCount' | 'mentionCount' | 'lastReadAt' | 'mutedUntil' | 'notify'
>;

export type StoredRole = Omit<Role, 'memberCount'>;

/** One person's place in a constellation. */
export type Place = {
  joinedAt: string;
  /**
   * Only roles given or picked one by one; `rolesOf` adds the 'member' and 'owner' kinds by
   * itself.
   */
  roleIds: string[];
  /**
   * Compared with the clock when somebody posts, so a timeout ends without being cleared.
   */
  timedOutUntil: string | null;
  welcomedAt: string | null;
  onboarding: { answers: OnboardingAnswers; onboardedAt: string | null };
  /**
   * Holds for nebulas without an entry in `levels`.
   */
  notify: NotifyLevel;
  notifications: ConstellationNotifications;
  /** Own levels of single nebulas. */
  levels: Map<string, NotifyLevel>;
  /** Optional nebulas put out of sight. */
  hidden: Set<string>;
};

export type Constellation = Pick<
  ConstellationDetail,
  | 'id'
  | 'name'
  | 'description'
  | 'visibility'
  | 'type'
  | 'tags'
  | 'color'
  | 'accent'
  | 'ownerId'
  | 'forwarding'
  | 'welcome'
> & {
  icon: Picture | null;
  banner: Picture | null;
  rules: string[];
  onboarding: NonNullable<ConstellationDetail['onboarding']>;
  roles: StoredRole[];
  categories: Category[];
  nebulas: StoredNebula[];
  members: Map<string, Place>;
  requests: Map<string, { note: string | null; createdAt: string }>;
  invites: { id: string; userId: string; byId: string }[];
  links: (Omit<InviteLink, 'createdBy'> & { byId: string })[];
};

/**
 * The array of role ids is kept as passed, not copied: give each person their own, or a change to
 * one place shows in another.
 */
export const newPlace = (roleIds: string[] = [], joinedAt = stamp()): Place => ({
  joinedAt,
  roleIds,
  timedOutUntil: null,
  welcomedAt: null,
  onboarding: { answers: {}, onboardedAt: null },
  notify: 'all',
  notifications: { mutedUntil: null, ignoreEveryone: false, ignoreRoles: false, followAlerts: true },
  levels: new Map(),
  hidden: new Set(),
});

/** The constellation, when this person is in it. Others don't learn whether it exists. */
export function constellationOf({ state }: Service, id: string, me: Account) {
  const cx = state.constellations.get(id);
  const place = cx?.members.get(me.id);
  // An unknown id and a constellation without this person get the same answer, so the reply
  // doesn't tell which it was.
  if (!cx || !place) return refuse(404, "That constellation isn't available.");
  return { cx, place };
}

/**
 * Undefined unless both are found, so also for a chat whose nebula has left the constellation's
 * list. Callers must handle that.
 */
export function nebulaOfChat({ constellations }: State, chat: Chat) {
  const cx = constellations.get(chat.constellationId ?? '');
  const nebula = cx?.nebulas.find(({ conversationId }) => conversationId === chat.id);
  return cx && nebula && { cx, nebula };
}

// Roles and rights

export function rolesOf(cx: Constellation, userId: string) {
  // Doesn't check membership: somebody who isn't in the constellation still gets the 'member' role
  // here. Held ids that no longer match a role drop out.
  const held = cx.members.get(userId)?.roleIds ?? [];
  return cx.roles.filter(
    ({ id, kind }) => kind === 'member' || (kind === 'owner' && userId === cx.ownerId) || held.includes(id),
  );
}

/** Roles that people pick themselves say what they like, not what they are here. */
export function topRole(cx: Constellation, userId: string): StoredRole {
  const ranked = rolesOf(cx, userId).filter(({ selfAssign }) => !selfAssign);
  // Without a start value `reduce` throws on an empty list, so there must be a role that applies
  // and isn't picked by oneself, such as the 'member' one. On equal positions the earlier role
  // wins: of 0, 3 and 3, the first 3.
  return ranked.reduce((top, role) => (role.position > top.position ? role : top));
}

/**
 * The owner's rights don't depend on roles. They get the shared list itself, so callers mustn't
 * change the result.
 */
export const permissionsOf = (cx: Constellation, userId: string): Permission[] =>
  userId === cx.ownerId
    ? ALL_PERMISSIONS
    : [...new Set(rolesOf(cx, userId).flatMap(({ permissions }) => permissions))];

export const may = (cx: Constellation, userId: string, permission: Permission) =>
  permissionsOf(cx, userId).includes(permission);

const categoryOf = (cx: Constellation, nebula: StoredNebula) =>
  cx.categories.find(({ id }) => id === nebula.categoryId);

/** The nebulas whose gates are open to somebody, those that they hid themselves among them. */
export function openNebulas(cx: Constellation, userId: string) {
  const roleIds = new Set(rolesOf(cx, userId).map(({ id }) => id));
  const manages = may(cx, userId, 'manageNebulas');
  return cx.nebulas.filter((nebula) => canSeeNebula(manages, roleIds, nebula, categoryOf(cx, nebula)));
}

export const shownNebulas = (cx: Constellation, userId: string) =>
  openNebulas(cx, userId).filter(({ id }) => !cx.members.get(userId)?.hidden.has(id));

/**
 * Puts into each nebula's chat exactly the members who see it. Messages, typing and files then need no rule of
 * their own. To be called after every change of members, roles and gates.
 */
export function seatMembers({ state }: Service, cx: Constellation) {
  // Worked out once per member before any chat is touched. The sets hold the nebula objects
  // themselves, so the lookups below work by identity.
  const shown = new Map([...cx.members.keys()].map((id) => [id, new Set(shownNebulas(cx, id))]));
  for (const nebula of cx.nebulas) {
    const chat = state.chats.get(nebula.conversationId);
    if (!chat) continue;
    // Somebody who left the constellation has no entry in `shown` and is dropped too. Their read
    // mark goes with the membership.
    for (const id of chat.members.keys()) if (!shown.get(id)?.has(nebula)) chat.members.delete(id);
    for (const [id, nebulas] of shown) {
      // Those already seated keep their membership and read mark, so seating twice changes
      // nothing. Newcomers start as having read up to now, and older messages don't count as
      // unread.
      if (nebulas.has(nebula) && !chat.members.has(id)) chat.members.set(id, newMembership());
    }
  }
}

/** Why somebody can't post in a nebula, or null. */
export function postProblem({ state }: Service, chat: Chat, me: Account) {
  const { cx, nebula } = nebulaOfChat(state, chat) ?? {};
  if (!cx || !nebula) return "We couldn't find that nebula.";
  const until = cx.members.get(me.id)?.timedOutUntil;
  // Comes before the look at rights, so a timeout silences moderators as well.
  if (until && Date.parse(until) > Date.now()) {
    return "You're timed out for now, so you can read but not post.";
  }
  const isStaff = may(cx, me.id, 'manageNebulas') || may(cx, me.id, 'deleteMessages');
  return nebula.readOnly && !isStaff ? `Only moderators can post in #${nebula.name}.` : null;
}

// Mentions

/** Whom a text names besides single people, as far as its writer may. */
export function groupMentions({ state }: Service, chat: Chat, me: Account, body: string) {
  const cx = nebulaOfChat(state, chat)?.cx;
  if (!cx) return {};
  // With this right a writer may also name roles that aren't `mentionable`. Without it, a text
  // that calls everyone stays plain text.
  const mayAll = may(cx, me.id, 'mentionEveryone');
  const { everyone, roleIds } = groupMentionsIn(
    body,
    cx.roles.filter(
      ({ kind, mentionable }) => kind !== 'member' && kind !== 'owner' && (mayAll || mentionable),
    ),
  );
  return {
    mentionEveryone: (everyone && mayAll) || undefined,
    mentionRoles: roleIds.length > 0 ? roleIds : undefined,
  };
}

export function namesMember(cx: Constellation, userId: string, message: Message) {
  // These two switches cover only group mentions; being named personally still counts.
  const { ignoreEveryone, ignoreRoles } = cx.members.get(userId)?.notifications ?? {};
  const heard = {
    mentions: message.mentions,
    mentionEveryone: !ignoreEveryone && message.mentionEveryone,
    mentionRoles: ignoreRoles ? null : message.mentionRoles,
  };
  return mentionsMe(heard, userId, cx.members.get(userId)?.roleIds);
}

// What the members hear

export const textOfMessage = (message: Message) =>
  message.body ? shortBody(message.body) : attachmentSummary(message.attachments);

export const tellMembers = ({ live }: Service, cx: Constellation) =>
  live.emit(cx.members.keys(), 'constellation:updated', { constellationId: cx.id });

/** Tells somebody's own devices that something in a nebula counts anew. */
export function tellMyCounts({ state, live }: Service, chat: Chat, me: Account) {
  const { cx, nebula } = nebulaOfChat(state, chat) ?? {};
  if (!cx || !nebula) return;
  live.emit([me.id], 'constellation:activity', {
    constellationId: cx.id,
    nebulaId: nebula.id,
    conversationId: chat.id,
    senderId: me.id,
    mentions: [me.id],
  });
}

/** Tells everybody who sees a nebula of a new message, with an alert for those who want one. */
export function tellActivity({ state, live }: Service, chat: Chat, message: Message, isNews: boolean) {
  const { cx, nebula } = nebulaOfChat(state, chat) ?? {};
  const sender = state.accounts.get(message.senderId);
  if (!cx || !nebula || !sender) return;
  // Taken from the chat, not the constellation, so nobody hears of a nebula they can't see.
  const others = [...chat.members.keys()].filter((id) => id !== sender.id);
  const named = others.filter((id) => namesMember(cx, id, message));
  const activity = {
    constellationId: cx.id,
    nebulaId: nebula.id,
    conversationId: chat.id,
    senderId: sender.id,
    mentions: named,
  };
  live.emit([sender.id], 'constellation:activity', activity);
  for (const id of others) {
    const place = cx.members.get(id);
    // A nebula's own level beats the general one: with 'all' in general and 'mentions' here, only
    // a message naming this person alerts them.
    const level = place?.levels.get(nebula.id) ?? place?.notify;
    const isQuiet =
      isMuted(place?.notifications ?? { mutedUntil: null }) || isMuted(chat.members.get(id) ?? {});
    const isNamed = named.includes(id);
    // Decides on the alert alone. Muted people and events that aren't news still get the plain
    // activity, with `mentions` filled in.
    const wanted = isNews && !isQuiet && (level === 'all' || (level === 'mentions' && isNamed));
    const person = personOf(sender, state.accounts.get(id));
    // One event per person, as the alert and the sender's shown name depend on who receives it.
    live.emit([id], 'constellation:activity', {
      ...activity,
      ...(wanted && {
        alert: isNamed ? 'mention' : 'message',
        nebulaName: nebula.name,
        constellationName: cx.name,
        senderName: person.displayName,
        preview: textOfMessage(message),
        senderAvatarVersion: person.avatarVersion,
      }),
    });
  }
}

// Voice

export function voiceIn({ calls }: State, nebula: StoredNebula): VoiceEntry {
  const call = [...calls.values()].find(({ chat }) => chat.id === nebula.conversationId)?.call;
  // People in the call's list in another state, not yet or no longer joined, aren't shown. Without
  // a call the list is empty and `callId` null.
  const joined = call?.members.filter(({ state }) => state === 'joined') ?? [];
  return {
    nebulaId: nebula.id,
    callId: call?.id ?? null,
    userIds: joined.map(({ userId }) => userId),
    live: false,
    sharing: [],
    muted: [],
  };
}

export function tellVoice({ state, live }: Service, chat: Chat) {
  const { cx, nebula } = nebulaOfChat(state, chat) ?? {};
  if (!cx || !nebula) return;
  // The voice entry is read from the state at this moment, so change the call first and tell
  // afterwards.
  live.emit(chat.members.keys(), 'constellation:voice', {
    constellationId: cx.id,
    voice: voiceIn(state, nebula),
  });
}
