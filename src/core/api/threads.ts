/*
 * Builds the HTTP calls for threads and keeps no state. A thread is found, changed and followed
 * under its constellation, while its messages are read and sent through the chat of its nebula,
 * with the thread's id beside them. So a caller needs both the chat's id and the thread's id to
 * talk in one.
 */
import type { Thread } from '../constellationRecords';
import { path, request } from '../http';
import { untold } from '../patience';
import type { Message, MessagePage } from '../records';
import { message, query } from './answers';

/** Talk of its own within a nebula: trails under its messages, and the signals of a forum. */

type ListOptions = { q?: string; tag?: string; sort?: string; offset?: number };

/**
 * Empty text and a zero offset become undefined before query gets them: { q: '', offset: 0 } asks
 * the same as no options. Spaces written as %20 are then turned into plus signs over the whole
 * query string.
 */
export const list = (cid: string, nid: string, { q, tag, sort, offset }: ListOptions = {}) =>
  request<{ threads: Thread[] }>(
    'GET',
    path`/constellations/${cid}/nebulas/${nid}/threads` +
      query({
        q: q || undefined,
        tag: tag || undefined,
        sort: sort || undefined,
        offset: offset || undefined,
      }).replaceAll('%20', '+'),
  );

/** A trail under a message, or a signal. */
export const start = (
  cid: string,
  nid: string,
  body: { parentMessageId: string } | { title: string; tagIds: string[] },
) => request<{ thread: Thread }>('POST', path`/constellations/${cid}/nebulas/${nid}/threads`, body);

export const get = (cid: string, tid: string) =>
  request<{ thread: Thread; parent?: Message | null }>('GET', path`/constellations/${cid}/threads/${tid}`);

/**
 * A patch changes either the answer or the tags, not both. A null answerMessageId is sent as null.
 */
export const change = (
  cid: string,
  tid: string,
  patch: { answerMessageId: string | null } | { tagIds: string[] },
) => request<{ thread: Thread }>('PATCH', path`/constellations/${cid}/threads/${tid}`, patch);

export const remove = (cid: string, tid: string) =>
  request('DELETE', path`/constellations/${cid}/threads/${tid}`);

export const follow = (cid: string, tid: string, following: boolean) =>
  request<{ thread: Thread }>('PUT', path`/constellations/${cid}/threads/${tid}/follow`, { following });

/**
 * Hands over a function, not a running request, so untold decides when the request starts.
 */
export const read = (cid: string, tid: string) =>
  untold(() => request('POST', path`/constellations/${cid}/threads/${tid}/read`));

/** `chatId` is the nebula's chat, which carries the messages of its threads, too. */
export const messages = (chatId: string, tid: string, before?: string) =>
  request<Omit<MessagePage, 'people'> & Partial<MessagePage>>(
    'GET',
    path`/conversations/${chatId}/messages` + query({ thread: tid, before }),
  );

/** `also`: in the nebula's own chat, too. */
export const send = (chatId: string, tid: string, body: string, replyToId?: string, also?: boolean) =>
  message('POST', path`/conversations/${chatId}/messages`, {
    body,
    threadId: tid,
    replyToId: replyToId || undefined,
    alsoInNebula: also || undefined,
  });
