/*
 * Turns stored constellations into the shapes clients receive, each seen through one account's
 * eyes. Counts start in countsIn, which treats forums apart, and pass through newsIn, which
 * silences muted nebulas, on their way to cards and news; pins and the full detail take countsIn
 * directly and so keep unread numbers even when muted. Which nebulas appear is settled by the
 * access helpers first, and counts, voice and pins are then worked out from that list. Missing
 * chats, accounts or constellations are mostly dropped or counted as zero instead of failing.
 */
import type {
  ConstellationBadge,
  ConstellationCard,
  ConstellationDetail,
  ConstellationMember,
  DirectoryEntry,
  Nebula,
  NebulaPin,
  NewsItem,
  PendingInvite,
} from '@/core/constellationRecords';
import type { Message } from '@/core/records';
import { isMuted } from '@/rules';
import { CHATTING_PEOPLE, CHATTING_WINDOW_MS } from '@/rules/constellations';
import { gateOpen } from '@/rules/gates';
import { unreadIn } from '../chats/reading';
import { type Chat, everyMessage } from '../chats/state';
import type { Account } from '../people/state';
import { peopleOf, personOf, presenceOf } from '../people/views';
import type { Service } from '../server/frame';
import { may, openNebulas, permissionsOf, rolesOf, shownNebulas, topRole } from './access';
import { namesAnew, textOfMessage } from './nebulas';
import type { Constellation, StoredNebula } from './state';
import { unreadSignals } from './threads';
import { voiceIn } from './voice';

/** How many people in voice a card names. */
const VOICE_NAMES = 3;

export const badgeOf = ({ id, name, color, icon }: Constellation): ConstellationBadge => ({
  id,
  name,
  color,
  iconVersion: icon?.version ?? null,
});

/**
 * Gives undefined when the nebula's conversation isn't in the state, so callers have to cope with
 * a nebula that has no chat.
 */
const nebulaChat = ({ state }: Service, nebula: StoredNebula): Chat | undefined =>
  state.chats.get(nebula.conversationId);

/**
 * For a forum unreadCount is a number of signals, because its messages stand in threads and not in
 * the chat's own list. The other kinds are counted by unreadIn, with namesAnew deciding what is a
 * mention.
 */
export function countsIn(service: Service, cx: Constellation, nebula: StoredNebula, me: Account) {
  const chat = nebulaChat(service, nebula);
  if (!chat) return { unreadCount: 0, mentionCount: 0 };
  if (nebula.kind === 'forum') return unreadSignals(cx, chat, me);
  return unreadIn(chat, me, (message) => namesAnew(cx, me, message));
}

/** Muted nebulas count only what names me. */
function newsIn(service: Service, cx: Constellation, nebula: StoredNebula, me: Account) {
  const counts = countsIn(service, cx, nebula, me);
  const membership = nebulaChat(service, nebula)?.members.get(me.id);
  // A muted nebula with 7 unread and 1 mention gives 0 and 1. Somebody without a membership in the
  // chat has no mute to apply and keeps both counts.
  return { ...counts, unreadCount: membership && isMuted(membership, Date.now()) ? 0 : counts.unreadCount };
}

const onlineCount = (service: Service, cx: Constellation) =>
  [...cx.members.keys()].filter((id) => {
    // A member id without an account counts as offline.
    const account = service.state.accounts.get(id);
    return account && presenceOf(service, account).status !== 'offline';
  }).length;

/**
 * Keeps the order of me.constellations; the empty array makes flatMap drop ids whose constellation
 * no longer exists.
 */
export const myConstellations = ({ state }: Service, me: Account) =>
  me.constellations.flatMap((id) => state.constellations.get(id) ?? []);

// The dashboard and the dock

export function cardOf(service: Service, cx: Constellation, me: Account): ConstellationCard {
  // Chat, voice and counts are gathered once for each shown nebula, so the sky, the sums and the
  // picks below agree with each other.
  const nebulas = shownNebulas(cx, me.id).map((nebula) => ({
    nebula,
    chat: nebulaChat(service, nebula),
    voice: voiceIn(service, cx, nebula),
    ...newsIn(service, cx, nebula, me),
  }));
  const sum = (counts: number[]) => counts.reduce((all, count) => all + count, 0);
  // The first nebula in shown order with somebody in voice represents the whole card; with none,
  // speaking is undefined and voice becomes null.
  const [speaking] = nebulas.filter(({ voice }) => voice.userIds.length > 0);
  // Each nebula with mentions offers at most one candidate, its newest undeleted message from
  // somebody else that names me. Sorting these newest first leaves the latest of the constellation
  // in front. The times are compared as text, which needs createdAt to keep one sortable format.
  const [lastMention] = nebulas
    .filter(({ mentionCount }) => mentionCount > 0)
    .flatMap(({ nebula, chat }) => {
      const message = chat?.messages.findLast(
        (one) => one.senderId !== me.id && !one.deleted && namesAnew(cx, me, one),
      );
      return message ? [{ message, nebula }] : [];
    })
    .sort((a, b) => (a.message.createdAt < b.message.createdAt ? 1 : -1));
  // When peopleOf gives nobody for the sender, by stays undefined and the card carries no
  // lastMention, although mentionCount still includes it.
  const [by] = lastMention ? peopleOf(service, [lastMention.message.senderId], me) : [];
  const role = topRole(cx, me.id);
  return {
    ...badgeOf(cx),
    visibility: cx.visibility,
    sky: nebulas.map(({ chat, voice, unreadCount }) => ({
      chatting: isChatting(chat?.messages ?? []),
      voice: voice.userIds.length,
      news: unreadCount > 0,
    })),
    memberCount: cx.members.size,
    onlineCount: onlineCount(service, cx),
    unreadCount: sum(nebulas.map(({ unreadCount }) => unreadCount)),
    mentionCount: sum(nebulas.map(({ mentionCount }) => mentionCount)),
    role: { owner: cx.ownerId === me.id, name: role.name, color: role.color },
    voice: speaking
      ? {
          people: peopleOf(service, speaking.voice.userIds.slice(0, VOICE_NAMES), me),
          nebulaName: speaking.nebula.name,
          total: speaking.voice.userIds.length,
          live: speaking.voice.live,
        }
      : null,
    lastMention: lastMention && by ? { by, nebulaName: lastMention.nebula.name } : null,
  };
}

/**
 * Counts different senders, not messages: one person writing thirty lines counts once. Only the
 * last 50 messages are looked at, which bounds the work in a long chat. A createdAt that can't be
 * parsed becomes NaN, fails the comparison and drops out.
 */
function isChatting(messages: Message[]) {
  const since = Date.now() - CHATTING_WINDOW_MS;
  const recent = messages.slice(-50).filter(({ createdAt }) => Date.parse(createdAt) >= since);
  return new Set(recent.map(({ senderId }) => senderId)).size >= CHATTING_PEOPLE;
}

/**
 * Invites are stored with the constellation and not with the person invited, so finding mine takes
 * a walk through all of them. An invite whose sender peopleOf doesn't give back is left out.
 */
export function invitesFor(service: Service, me: Account): PendingInvite[] {
  return [...service.state.constellations.values()].flatMap((cx) =>
    cx.invites.flatMap((invite) => {
      const [by] = peopleOf(service, [invite.byId], me);
      return invite.userId === me.id && by ? [inviteOf(cx, invite.id, by)] : [];
    }),
  );
}

export const inviteOf = (cx: Constellation, id: string, by: PendingInvite['by']): PendingInvite => ({
  id,
  constellation: { ...badgeOf(cx), memberCount: cx.members.size },
  by,
});

export function pinsOf(service: Service, me: Account): NebulaPin[] {
  // Pins are matched against what the account can see right now. A pin to a nebula that was hidden
  // or removed, or whose constellation was left, is missing from the answer, but its id stays in
  // me.pinnedNebulas and shows again if access returns. The answer keeps the order of that list.
  const seen = myConstellations(service, me).flatMap((cx) =>
    shownNebulas(cx, me.id).map((nebula) => ({ cx, nebula })),
  );
  return me.pinnedNebulas.flatMap((id) => {
    const found = seen.find(({ nebula }) => nebula.id === id);
    if (!found) return [];
    // The constellation's id and name are renamed so they can't be confused with the nebula's own;
    // color and iconVersion remain in badge and are spread below.
    const { id: constellationId, name: constellationName, ...badge } = badgeOf(found.cx);
    const { name, kind, conversationId } = found.nebula;
    return {
      constellationId,
      constellationName,
      ...badge,
      nebula: { id, name, kind, conversationId, ...countsIn(service, found.cx, found.nebula, me) },
    };
  });
}

/** The unread nebulas, newest first. */
export function newsFor(service: Service, me: Account): NewsItem[] {
  // Muting a constellation removes it whole, mentions included, whereas a muted nebula can still
  // appear below through its mentions.
  const news = myConstellations(service, me)
    .filter((cx) => !isMuted(cx.members.get(me.id)?.notifications ?? {}, Date.now()))
    .flatMap((cx) =>
      shownNebulas(cx, me.id).flatMap((nebula): NewsItem[] => {
        const counts = newsIn(service, cx, nebula, me);
        if (counts.unreadCount + counts.mentionCount === 0) return [];
        const chat = nebulaChat(service, nebula);
        const message = chat && newestMessage(chat, nebula);
        // sender may be undefined even when there is a message, if peopleOf gives nobody; last is
        // filled all the same.
        const [sender] = message ? peopleOf(service, [message.senderId], me) : [];
        const { id, name, conversationId } = nebula;
        return [
          {
            constellation: badgeOf(cx),
            nebula: { id, name, conversationId, ...counts },
            last: message ? { sender, text: textOfMessage(message), at: message.createdAt } : null,
          },
        ];
      }),
    );
  // Items without a last message compare as an empty string and so sink to the end.
  return news.sort((a, b) => ((a.last?.at ?? '') < (b.last?.at ?? '') ? 1 : -1));
}

/** A forum's messages all stand in its signals. */
function newestMessage(chat: Chat, { kind }: StoredNebula): Message | undefined {
  const messages = kind === 'forum' ? everyMessage(chat) : chat.messages;
  const shown = messages.filter(({ deleted }) => !deleted);
  // Looks for the greatest createdAt and so doesn't depend on the order of the list, which matters
  // where several threads are joined. On equal times the later element wins. An empty list, or one
  // with only deleted messages, gives undefined.
  return shown.reduce<Message | undefined>(
    (newest, one) => (newest && newest.createdAt > one.createdAt ? newest : one),
    undefined,
  );
}

/**
 * Follows the order of a's list, so swapping the two accounts can change the order but not the
 * set.
 */
export const mutualConstellations = ({ state }: Service, a: Account, b: Account) =>
  a.constellations.flatMap((id) =>
    b.constellations.includes(id) ? (state.constellations.get(id) ?? []) : [],
  );

// Finding one

export function entryOf(service: Service, cx: Constellation, me: Account): DirectoryEntry {
  // Members appear here as numbers, except those who are my friends, who are named.
  return {
    ...badgeOf(cx),
    type: cx.type,
    accent: cx.accent,
    bannerVersion: cx.banner?.version ?? null,
    visibility: cx.visibility,
    memberCount: cx.members.size,
    onlineCount: onlineCount(service, cx),
    description: cx.description,
    tags: cx.tags,
    friends: peopleOf(
      service,
      [...cx.members.keys()].filter((id) => me.friends.has(id)),
      me,
    ),
    joined: cx.members.has(me.id),
    requested: cx.requests.has(me.id),
  };
}

// One constellation, whole

export function detailOf(service: Service, cx: Constellation, me: Account): ConstellationDetail {
  // Undefined for somebody who isn't a member: the fields drawn from it then fall back to null,
  // notify to 'all', and notifications to undefined.
  const place = cx.members.get(me.id);
  // Nebulas in open but not in shown are offered under browse. The comparison is by object
  // identity, so both helpers must hand out the stored nebulas themselves; copies would make each
  // open nebula look unshown. The roles' memberCount relies on rolesOf in the same way.
  const open = openNebulas(cx, me.id);
  const shown = shownNebulas(cx, me.id);
  const isManager = may(cx, me.id, 'manageNebulas');
  // Held as a set of ids because gateOpen takes one; managers get each category without this test.
  const myRoles = new Set(rolesOf(cx, me.id).map(({ id }) => id));
  return {
    id: cx.id,
    name: cx.name,
    description: cx.description,
    visibility: cx.visibility,
    type: cx.type,
    tags: cx.tags,
    color: cx.color,
    accent: cx.accent,
    iconVersion: cx.icon?.version ?? null,
    bannerVersion: cx.banner?.version ?? null,
    ownerId: cx.ownerId,
    forwarding: cx.forwarding,
    pendingRequests: may(cx, me.id, 'approveRequests') ? cx.requests.size : 0,
    rules: cx.rules,
    welcome: cx.welcome,
    welcomedAt: place?.welcomedAt ?? null,
    onboarding: cx.onboarding,
    unlocks: unlocksOf(cx),
    browse: open.filter((nebula) => !shown.includes(nebula)).map(({ id, name }) => ({ id, name })),
    members: [...cx.members.keys()].flatMap((id) => memberOf(service, cx, id, me) ?? []),
    roles: cx.roles.map((role) => ({
      ...role,
      memberCount: [...cx.members.keys()].filter((id) => rolesOf(cx, id).includes(role)).length,
    })),
    nebulas: shown.map((nebula) => nebulaOf(service, cx, nebula, me)),
    categories: cx.categories.filter((category) => isManager || gateOpen(category, myRoles)),
    voice: shown.map((nebula) => voiceIn(service, cx, nebula)).filter(({ userIds }) => userIds.length > 0),
    me: {
      owner: cx.ownerId === me.id,
      rank: topRole(cx, me.id).position,
      permissions: permissionsOf(cx, me.id),
      notify: place?.notify ?? 'all',
      notifications: place?.notifications,
      onboarding: place?.onboarding ?? null,
      timedOutUntil: cx.timeouts.get(me.id) ?? null,
    },
  };
}

/** Names only what people can open by themselves: the rest stays unknown to those outside. */
export function unlocksOf(cx: Constellation) {
  const answers = cx.onboarding.questions.flatMap((question) => question.answers);
  // A role is obtainable when people may assign it to themselves, or when onboarding is enabled
  // and some answer hands it out. Turning onboarding off therefore removes the roles that come
  // only from answers.
  const obtainable = cx.roles.filter(
    ({ id, selfAssign }) =>
      selfAssign || (cx.onboarding.enabled && answers.some(({ roleIds }) => roleIds.includes(id))),
  );
  const opened = obtainable.map(({ id }) => {
    // Each role is tried as if it were the only one held. A nebula open to role A inside a
    // category whose gate needs role B is thus not promised by A alone.
    const holding = new Set([id]);
    const names = cx.nebulas
      .filter(({ visibility, roleIds }) => visibility === 'roles' && roleIds.includes(id))
      .filter(({ categoryId }) =>
        gateOpen(
          cx.categories.find((one) => one.id === categoryId),
          holding,
        ),
      )
      .map(({ name }) => name);
    return [id, names] as const;
  });
  // Roles that open nothing get no key at all, so readers of the result must expect missing ids.
  return Object.fromEntries(opened.filter(([, names]) => names.length > 0));
}

/**
 * The stored nebula is spread whole, so a field added to StoredNebula reaches clients through
 * here. The counts ignore muting; mutedUntil travels beside them.
 */
function nebulaOf(service: Service, cx: Constellation, nebula: StoredNebula, me: Account): Nebula {
  const membership = nebulaChat(service, nebula)?.members.get(me.id);
  return {
    ...nebula,
    ...countsIn(service, cx, nebula, me),
    lastReadAt: membership?.readAt ?? null,
    mutedUntil: membership?.mutedUntil ?? null,
    notify: cx.members.get(me.id)?.levels.get(nebula.id) ?? null,
  };
}

/**
 * Gives null when the account or the membership is missing, and detailOf drops such members from
 * its list.
 */
function memberOf(service: Service, cx: Constellation, id: string, me: Account): ConstellationMember | null {
  const account = service.state.accounts.get(id);
  const place = cx.members.get(id);
  if (!account || !place) return null;
  // The names shift on the way out: statusText is sent as activity and withheld from those
  // offline, while activity is sent as playing.
  const { status, statusText, activity } = presenceOf(service, account);
  return {
    user: { ...personOf(account, me), bot: account.program === 'bot', tool: account.program === 'tool' },
    roleIds: place.roleIds,
    status,
    activity: status === 'offline' ? null : statusText,
    playing: activity,
    timedOutUntil: cx.timeouts.get(id) ?? null,
    joinedAt: place.joinedAt,
  };
}
