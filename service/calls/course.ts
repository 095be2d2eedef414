import type { Call, CallMember } from '@/core/records';
import type { Chat } from '../chats/state';
import { note } from '../chats/writing';
import { tellVoice } from '../constellations/voice';
import type { Account } from '../people/state';
import { personOf } from '../people/views';
import { pushCall, pushCallEnded } from '../pushes/calls';
import type { Service } from '../server/frame';
import { newId } from '../server/ids';
import { stamp } from '../server/time';
import { callIn, inState, joinedIn } from './access';
import { setWatch } from './sharedVideo';
import type { OpenCall } from './state';

const ROOM_CLOSES_MS = 1000;

function tellCall({ state, live }: Service, open: OpenCall) {
  const { call, chat, rungBy } = open;
  // Whoever came into the group meanwhile sees the call, too.
  if (chat.kind !== 'nebula') for (const userId of chat.members.keys()) memberOf(open, userId);
  for (const { userId } of call.members) {
    const caller = rungBy.get(userId) ?? state.accounts.get(call.callerId);
    live.emit([userId], 'call:updated', {
      call,
      ...(caller && { caller: personOf(caller, state.accounts.get(userId)) }),
    });
  }
}

function memberOf({ call }: OpenCall, userId: string): CallMember {
  const known = call.members.find((member) => member.userId === userId);
  if (known) return known;
  const member = { userId, state: 'away' };
  call.members.push(member);
  return member;
}

function setState(service: Service, open: OpenCall, userId: string, state: CallMember['state']) {
  const member = memberOf(open, userId);
  const before = member.state;
  if (before === 'ringing') pushCallEnded(service, open, userId);
  Object.assign(member, { state, ringingUntil: null });
  if (before === 'joined' || state === 'joined') tellIfFree(service, userId);
}

/** Whoever is free to hang isn't while they are in a call. */
function tellIfFree({ state, live }: Service, userId: string) {
  const hang = state.accounts.get(userId)?.hang;
  if (hang) live.emit(hang.with, 'social:changed');
}

export function openCall(service: Service, chat: Chat, caller: Account, video: boolean): OpenCall {
  const call: Call = {
    id: newId(),
    conversationId: chat.id,
    callerId: caller.id,
    video,
    status: chat.kind === 'nebula' ? 'ongoing' : 'ringing',
    members: [],
    answeredAt: chat.kind === 'nebula' ? stamp() : null,
    createdAt: stamp(),
    endReason: null,
    soloEndsAt: null,
  };
  const open: OpenCall = { call, chat, watch: null, seq: 0, rungBy: new Map(), sessions: new Map() };
  service.state.calls.set(call.id, open);
  return open;
}

/** For whoever has blocked the one who rings, nothing rings. The others don't learn why they don't pick up. */
export function ring(service: Service, open: OpenCall, by: Account, userIds: string[]) {
  const ringingUntil = stamp(Date.now() + service.settings.ringMs);
  for (const userId of userIds) {
    const member = memberOf(open, userId);
    if (member.state === 'joined' || service.state.accounts.get(userId)?.blocked.has(by.id)) continue;
    Object.assign(member, { state: 'ringing', ringingUntil });
    open.rungBy.set(userId, by);
    pushCall(service, open, by, userId, ringingUntil);
    service.after(service.settings.ringMs, () => {
      if (member.ringingUntil !== ringingUntil) return;
      setState(service, open, userId, 'missed');
      settle(service, open);
    });
  }
}

/** Whoever enters a call leaves the one they were in, on whatever device. */
export function enter(service: Service, open: OpenCall, me: Account) {
  for (const other of service.state.calls.values()) if (other !== open) leave(service, other, me);
  setState(service, open, me.id, 'joined');
  settle(service, open);
}

/** People come into a voice nebula. */
export function dropIn(service: Service, chat: Chat, people: Account[]) {
  const [first] = people;
  const open = first && (callIn(service, chat) ?? openCall(service, chat, first, false));
  for (const person of people) if (open) enter(service, open, person);
}

function turn(from: CallMember['state'], to: CallMember['state']) {
  return (service: Service, open: OpenCall, { id }: Account) => {
    if (!inState(open.call, from).includes(id)) return;
    setState(service, open, id, to);
    settle(service, open);
  };
}

const hangUp = turn('joined', 'left');

export function leave(service: Service, open: OpenCall, me: Account) {
  hangUp(service, open, me);
  // Nobody could pause the video any more.
  if (open.watch?.control === 'starter' && open.watch.startedBy === me.id) {
    setWatch(service, open, open.watch, { control: 'everyone', last: null });
  }
}

export const decline = turn('ringing', 'declined');

/** For somebody who has to leave, and may come again. They hear of it before the room closes for them. */
export function showOut(service: Service, open: OpenCall, person: Account) {
  leave(service, open, person);
  const { call } = open;
  service.after(ROOM_CLOSES_MS, () => {
    if (!joinedIn(call).includes(person.id)) service.rooms.remove(call.id, person.id);
  });
}

/** For somebody who is no longer in the chat. Their devices hear that the call is over, and nothing more of it. */
export function expel(service: Service, open: OpenCall, person: Account) {
  showOut(service, open, person);
  decline(service, open, person);
  const { call } = open;
  call.members = call.members.filter(({ userId }) => userId !== person.id);
  service.live.emit([person.id], 'call:updated', { call: { ...call, status: 'ended' } });
}

/** Ends what two people say to each other alone. In a group's call, others are there too. */
export function endCallBetween(service: Service, me: Account, other: Account) {
  for (const open of service.state.calls.values()) {
    const { kind, members } = open.chat;
    if (kind !== 'dm' || !members.has(me.id) || !members.has(other.id)) continue;
    leave(service, open, me);
    decline(service, open, me);
  }
}

function waitAlone(service: Service, open: OpenCall) {
  const { aloneMs } = service.settings;
  const soloEndsAt = stamp(Date.now() + aloneMs);
  open.call.soloEndsAt = soloEndsAt;
  service.after(aloneMs, () => {
    if (open.call.soloEndsAt === soloEndsAt) end(service, open, 'alone');
  });
}

/** Whoever is alone may go on waiting. */
export function stay(service: Service, open: OpenCall) {
  if (!open.call.soloEndsAt) return;
  waitAlone(service, open);
  tellCall(service, open);
}

/** Works out what a change of its people makes of the call, and tells them. */
export function settle(service: Service, open: OpenCall) {
  const { call, chat } = open;
  if (!service.state.calls.has(call.id)) return;
  const joined = joinedIn(call).length;
  const ringing = inState(call, 'ringing').length;
  if (joined === 0 || (chat.kind === 'dm' && joined + ringing < 2)) return end(service, open);
  if (joined > 1) call.answeredAt ??= stamp();
  if (joined > 1 || ringing === 0) call.status = 'ongoing';
  const isAlone = joined + ringing < 2 && chat.kind !== 'nebula';
  if (!isAlone) call.soloEndsAt = null;
  else if (!call.soloEndsAt) waitAlone(service, open);
  tellCall(service, open);
  if (chat.kind === 'nebula') tellVoice(service, chat);
}

function end(service: Service, open: OpenCall, endReason: Call['endReason'] = null) {
  const { call, chat } = open;
  if (!service.state.calls.delete(call.id)) return;
  const others = call.members.filter(({ userId }) => userId !== call.callerId);
  const unanswered =
    others.length > 0 && others.every(({ state }) => state === 'declined') ? 'declined' : 'missed';
  const outcome = call.answeredAt ? 'ended' : unanswered;
  Object.assign(call, { status: endReason ? 'ended' : outcome, endReason, soloEndsAt: null });
  for (const member of call.members) {
    if (member.state === 'joined') setState(service, open, member.userId, 'left');
    if (member.state === 'ringing') pushCallEnded(service, open, member.userId);
  }
  tellCall(service, open);
  // Whoever is thrown out before they heard of the end never reads why.
  service.after(ROOM_CLOSES_MS, () => service.rooms.end(call.id));
  if (chat.kind === 'nebula') return tellVoice(service, chat);
  const caller = service.state.accounts.get(call.callerId);
  const durationSec = call.answeredAt ? Math.round((Date.now() - Date.parse(call.answeredAt)) / 1000) : null;
  if (caller) note(service, chat, caller, { type: 'call', video: call.video, status: outcome, durationSec });
}
