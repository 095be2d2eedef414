import { once } from '../once';
import { serverNow } from '../serverTime';
import { chatAt } from './chats';
import { nebulaAt } from './constellationDetails';
import { refreshNews } from './constellationLists';
import { useCx } from './constellations';
import { useStore } from './store';

const LONGEST_TIMER_MS = 2 ** 31 - 1;

/** All that is muted, or was. */
function mutedPlaces() {
  const chats = Object.values(useStore.getState().conversations);
  const details = Object.values(useCx.getState().details);
  return [
    ...chats.flatMap(({ id, mutedUntil }) => (mutedUntil ? [{ place: chatAt(id), mutedUntil }] : [])),
    ...details.flatMap(({ id: cid, nebulas }) =>
      nebulas.flatMap(({ id, mutedUntil }) => (mutedUntil ? [{ place: nebulaAt(cid, id), mutedUntil }] : [])),
    ),
  ].map(({ place, mutedUntil }) => ({ place, end: Date.parse(mutedUntil) }));
}

/** Nothing tells that a mute has ended: its place would go on being dim, and wouldn't count. */
export const endMutes = once(() => {
  let timer: ReturnType<typeof setTimeout>;
  function look() {
    clearTimeout(timer);
    const now = serverNow();
    const places = mutedPlaces();
    const over = places.filter(({ end }) => end <= now);
    // Each change leads back here.
    for (const { place } of over) place.setState({ mutedUntil: null });
    if (over.length > 0 || places.length === 0) return;
    const left = Math.min(...places.map(({ end }) => end)) - now;
    timer = setTimeout(
      () => {
        look();
        // The server counts there, and leaves out what is muted.
        refreshNews();
      },
      Math.min(left, LONGEST_TIMER_MS),
    );
  }
  useStore.subscribe((now, before) => now.conversations !== before.conversations && look());
  useCx.subscribe((now, before) => now.details !== before.details && look());
  look();
});
