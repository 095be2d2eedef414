/*
 * Holds each chat's pins as one server answer, read by usePins and pinnedIn and changed by
 * setPinned. A change is laid over the held answer while it is being saved, and over answers that
 * arrive meanwhile. Live news of changed pins makes the chat's list be asked for again.
 */
import { api } from '@/core/api';
import type { ApiResult } from '@/core/http';
import { onLive } from '@/core/live/bus';
import type { ChatPins, Message } from '@/core/records';
import { answerPlace, askAgain, useServer } from '@/core/serverData';
import { askAfterChanges, change, type Place, removing, withUnsaved } from '@/core/unsaved';
import { attachmentSummary, foldSpace, shortBody } from '@/rules';
import { tellRefusal } from '../tellRefusal';

const keyOf = (chatId: string) => ['pins', chatId];

type Pins = ChatPins['pins'];

/**
 * One shared array, so that pins stays the same object from render to render until an answer is
 * there.
 */
const NONE: Pins = [];

const pinsOf = (chatId: string): Place<ChatPins> => ({
  ...answerPlace<ChatPins>(keyOf(chatId)),
  key: `pins ${chatId}`,
});

/**
 * Uses the same key as setPinned's change; with another one, a fresh answer would drop a pin still
 * being saved.
 */
async function askPins(chatId: string): Promise<ApiResult<ChatPins>> {
  const result = await askAfterChanges(() => api.listPins(chatId));
  return result.ok ? { ok: true, data: withUnsaved(pinsOf(chatId).key, result.data) } : result;
}

onLive((kind, payload) => {
  if (kind === 'pins:changed') askAgain(keyOf(payload));
});

/** What is pinned in a chat. */
export function usePins(chatId: string) {
  const { data, problem, reload } = useServer(keyOf(chatId), () => askPins(chatId), { told: true });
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
  // Reads what is held at this moment, without asking the service or following later changes.
  const held = pinsOf(conversationId).getState();
  return held?.canPin ? held.pins.some(({ message }) => message.id === id) : undefined;
}

export async function setPinned(message: Message, on: boolean): Promise<void> {
  const { conversationId: chatId, id } = message;
  // Takes the message out before putting it in front, so there are no doubles: pinning B in [A, B]
  // gives [B, A], and unpinning it gives [A].
  const pins = (saved: Pins = NONE) => {
    const others = saved.filter((pin) => pin.message.id !== id);
    return on ? [{ message }, ...others] : others;
  };
  const result = await change(
    pinsOf(chatId),
    { pins },
    removing(() => api.pinMessage(chatId, id, on)),
  );
  if (!result.ok) {
    return tellRefusal(chatId, on ? "Couldn't pin it" : "Couldn't unpin it", result.message);
  }
  // Somebody else's pin may have come while this answer was on its way.
  askAgain(keyOf(chatId));
}

/** A pinned message in one line. */
export const pinText = ({ body, attachments }: Message) =>
  foldSpace(shortBody(body) || attachmentSummary(attachments) || 'Message');
