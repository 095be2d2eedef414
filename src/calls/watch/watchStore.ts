import { api } from '@/core/api';
import type { WatchControl } from '@/core/api/calls';
import { type ApiResult, UNREACHABLE } from '@/core/http';
import { whileSignedIn } from '@/core/late';
import { onLive } from '@/core/live/bus';
import { makeOnce } from '@/core/lostAnswers';
import { once } from '@/core/once';
import type { WatchReaction, WatchReply, WatchState } from '@/core/records';
import { useSession } from '@/core/session';
import { useStore } from '@/core/stores/store';
import { watchLinkFrom } from '@/rules';
import { ServerClock } from '@/rules/watchSync';
import { inform } from '@/ui/overlays';
import { useCall } from '../engine/useCall';
import { nothingWatched, useWatchStore } from './useWatchStore';

export { useWatchStore };

export const watchClock = new ServerClock();

const MOST_FLYING = 16;
const FLIGHT_MS = 3200;

/** Of the newest state taken: older ones may come after it. */
let seq = 0;
/** Live updates so far. */
let heard = 0;

function take(watch: WatchState | null) {
  if (watch && watch.seq < seq) return;
  seq = watch?.seq ?? 0;
  useWatchStore.setState({ watch });
}

function takeAnswer({ callId, watch, serverNow }: WatchReply, sentAt: number) {
  if (callId !== useWatchStore.getState().callId) return;
  watchClock.note(serverNow, sentAt);
  take(watch);
}

async function ask(call: Promise<ApiResult<WatchReply>>) {
  const sentAt = Date.now();
  const result = await call;
  if (result.ok) takeAnswer(result.data, sentAt);
  return result;
}

async function refresh() {
  const { callId } = useWatchStore.getState();
  if (!callId) return;
  const sentAt = Date.now();
  const before = heard;
  const result = await api.watchGet(callId);
  if (!result.ok || callId !== useWatchStore.getState().callId) return;
  // Whatever the server holds now counts, also after it has begun to count anew.
  seq = 0;
  takeAnswer(result.data, sentAt);
  // It may be older than what came live meanwhile.
  if (heard !== before) await refresh();
}

export function followWatch(callId: string | null): void {
  if (callId === useWatchStore.getState().callId) return;
  seq = 0;
  useWatchStore.setState({ ...nothingWatched, callId });
  refresh();
}

/** Starts a video in the call, or replaces the one that plays. Whoever asks tells what went wrong. */
export async function startWatching(
  link: string,
  control: WatchState['control'],
): Promise<ApiResult<WatchReply>> {
  const { callId, watch: before } = useWatchStore.getState();
  if (!callId) return { ok: false, error: 'invalid', message: 'Join the call first.' };
  const wanted = watchLinkFrom(link);
  const myId = useSession.getState().user?.id;
  const isIt = (watch: WatchState | null) =>
    watch?.startedBy === myId &&
    watch?.site === wanted?.site &&
    watch?.videoId === wanted?.videoId &&
    watch?.seq !== before?.seq;
  const result = await makeOnce(
    ['watch', callId, link],
    () => ask(api.watchStart(callId, link, control)),
    async () => {
      const now = await ask(api.watchGet(callId));
      return now.ok && !isIt(now.data.watch) ? { ok: true, data: undefined } : now;
    },
  );
  if (result.ok && result.data.someoneNeedsUpdate) {
    inform('Someone in the call needs to update Quivel to see this video.');
  }
  return result;
}

async function steer(call: (callId: string) => Promise<ApiResult<WatchReply>>) {
  const { callId } = useWatchStore.getState();
  if (!callId) return;
  if (!useStore.getState().connected) {
    // It would wait for the network, and then take everybody by surprise.
    inform("That didn't work", UNREACHABLE);
    return;
  }
  const result = await whileSignedIn(ask(call(callId)));
  if (!result.ok) inform("That didn't work", result.message);
}

/** `to`: the second to seek to. */
export const controlWatch = (action: WatchControl, to?: number) =>
  steer((callId) => api.watchControl(callId, action, to));

export const setWatchControl = (control: WatchState['control']) =>
  steer((callId) => api.watchSettings(callId, control));

export const stopWatching = () => steer(api.watchStop);

/** Everybody sees it when the server tells of it, I too. */
export function reactWatch(reaction: WatchReaction['reaction']): void {
  const { callId } = useWatchStore.getState();
  if (callId) api.watchReact(callId, reaction);
}

/** What a player found out about a video that the server knows little of. */
export function reportWatch(videoId: string, durationSec: number, title?: string): void {
  const { callId } = useWatchStore.getState();
  if (callId) api.watchReport(callId, videoId, durationSec, title);
}

function fly(reaction: WatchReaction) {
  const flying = { ...reaction, x: 0.55 + Math.random() * 0.35 };
  useWatchStore.setState((s) => ({ flying: [...s.flying.slice(1 - MOST_FLYING), flying] }));
  setTimeout(() => {
    useWatchStore.setState((s) => ({ flying: s.flying.filter(({ id }) => id !== reaction.id) }));
  }, FLIGHT_MS);
}

/** Follows what people in a call watch together. */
export const followCalls = once(() => {
  onLive((kind, payload) => {
    if (kind !== 'watch:updated' && kind !== 'watch:reaction') return;
    if (payload.callId !== useWatchStore.getState().callId) return;
    if (kind === 'watch:reaction') return fly(payload);
    heard += 1;
    watchClock.note(payload.serverNow);
    take(payload.watch);
  });
  followWatch(useCall.getState().call?.id ?? null);
  useCall.subscribe(({ call }) => followWatch(call?.id ?? null));
  useStore.subscribe(({ connected }, before) => {
    if (connected && !before.connected) refresh();
  });
});
