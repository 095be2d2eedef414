import { create } from 'zustand';
import { api } from '@/core/api';
import type { ApiResult } from '@/core/http';
import { lookIn, makeOnce, sinceNow } from '@/core/lostAnswers';
import type { Message } from '@/core/records';
import { useSession } from '@/core/session';
import { receiveMessage } from '@/core/stores/receive';
import { tellRefusal } from './tellRefusal';

/** What was sent from here last, of all that has no echo: the open chat goes to it. */
export const useSentHere = create<{ id?: string }>()(() => ({}));

/** Shows a message that was just sent, and had no echo. */
export function showSent(message: Message): void {
  receiveMessage(message);
  useSentHere.setState({ id: message.id });
}

/** Posts a message that has no id of its own by which the server would know it again. `isIt` knows it in the chat. */
export function postOnce(
  chatId: string,
  wish: readonly unknown[],
  isIt: (message: Message) => boolean,
  post: () => Promise<ApiResult<Message>>,
): Promise<ApiResult<Message>> {
  const myId = useSession.getState().user?.id;
  const isNew = sinceNow();
  const newest = async () => {
    const result = await api.loadMessages(chatId);
    return result.ok ? { ok: true as const, data: result.data.messages } : result;
  };
  return makeOnce(
    [chatId, ...wish],
    post,
    lookIn(
      newest,
      (message) => message.senderId === myId && !message.forwarded && isNew(message) && isIt(message),
    ),
  );
}

/** Sends what shows only once the server has it, such as a game. False when it was refused, which the user is told. */
export async function sendWithoutEcho(
  chatId: string,
  failure: string,
  ...posted: [
    wish: readonly unknown[],
    isIt: (message: Message) => boolean,
    post: () => Promise<ApiResult<Message>>,
  ]
): Promise<boolean> {
  const result = await postOnce(chatId, ...posted);
  if (result.ok) showSent(result.data);
  else await tellRefusal(chatId, failure, result.message);
  return result.ok;
}
