import type { WatchReply, WatchState } from '@/core/records';
import { WATCH_MAX_SEC } from '@/rules';
import type { Service } from '../server/frame';
import { SECOND } from '../server/time';
import { joinedIn } from './access';
import type { OpenCall } from './state';

// The video that people watch together: the service keeps its clock, the players follow it

export const watchReply = ({ call, watch }: OpenCall): WatchReply => ({
  callId: call.id,
  watch,
  serverNow: Date.now(),
});

export const secondOf = ({ playing, position, at, durationSec }: WatchState) =>
  Math.min(playing ? position + (Date.now() - at) / SECOND : position, durationSec ?? WATCH_MAX_SEC);

/** Every change goes on from where the video stands now, under a higher number. */
export function setWatch(service: Service, open: OpenCall, from: WatchState, patch: Partial<WatchState>) {
  const seq = ++open.seq;
  const watch = { ...from, position: secondOf(from), ...patch, at: Date.now(), seq };
  open.watch = watch;
  service.live.emit(joinedIn(open.call), 'watch:updated', watchReply(open));
  const { playing, durationSec, position, startedBy } = watch;
  if (!playing || durationSec === null) return;
  service.after((durationSec - position) * SECOND, () => {
    if (open.watch?.seq !== seq) return;
    const last = { userId: startedBy, action: 'ended' as const };
    setWatch(service, open, watch, { playing: false, position: durationSec, last });
  });
}
