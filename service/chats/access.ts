import type { Context } from 'hono';
import type { Message } from '@/core/records';
import { nebulaOfChat } from '../constellations/access';
import { postProblem, replyProblem } from '../constellations/nebulas';
import type { Account } from '../people/state';
import { type Service, signedIn } from '../server/frame';
import { refuse } from '../server/http';
import { idOf } from '../server/ids';
import { type Chat, everyMessage, newChat, type StoredThread } from './state';

/** The chat, when this person is in it. Others don't learn that it exists. */
export function chatOf({ state }: Service, id: string, me: Account) {
  const chat = state.chats.get(id);
  const membership = chat?.members.get(me.id);
  if (!chat || !membership) return refuse(404, "We couldn't find that chat.");
  return { chat, membership };
}

type Talk = Pick<Chat, 'messages'>;

export function messageIn({ messages }: Talk, id: string): Message {
  return messages.find((message) => message.id === id) ?? refuse(404, "We couldn't find that message.");
}

export const threadIn = ({ threads }: Chat, id: string): StoredThread =>
  threads.get(id) ?? refuse(404, 'That was deleted.');

/** Where messages stand: in the chat itself, or in one of its threads. */
export const talkIn = (chat: Chat, threadId?: string | null): Talk =>
  threadId ? threadIn(chat, threadId) : chat;

/** The same for a message that may also stand in one of the chat's threads. */
export const messageAnywhere = (chat: Chat, id: string) => messageIn({ messages: everyMessage(chat) }, id);

export const partnerOf = ({ state }: Service, chat: Chat, me: Account) => {
  const id = [...chat.members.keys()].find((member) => member !== me.id);
  return chat.kind === 'dm' && id ? state.accounts.get(id) : undefined;
};

function writeProblem(service: Service, chat: Chat, me: Account) {
  if (chat.kind === 'nebula') return postProblem(service, chat, me);
  const partner = partnerOf(service, chat, me);
  return chat.kind === 'group' || (partner && me.friends.has(partner.id))
    ? null
    : "You can't send messages here.";
}

export const canWrite = (service: Service, chat: Chat, me: Account) => !writeProblem(service, chat, me);

export function mayWrite(service: Service, chat: Chat, me: Account) {
  const problem = writeProblem(service, chat, me);
  if (problem) refuse(403, problem);
}

export function mayReply({ state }: Service, chat: Chat, me: Account) {
  const cx = nebulaOfChat(state, chat)?.cx;
  const problem = cx ? replyProblem(cx, me) : "We couldn't find that nebula.";
  if (problem) refuse(403, problem);
}

/** Whether one of a direct chat's two has blocked the other: then neither notices anything of the other there. */
export function isCutOff(service: Service, chat: Chat, me: Account) {
  const partner = partnerOf(service, chat, me);
  return !!partner && (partner.blocked.has(me.id) || me.blocked.has(partner.id));
}

/** The partner in a direct chat with whom I share how far we have read. */
export function sharesReading(service: Service, chat: Chat, me: Account) {
  const partner = partnerOf(service, chat, me);
  const isShared = me.settings.readReceipts && partner?.settings.readReceipts && !isCutOff(service, chat, me);
  return isShared ? partner : undefined;
}

export function directChat({ state }: Service, me: string, other: string): Chat {
  for (const chat of state.chats.values()) {
    if (chat.kind === 'dm' && chat.members.has(me) && chat.members.has(other)) return chat;
  }
  // Always the same for two people, so that an open chat's address outlives a restart.
  const id = idOf([me, other].sort().join(' '));
  const chat = newChat({ id, kind: 'dm', createdBy: me }, [me, other]);
  state.chats.set(chat.id, chat);
  return chat;
}

/** Who is asking, and the chat that an address names, when they are in it. */
export function chatHere(c: Context, service: Service) {
  const { me } = signedIn(c, service);
  return { me, ...chatOf(service, c.req.param('id') ?? '', me) };
}

/** The chat that an address names, for somebody who may write there. */
export function writingIn(c: Context, service: Service) {
  const { me, chat } = chatHere(c, service);
  mayWrite(service, chat, me);
  return { me, chat };
}

/** The same, with the message that the address names. */
export function messageHere(c: Context, service: Service) {
  const { me, chat } = writingIn(c, service);
  return { me, chat, message: messageAnywhere(chat, c.req.param('mid') ?? '') };
}
