import type { Message } from '@/core/records';
import { attachmentSummary, groupMentionsIn, isMuted, mentionsMe, shortBody } from '@/rules';
import type { Chat } from '../chats/state';
import type { Account } from '../people/state';
import { personOf } from '../people/views';
import type { Service } from '../server/frame';
import { may, nebulaOfChat } from './access';
import type { Constellation } from './state';

/** Why somebody can't post in a nebula, or null. */
export function postProblem(service: Service, chat: Chat, me: Account) {
  const { cx, nebula } = nebulaOfChat(service.state, chat) ?? {};
  if (!cx || !nebula) return "We couldn't find that nebula.";
  return (
    replyProblem(cx, me) ??
    (nebula.readOnly && !isStaff(cx, me.id) ? `Only moderators can post in #${nebula.name}.` : null)
  );
}

/** In a thread that is there, everybody may answer: where only few post, it's where the others can talk. */
export function replyProblem(cx: Constellation, me: Account) {
  const until = cx.timeouts.get(me.id);
  const isTimedOut = until && Date.parse(until) > Date.now();
  return isTimedOut ? "You're timed out for now, so you can read but not post." : null;
}

export const isStaff = (cx: Constellation, userId: string) =>
  may(cx, userId, 'manageNebulas') || may(cx, userId, 'deleteMessages');

// Mentions

/** Whom a text names besides single people, as far as its writer may. */
export function groupMentions({ state }: Service, chat: Chat, me: Account, body: string) {
  const cx = nebulaOfChat(state, chat)?.cx;
  if (!cx) return {};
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
  const { ignoreEveryone, ignoreRoles } = cx.members.get(userId)?.notifications ?? {};
  const heard = {
    mentions: message.mentions,
    mentionEveryone: !ignoreEveryone && message.mentionEveryone,
    mentionRoles: ignoreRoles ? null : message.mentionRoles,
  };
  return mentionsMe(heard, userId, cx.members.get(userId)?.roleIds);
}

/** Whoever has read in their inbox who named them isn't told of it at the nebula any more. */
export const namesAnew = (cx: Constellation, me: Account, message: Message) =>
  namesMember(cx, me.id, message) && !me.inboxRead.has(message.id);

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

/**
 * Who wants to hear of a new message, and whether it names them: where it's muted, only those get it. Replies in a
 * thread are for those who follow it.
 */
export function alertsOf({ state }: Service, chat: Chat, message: Message) {
  const alerts = new Map<string, 'mention' | 'message'>();
  const { cx, nebula } = nebulaOfChat(state, chat) ?? {};
  if (!cx || !nebula) return alerts;
  const thread = chat.threads.get(message.threadId ?? '');
  const isSignal = thread?.parentMessageId === null && thread.messages[0]?.id === message.id;
  for (const [id, membership] of chat.members) {
    const place = cx.members.get(id);
    if (!place || id === message.senderId) continue;
    const level = place.levels.get(nebula.id) ?? place.notify;
    const isQuiet = isMuted(place.notifications, Date.now()) || isMuted(membership, Date.now());
    const isNamed = namesMember(cx, id, message);
    const isWanted = thread && !isSignal ? thread.followers.has(id) : level !== 'mentions';
    if (level === 'none' || (!isNamed && (isQuiet || !isWanted))) continue;
    alerts.set(id, isNamed ? 'mention' : 'message');
  }
  return alerts;
}

/**
 * Tells everybody who sees a nebula of a new message, with an alert for those who want one. A trail's replies change
 * nothing for the others, unless they follow it: the inbox counts what answers them, also where it's muted.
 */
export function tellActivity(service: Service, chat: Chat, message: Message, isNews: boolean) {
  const { state, live } = service;
  const { cx, nebula } = nebulaOfChat(state, chat) ?? {};
  const sender = state.accounts.get(message.senderId);
  if (!cx || !nebula || !sender) return;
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
  const alerts = isNews ? alertsOf(service, chat, message) : new Map();
  const trail = chat.threads.get(message.threadId ?? '');
  for (const id of others) {
    const alert = alerts.get(id);
    if (!alert && trail && nebula.kind !== 'forum' && !trail.followers.has(id)) continue;
    const person = personOf(sender, state.accounts.get(id));
    live.emit([id], 'constellation:activity', {
      ...activity,
      ...(alert && {
        alert,
        nebulaName: nebula.name,
        constellationName: cx.name,
        senderName: person.displayName,
        preview: textOfMessage(message),
        senderAvatarVersion: person.avatarVersion,
      }),
    });
  }
}
