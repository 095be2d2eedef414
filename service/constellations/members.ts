import {
  CONSTELLATION_MEMBERS_MAX,
  CONSTELLATIONS_JOINED_MAX,
  milestoneReached,
} from '@/rules/constellations';
import { expel } from '../calls/course';
import { note } from '../chats/writing';
import type { Account } from '../people/state';
import type { Service } from '../server/frame';
import { refuse } from '../server/http';
import { seatMembers } from './access';
import { writeLog } from './moderationLog';
import { tellMembers } from './nebulas';
import { type Constellation, newPlace } from './state';

/** Where a constellation greets people: the first nebula that everybody reads and writes in. */
const frontChat = ({ state }: Service, { nebulas }: Constellation) => {
  const front = nebulas.find(
    ({ kind, visibility, readOnly }) => kind === 'text' && visibility === 'everyone' && !readOnly,
  );
  return state.chats.get(front?.conversationId ?? '');
};

export function mayJoin(cx: Constellation, me: Account) {
  if (me.restricted) refuse(403, 'Your family looks after what you join.');
  if (cx.bans.has(me.id)) refuse(403, `You were banned from ${cx.name}.`);
  if (cx.members.size >= CONSTELLATION_MEMBERS_MAX) refuse(409, `${cx.name} is full.`);
  if (me.constellations.length >= CONSTELLATIONS_JOINED_MAX) {
    refuse(409, `You can be in at most ${CONSTELLATIONS_JOINED_MAX} constellations.`);
  }
}

export function admit(service: Service, cx: Constellation, me: Account) {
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

export function quit(service: Service, cx: Constellation, me: Account) {
  for (const open of service.state.calls.values()) {
    if (open.chat.constellationId === cx.id) expel(service, open, me);
  }
  cx.members.delete(me.id);
  me.constellations = me.constellations.filter((id) => id !== cx.id);
  seatMembers(service, cx);
  service.live.emit([me.id], 'constellations:changed');
  tellMembers(service, cx);
}
