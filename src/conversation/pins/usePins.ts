import { api } from '@/core/api';
import { onLive } from '@/core/live/bus';
import { doSurely } from '@/core/lostAnswers';
import type { ChatPins, Message } from '@/core/records';
import { answerPlace, askAgain, putAnswer, useServer } from '@/core/serverData';
import { attachmentSummary, foldSpace, shortBody } from '@/rules';
import { tellRefusal } from '../tellRefusal';

const keyOf = (chatId: string) => ['pins', chatId];

const NONE: ChatPins['pins'] = [];

onLive((kind, payload) => {
  if (kind === 'pins:changed') askAgain(keyOf(payload));
});

/** What is pinned in a chat. */
export function usePins(chatId: string) {
  const { data, problem, reload } = useServer(keyOf(chatId), () => api.listPins(chatId), { told: true });
  const pins = data?.pins ?? NONE;
  return {
    pins,
    canPin: data?.canPin ?? false,
    isPinned: (messageId: string) => pins.some(({ message }) => message.id === messageId),
    isLoaded: data !== undefined,
    problem,
    reload,
  };
}

/** Whether a message is pinned, as far as its chat's pins are known; undefined where I may not change that. */
export function pinnedIn({ id, conversationId }: Message): boolean | undefined {
  const held = answerPlace<ChatPins>(keyOf(conversationId)).getState();
  return held?.canPin ? held.pins.some(({ message }) => message.id === id) : undefined;
}

export async function setPinned({ conversationId: chatId, id }: Message, on: boolean): Promise<void> {
  const result = await doSurely(() => api.pinMessage(chatId, id, on));
  if (!result.ok) {
    return tellRefusal(chatId, on ? "Couldn't pin it" : "Couldn't unpin it", result.message);
  }
  const { data } = result;
  if (data) await putAnswer<ChatPins>(keyOf(chatId), (held) => held && { ...held, pins: data.pins });
  // Somebody else's pin may have come while this answer was on its way.
  askAgain(keyOf(chatId));
}

/** A pinned message in one line. */
export const pinText = ({ body, attachments }: Message) =>
  foldSpace(shortBody(body) || attachmentSummary(attachments) || 'Message');
