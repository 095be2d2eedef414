import { ROOM_CLOUD_DOMAIN } from '../config';
import { type ApiResult, path, request } from '../http';
import { untold } from '../patience';
import type {
  BroadcastAccess,
  Call,
  Conversation,
  RoomAccess,
  VideoPreview,
  WatchReaction,
  WatchReply,
  WatchState,
} from '../records';
import { done, field } from './answers';

// Calls. What the call's own screen shows at once needs no telling.

export const startCall = (conversationId: string, video: boolean, ring: string[] = []) =>
  untold(() =>
    request<RoomAccess>('POST', '/calls', { conversationId, video, ring: ring.length ? ring : undefined }),
  );

export const activeCalls = () => field(request<{ calls: { call: Call }[] }>('GET', '/calls/active'), 'calls');

export const answerCall = (id: string) =>
  untold(() => request<RoomAccess>('POST', path`/calls/${id}/answer`));

export const joinCall = (id: string) => untold(() => request<RoomAccess>('POST', path`/calls/${id}/join`));

/** Adding somebody to a direct chat's call moves it into a group. */
export const addToCall = (id: string, userIds: string[]) =>
  request<{ conversation: Conversation; call: Call }>('POST', path`/calls/${id}/add`, { userIds });

export const stayInCall = (id: string) => done(request('POST', path`/calls/${id}/stay`));

export const declineCall = (id: string) => untold(() => done(request('POST', path`/calls/${id}/decline`)));

export const leaveCall = (id: string) => untold(() => done(request('POST', path`/calls/${id}/leave`)));

// Watching together. `sites=2` says which video sites this client can play.

export const watchGet = (callId: string) => request<WatchReply>('GET', path`/calls/${callId}/watch?sites=2`);

export const watchPreview = (link: string) =>
  request<VideoPreview>('GET', path`/calls/watch/preview?sites=2&link=${link}`);

export const watchStart = (callId: string, link: string, control: WatchState['control']) =>
  request<WatchReply>('POST', path`/calls/${callId}/watch?sites=2`, { link, control });

export type WatchControl = 'play' | 'pause' | 'seek' | 'back' | 'forward';

/** What was pressed a while ago would surprise everybody. */
const STILL_MEANT_MS = 5000;

/** `to`: the second to seek to. */
export const watchControl = (callId: string, action: WatchControl, to?: number) =>
  request<WatchReply>(
    'POST',
    path`/calls/${callId}/watch/control?sites=2`,
    { action, to },
    { timeoutMs: STILL_MEANT_MS },
  );

export const watchSettings = (callId: string, control: WatchState['control']) =>
  request<WatchReply>('POST', path`/calls/${callId}/watch/settings?sites=2`, { control });

export const watchReport = (callId: string, videoId: string, durationSec: number, title?: string) =>
  untold(() => done(request('POST', path`/calls/${callId}/watch/report`, { videoId, durationSec, title })));

export const watchReact = (callId: string, reaction: WatchReaction['reaction']) =>
  untold(() => done(request('POST', path`/calls/${callId}/watch/react`, { reaction })));

export const watchStop = (callId: string) =>
  request<WatchReply>('DELETE', path`/calls/${callId}/watch?sites=2`);

// Screen broadcasts

const TOKEN_LIMIT = 4000;
const LOCAL_ROOM = /^ws:\/\/(localhost|127\.0\.0\.1)(:\d+)?\/?$/;
const CLOUD_ROOM = /^wss:\/\/[a-z0-9.-]+\/?$/i;

/** A room on our own cloud, or on this machine while developing: the token goes nowhere else. */
function isRoom({ url, token }: Partial<BroadcastAccess>): boolean {
  if (typeof token !== 'string' || token.length >= TOKEN_LIMIT || typeof url !== 'string') return false;
  if (LOCAL_ROOM.test(url)) return true;
  const host = url.slice('wss://'.length).replace(/\/$/, '').toLowerCase();
  return CLOUD_ROOM.test(url) && host.endsWith(`.${ROOM_CLOUD_DOMAIN}`);
}

/** A broadcast is known by the user id of who shares the screen. */
export async function watchBroadcast(userId: string): Promise<ApiResult<BroadcastAccess>> {
  const result = await untold(() => request<BroadcastAccess>('POST', path`/broadcasts/${userId}/watch`));
  if (!result.ok || isRoom(result.data ?? {})) return result;
  return {
    ok: false,
    error: 'server_error',
    message: "Broadcasts aren't set up correctly on the server.",
  };
}
