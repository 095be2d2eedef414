/*
 * Moves people into and out of a constellation and takes down single nebulas or a whole
 * constellation. Membership is recorded twice, in the constellation's member map and in the
 * account's list of ids, and joining, quitting and dissolving each change both. The records change
 * first and the clients hear of it last, while people are taken out of voice calls before the
 * chats or memberships behind those calls go.
 */
import {
  CONSTELLATION_MEMBERS_MAX,
  CONSTELLATIONS_JOINED_MAX,
  milestoneReached,
} from '@/rules/constellations';
import { callIn, joinedIn } from '../calls/access';
import { expel } from '../calls/course';
import { note } from '../chats/writing';
import type { Account } from '../people/state';
import type { Service } from '../server/frame';
import { refuse } from '../server/http';
import { seatMembers } from './access';
import { writeLog } from './moderationLog';
import { tellMembers } from './nebulas';
import { type Constellation, newPlace, type StoredNebula } from './state';

/** Where a constellation greets people: the first nebula that everybody reads and writes in. */
const frontChat = ({ state }: Service, { nebulas }: Constellation) => {
  const front = nebulas.find(
    ({ kind, visibility, readOnly }) => kind === 'text' && visibility === 'everyone' && !readOnly,
  );
  return state.chats.get(front?.conversationId ?? '');
};

/**
 * Gives back no result: admit goes on to write right after it, so a refusal has to interrupt the
 * caller. Both limits refuse at equality, so with a maximum of 100 the last person gets in while
 * the size is 99.
 */
export function mayJoin(cx: Constellation, me: Account) {
  if (me.restricted) refuse(403, 'Your family looks after what you join.');
  if (cx.bans.has(me.id)) refuse(403, `You were banned from ${cx.name}.`);
  if (cx.members.size >= CONSTELLATION_MEMBERS_MAX) refuse(409, `${cx.name} is full.`);
  if (me.constellations.length >= CONSTELLATIONS_JOINED_MAX) {
    refuse(409, `You can be in at most ${CONSTELLATIONS_JOINED_MAX} constellations.`);
  }
}

export function admit(service: Service, cx: Constellation, me: Account) {
  // Stands before the checks, so that a member of a full constellation isn't refused and their id
  // isn't pushed twice.
  if (cx.members.has(me.id)) return;
  mayJoin(cx, me);
  const before = cx.members.size;
  cx.members.set(me.id, newPlace());
  cx.requests.delete(me.id);
  cx.invites = cx.invites.filter(({ userId }) => userId !== me.id);
  me.constellations.push(cx.id);
  writeLog(cx, 'joined', me);
  seatMembers(service, cx);

  const chat = frontChat(service, cx);
  const owner = service.state.accounts.get(cx.ownerId);
  const members = milestoneReached(before, cx.members.size);
  if (chat && cx.welcome.joinLines) note(service, chat, me, { type: 'cxJoined', name: cx.name });
  if (chat && owner && members && cx.welcome.milestones) {
    note(service, chat, owner, { type: 'cxMilestone', name: cx.name, members });
  }
  service.live.emit([me.id], 'constellations:changed');
  tellMembers(service, cx);
}

/** Ends for good what people say and hear in some of its nebulas. */
export function closeNebulas(service: Service, cx: Constellation, closed: StoredNebula[]) {
  for (const { conversationId } of closed) {
    const chat = service.state.chats.get(conversationId);
    // The call is looked up through the chat, so people must be taken out before the chat is
    // deleted below.
    const open = chat && callIn(service, chat);
    for (const id of open ? joinedIn(open.call) : []) {
      const person = service.state.accounts.get(id);
      if (open && person) expel(service, open, person);
    }
    service.state.chats.delete(conversationId);
  }
  // Compares by identity: `closed` has to hold the very objects from `cx.nebulas`, since copies
  // would stay in the list.
  cx.nebulas = cx.nebulas.filter((nebula) => !closed.includes(nebula));
}

export function dissolve(service: Service, cx: Constellation) {
  const { state, live } = service;
  // Those who asked or were invited must refresh their lists too, but only members hear
  // `constellation:removed`.
  const people = [...cx.members.keys(), ...cx.requests.keys(), ...cx.invites.map(({ userId }) => userId)];
  closeNebulas(service, cx, cx.nebulas);
  state.constellations.delete(cx.id);
  for (const id of cx.members.keys()) {
    const member = state.accounts.get(id);
    if (member) member.constellations = member.constellations.filter((other) => other !== cx.id);
  }
  live.emit(cx.members.keys(), 'constellation:removed', { constellationId: cx.id, reason: 'deleted' });
  live.emit(people, 'constellations:changed');
}

export function quit(service: Service, cx: Constellation, me: Account) {
  for (const open of service.state.calls.values()) {
    if (open.chat.constellationId === cx.id) expel(service, open, me);
  }
  cx.members.delete(me.id);
  me.constellations = me.constellations.filter((id) => id !== cx.id);
  seatMembers(service, cx);
  service.live.emit([me.id], 'constellations:changed');
  // The one who quit is no longer among the members, which is why they got an event of their own
  // above.
  tellMembers(service, cx);
}
