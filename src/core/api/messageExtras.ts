/*
 * Sends what a chat holds besides plain text: GIFs, polls, games, stickers and link previews.
 * Calls that create or change a message go through `message`, so callers treat their results like
 * those of `sendMessage`. Two functions only build image addresses and send nothing.
 */
import { cutText } from '@/rules';
import type { GameMove } from '@/rules/moves';
import { path, request, type UploadFile, upload } from '../http';
import type { ChatGame, GifItem, Sticker } from '../records';
import { done, field, message } from './answers';

/**
 * The longest search text, as `cutText` counts it.
 */
const GIF_SEARCH_MAX = 50;

/** Without a search text: what is popular now. */
export function gifs(text: string, offset = 0) {
  // Trimming comes first, so spaces at the start don't use up the limit. A text of only spaces
  // ends up empty and leads to the popular GIFs.
  const search = cutText(text.trim(), GIF_SEARCH_MAX);
  return request<{ gifs: GifItem[]; next: number | null }>(
    'GET',
    search ? path`/gifs/search?q=${search}&offset=${offset}` : path`/gifs/trending?offset=${offset}`,
  );
}

/**
 * Posts to the same address as `sendMessage`, with an empty body and the GIF named by id.
 */
export const sendGif = (conversationId: string, gifId: string, replyToId?: string) =>
  message('POST', path`/conversations/${conversationId}/messages`, {
    body: '',
    gif: { id: gifId },
    replyToId: replyToId || undefined,
  });

// Link previews

export const removePreview = (conversationId: string, messageId: string) =>
  message('DELETE', path`/conversations/${conversationId}/messages/${messageId}/preview`);

/**
 * Returns the address without the request; the caller loads the image.
 */
export const previewImagePath = (conversationId: string, messageId: string) =>
  path`/conversations/${conversationId}/messages/${messageId}/preview-image`;

// Polls

export const createPoll = (conversationId: string, question: string, options: string[], multi: boolean) =>
  message('POST', path`/conversations/${conversationId}/polls`, { question, options, multi });

/** Every option that I pick now; none takes the vote back. */
export const vote = (conversationId: string, messageId: string, options: number[]) =>
  message('PUT', path`/conversations/${conversationId}/messages/${messageId}/vote`, { options });

/**
 * Separate from `vote`, and nothing here opens a poll again.
 */
export const closePoll = (conversationId: string, messageId: string) =>
  message('POST', path`/conversations/${conversationId}/messages/${messageId}/close-poll`);

// Games

export const startGame = (conversationId: string, kind: ChatGame['kind']) =>
  message('POST', path`/conversations/${conversationId}/games`, { kind });

/**
 * The move is itself the body, not wrapped in a field.
 */
export const gameMove = (conversationId: string, messageId: string, move: GameMove) =>
  message('POST', path`/conversations/${conversationId}/messages/${messageId}/move`, move);

/**
 * Sends an emoji to the chat, not to a message, so no message comes back.
 */
export const fireflies = (conversationId: string, emoji: string) =>
  done(request('POST', path`/conversations/${conversationId}/fireflies`, { emoji }));

// Stickers

export const stickers = () => field(request<{ stickers: Sticker[] }>('GET', '/stickers'), 'stickers');

/**
 * The image is the whole body; no name or other detail goes with it.
 */
export const makeSticker = (file: UploadFile) =>
  field(upload<{ sticker: Sticker }>('POST', '/stickers', file), 'sticker');

export const removeSticker = (id: string) => done(request('DELETE', path`/stickers/${id}`));

/**
 * The sticker is in the address and the chat in the body, the reverse of `sendGif`.
 */
export const sendSticker = (id: string, conversationId: string, replyToId?: string) =>
  message('POST', path`/stickers/${id}/send`, { conversationId, replyToId: replyToId || undefined });

/**
 * Only an address, like `previewImagePath`.
 */
export const stickerImagePath = (id: string) => path`/stickers/${id}/image`;
