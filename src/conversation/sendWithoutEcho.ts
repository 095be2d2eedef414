import { create } from 'zustand';
import type { ApiResult } from '@/core/http';
import { sameSession } from '@/core/late';
import type { Message } from '@/core/records';
import { useSession } from '@/core/session';
import { onReceive, receiveMessage } from '@/core/stores/receive';
import { tellRefusal } from './tellRefusal';

/** What was sent from here last, of all that has no echo: the open chat goes to it. */
export const useSentHere = create<{ id?: string }>()(() => ({}));

/** Shows a message that was just sent, and had no echo. */
export function showSent(message: Message): void {
  receiveMessage(message, { appActive: true });
  useSentHere.setState({ id: message.id });
}

/** When only the answer to a call was lost, the message that came live meanwhile is the answer. */
export async function answerOrArrival(
  chatId: string,
  isIt: (message: Message) => boolean,
  call: () => Promise<ApiResult<Message>>,
): Promise<ApiResult<Message>> {
  const myId = useSession.getState().user?.id;
  let arrived: Message | undefined;
  const stop = onReceive((message) => {
    if (message.conversationId === chatId && message.senderId === myId && isIt(message)) arrived = message;
  });
  const result = await call();
  stop();
  return !result.ok && result.error === 'unreachable' && arrived ? { ok: true, data: arrived } : result;
}

/** Sends what shows only once the server has it, such as a game. False when it was refused, which the user is told. */
export async function sendWithoutEcho(
  chatId: string,
  failure: string,
  isIt: (message: Message) => boolean,
  call: () => Promise<ApiResult<Message>>,
): Promise<boolean> {
  const current = sameSession();
  const result = await answerOrArrival(chatId, isIt, call);
  if (!current()) return false;
  if (result.ok) showSent(result.data);
  else await tellRefusal(chatId, failure, result.message);
  return result.ok;
}
