import { FullStorage, UnreadableFile } from '@/platform/fileUpload';
import { timers } from '@/platform/steadyTimers';
import { uploadFile } from '@/platform/uploadFile';
import { isObject, pausedFrom, upgradeEvents } from '@/rules';
import { SERVER_URL, STORE_URL, VERSION_HEADERS } from './config';
import { keepRunning } from './keepRunning';
import { noteCall } from './olderAnswers';
import { tellOfWait } from './patience';
import { reached } from './reached';
import { noteServerTime } from './serverTime';
import { endSessionLocally, SIGNED_OUT_NOTE, type UpdateNotice, useSession } from './session';

export type Method = 'GET' | 'POST' | 'PUT' | 'PATCH' | 'DELETE';

type ApiError =
  | 'unreachable'
  | 'unauthorized'
  | 'update_required'
  | 'paused'
  | 'invalid'
  | 'forbidden'
  | 'not_found'
  | 'conflict'
  | 'too_many_requests'
  | 'server_error';

export type ApiFailure = {
  ok: false;
  error: ApiError;
  /** A sentence for the user. */
  message: string;
  fields?: Record<string, string>;
};

const REFUSALS: ApiError[] = ['invalid', 'forbidden', 'not_found', 'conflict'];

/** The server has answered what was asked. Any other failure says nothing of it, and may be over at the next try. */
export const isRefusal = (failure: ApiFailure) => REFUSALS.includes(failure.error);

/** The outcome of every call to the server: they never throw. */
export type ApiResult<T = unknown> = { ok: true; data: T } | ApiFailure;

export type RawReply = { status: number; json: unknown };

export const UNREACHABLE = "Can't reach Quivel right now. Check your connection and try again.";
const UNREADABLE = "This file can't be read any more. Pick it again.";
export const STORAGE_FULL = "This phone's storage is full. Make some room, then try again.";
const LOG_IN_AGAIN = 'Please log in again.';
const WENT_WRONG = 'Something went wrong on our end. Try again in a moment.';
const TOO_OLD = 'This version of Quivel is too old. Please update it.';
const TIMEOUT_MS = 15_000;

const errorOfStatus: Record<number, ApiError> = {
  400: 'invalid',
  401: 'unauthorized',
  403: 'forbidden',
  404: 'not_found',
  409: 'conflict',
  413: 'invalid',
  429: 'too_many_requests',
};

const asRecord = (value: unknown): Record<string, unknown> => (isObject(value) ? value : {});
const asText = (value: unknown): string | null => (typeof value === 'string' ? value : null);
const failure = (error: ApiError, message: string): ApiFailure => ({ ok: false, error, message });

/**
 * Builds a path to the server: path`/conversations/${id}/pin`. What is put in is encoded, because ids also
 * come from links. One that would change the path ("", "." or "..") gives no path at all, and `request`
 * answers "not_found" to that without asking the server.
 */
export function path(texts: TemplateStringsArray, ...values: (string | number)[]): string {
  let built = texts[0] ?? '';
  for (const [index, value] of values.entries()) {
    const text = String(value);
    const inQuery = built.includes('?');
    if (!inQuery && (text === '' || text === '.' || text === '..')) return '';
    built += encode(text) + texts[index + 1];
  }
  return built;
}

/** Half an emoji can't be encoded; it goes out as the replacement character. */
const encode = (text: string) =>
  encodeURIComponent(
    text.replace(/[\uD800-\uDBFF](?![\uDC00-\uDFFF])|(?<![\uD800-\uDBFF])[\uDC00-\uDFFF]/g, '\uFFFD'),
  );

const isPath = (text: string) => text.startsWith('/');

export const url = (path: string) => SERVER_URL + path;

/** For loaders of pictures, sound and video, which fetch by themselves. */
export function authHeaders(): Record<string, string> {
  const { token } = useSession.getState();
  return token ? { ...VERSION_HEADERS, Authorization: `Bearer ${token}` } : { ...VERSION_HEADERS };
}

export async function request<T = unknown>(
  method: Method,
  path: string,
  body?: unknown,
  { auth = true, timeoutMs = TIMEOUT_MS }: { auth?: boolean; timeoutMs?: number } = {},
): Promise<ApiResult<T>> {
  const { token } = useSession.getState();
  if (auth && !token) return failure('unauthorized', LOG_IN_AGAIN);
  if (!isPath(path)) return failure('not_found', WENT_WRONG);
  const headers: Record<string, string> = { ...VERSION_HEADERS };
  if (auth) headers.Authorization = `Bearer ${token}`;
  if (body !== undefined) headers['Content-Type'] = 'application/json';
  const bringUpToDate = noteCall();
  const sent = send(method, path, headers, body, timeoutMs);
  if (method !== 'GET') tellOfWait(sent);
  const reply = await sent;
  bringUpToDate(reply?.json);
  if (!reply) return failure('unreachable', UNREACHABLE);
  return toResult<T>(reply.status, reply.json, auth && useSession.getState().token === token);
}

/** The calls of signing in: they carry no token and read the reply themselves. */
export async function requestRaw(method: Method, path: string, body?: unknown): Promise<RawReply | null> {
  const headers = { ...VERSION_HEADERS, 'Content-Type': 'application/json' };
  const reply = await send(method, path, headers, body, TIMEOUT_MS);
  if (!reply) return null;
  if (isUpdateRequired(reply.status, reply.json)) noteUpdateRequired(reply.json);
  notePaused(reply.status, reply.json);
  return reply;
}

/** Null when no reply came in time. A body that isn't JSON reads as null. */
export async function send(
  method: Method,
  path: string,
  headers: Record<string, string>,
  body: unknown,
  timeoutMs: number,
): Promise<RawReply | null> {
  const controller = new AbortController();
  const timer = timers.setTimeout(() => controller.abort(), timeoutMs);
  try {
    const reply = await fetch(url(path), {
      method,
      headers,
      body: body === undefined ? undefined : JSON.stringify(body),
      signal: controller.signal,
    });
    noteServerTime(reply.headers.get('date'));
    const text = await reply.text();
    const json = parse(text);
    // A phone hands over half an answer when the connection breaks, or its time is over.
    const isHalf = controller.signal.aborted || (json === null && /^[[{]/.test(text));
    if (isHalf) return null;
    reached.tell();
    return { status: reply.status, json };
  } catch {
    return null;
  } finally {
    timers.clearTimeout(timer);
  }
}

function parse(text: string): unknown {
  try {
    return JSON.parse(text);
  } catch {
    return null;
  }
}

/** A file on this device: its local address and MIME type. */
export type UploadFile = { uri: string; type: string };

/**
 * Sends the file's bytes as the whole body, without a time limit. `onProgress` hears fractions up to 1. No file goes any
 * other way: what a camera notes in a photo or film, as the place, is left out here.
 */
export async function upload<T = unknown>(
  method: 'POST' | 'PUT' | 'PATCH',
  path: string,
  file: UploadFile,
  onProgress?: (fraction: number) => void,
  signal?: AbortSignal,
): Promise<ApiResult<T>> {
  const { token } = useSession.getState();
  if (!token) return failure('unauthorized', LOG_IN_AGAIN);
  if (!isPath(path)) return failure('not_found', WENT_WRONG);
  const finished = keepRunning();
  try {
    const reply = await uploadFile({
      method,
      url: url(path),
      uri: file.uri,
      type: file.type,
      headers: { ...authHeaders(), 'Content-Type': file.type },
      onProgress: (sent, total) => {
        if (total > 0) onProgress?.(Math.min(1, sent / total));
      },
      signal,
    });
    const { status, body } = reply;
    const result = await toResult<T>(status, parse(body), useSession.getState().token === token);
    // A file that is refused once, for its kind say, always is. Only 408 speaks of the connection.
    const isFinal = status >= 400 && status < 500 && status !== 408;
    return !result.ok && result.error === 'server_error' && isFinal
      ? { ...result, error: 'invalid' }
      : result;
  } catch (error) {
    if (signal?.aborted) return failure('invalid', 'Cancelled.');
    if (error instanceof UnreadableFile) return failure('invalid', UNREADABLE);
    if (error instanceof FullStorage) return failure('invalid', STORAGE_FULL);
    return failure('unreachable', UNREACHABLE);
  } finally {
    finished();
  }
}

/** `tokenIsCurrent`: the call carried the token that the session still holds. */
export async function toResult<T = unknown>(
  status: number,
  body: unknown,
  tokenIsCurrent: boolean,
): Promise<ApiResult<T>> {
  if (status === 204) return { ok: true, data: null as T };
  if (status >= 200 && status < 300 && body) return { ok: true, data: upgradeEvents(body) as T };
  if (isUpdateRequired(status, body)) return failure('update_required', noteUpdateRequired(body).message);
  const { message, fields } = asRecord(body);
  if (notePaused(status, body)) return failure('paused', asText(message) ?? 'Quivel is paused.');
  if (status === 401 && tokenIsCurrent) {
    await endSessionLocally(SIGNED_OUT_NOTE);
    return failure('unauthorized', LOG_IN_AGAIN);
  }
  const error = errorOfStatus[status] ?? 'server_error';
  if (!isObject(fields)) return failure(error, asText(message) || WENT_WRONG);
  const texts = textFields(fields);
  return { ...failure(error, asText(message) || Object.values(texts)[0] || WENT_WRONG), fields: texts };
}

const textFields = (fields: object): Record<string, string> =>
  Object.fromEntries(Object.entries(fields).filter(([, text]) => typeof text === 'string'));

const isUpdateRequired = (status: number, body: unknown) =>
  status === 426 && asRecord(body).error === 'update_required';

export function noteUpdateRequired(body: unknown): UpdateNotice {
  const { message, minVersion } = asRecord(body);
  const notice = {
    message: asText(message) ?? TOO_OLD,
    // The refused connection doesn't name it; an answer may have, just before.
    minVersion: asText(minVersion) ?? useSession.getState().updateRequired?.minVersion ?? null,
    downloadUrl: STORE_URL,
  };
  useSession.getState().setUpdateRequired(notice);
  return notice;
}

/** The first notice of a pause stays, with the time since when, until the message changes. */
export function notePaused(status: number, body: unknown): boolean {
  const notice = status === 503 ? pausedFrom(body) : null;
  if (!notice) return false;
  const { paused, setPaused } = useSession.getState();
  if (paused?.message !== notice.message) setPaused(notice);
  return true;
}
