import { cutText, isObject } from './text';

export const FIREFLY_EMOJI = ['\u2764\uFE0F', '🔥'] as const;

/** One burst of reaction fireflies over a chat; `id` keeps it from being drawn twice. */
export type FirefliesBurst = {
  conversationId: string;
  userId: string;
  emoji: (typeof FIREFLY_EMOJI)[number];
  id: string;
};

export function cleanFireflies(payload: unknown): FirefliesBurst | null {
  if (!isObject(payload)) return null;
  const { conversationId, userId, id } = payload;
  const emoji = FIREFLY_EMOJI.find((known) => known === payload.emoji);
  if (typeof conversationId !== 'string' || typeof userId !== 'string' || typeof id !== 'string' || !emoji)
    return null;
  return { conversationId, userId, emoji, id: cutText(id, 64) };
}
