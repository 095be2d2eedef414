import type { Context } from 'hono';
import type { Call, CallMember } from '@/core/records';
import type { Chat } from '../chats/state';
import type { Account } from '../people/state';
import { type Service, signedIn } from '../server/frame';
import { refuse } from '../server/http';
import type { OpenCall } from './state';

export const inState = (call: Call, state: CallMember['state']) =>
  call.members.filter((member) => member.state === state).map(({ userId }) => userId);

export const joinedIn = (call: Call) => inState(call, 'joined');

export const callIn = ({ state }: Service, chat: Chat) =>
  [...state.calls.values()].find((open) => open.chat === chat);

/** A call belongs to the people of its chat: for whoever has left or was removed, it's over. */
export function callOf({ state }: Service, id: string, me: Account): OpenCall {
  const open = state.calls.get(id);
  return open?.chat.members.has(me.id) ? open : refuse(409, 'That call is over.');
}

/** The call that an address names, for somebody who is in it. */
export function joinedHere(c: Context, service: Service) {
  const { me } = signedIn(c, service);
  const open = callOf(service, c.req.param('id') ?? '', me);
  if (!joinedIn(open.call).includes(me.id)) refuse(403, 'Join the call first.');
  return { me, open };
}
