import type { Call, CallMember } from '@/core/records';
import type { Chat } from '../chats/state';
import type { Account } from '../people/state';
import type { Service } from '../server/frame';
import { refuse } from '../server/http';
import type { OpenCall } from './state';

export const inState = (call: Call, state: CallMember['state']) =>
  call.members.filter((member) => member.state === state).map(({ userId }) => userId);

export const joinedIn = (call: Call) => inState(call, 'joined');

export const callIn = ({ state }: Service, chat: Chat) =>
  [...state.calls.values()].find((open) => open.chat === chat);

export function callOf({ state }: Service, id: string, me: Account): OpenCall {
  const open = state.calls.get(id);
  const isMine = open?.chat.members.has(me.id) || open?.call.members.some(({ userId }) => userId === me.id);
  return open && isMine ? open : refuse(409, 'That call is over.');
}
