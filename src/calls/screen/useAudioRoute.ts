/*
 * Polls the platform for the output that plays the call, and offers a picker that changes it. The
 * poll and a successful pick both write `current`, which gives the button its icon and label and
 * the picker its check mark.
 */
import { useEffect, useState } from 'react';
import { audioRoutes, currentAudioRoute, selectAudioRoute } from '@/platform/callAudio';
import type { IconName } from '@/ui/icons';
import { askUntil, chooseFrom } from '@/ui/overlays';
import { useCall } from '../engine/useCall';

const ROUTES: Record<string, { label: string; icon: IconName }> = {
  speaker: { label: 'Speaker', icon: 'speaker' },
  earpiece: { label: 'Phone', icon: 'earpiece' },
  headset: { label: 'Headphones', icon: 'speaker' },
  bluetooth: { label: 'Bluetooth', icon: 'bluetooth' },
};

const looksOf = (route: string) => ROUTES[route] ?? { label: route, icon: 'speaker' as const };

/** Where the call plays, for a button that changes it. A phone tells it only once it was chosen here. */
export function useAudioRoute() {
  const [current, setCurrent] = useState<string | null>(null);
  useEffect(() => {
    // An answer of null keeps the route held so far, so a choice made in `pick` outlives the next
    // poll.
    const ask = () => setCurrent((held) => currentAudioRoute() ?? held);
    ask();
    const timer = setInterval(ask, 1500);
    return () => clearInterval(timer);
  }, []);

  async function pick() {
    const routes = await audioRoutes();
    if (routes.length === 0) return;
    const items = routes.map((route) => ({ key: route, ...looksOf(route), checked: route === current }));
    // Runs the callback on any store change that leaves no call, and returns what ends the
    // subscription.
    const onCallEnd = (run: () => void) => useCall.subscribe(({ call }) => !call && run());
    const chosen = await askUntil(onCallEnd, () => chooseFrom(items, 'Play the call on'));
    // The label follows only once the platform reports success; a cancelled or failed choice
    // leaves it as it was.
    if (chosen !== null && (await selectAudioRoute(chosen))) setCurrent(chosen);
  }

  const { label, icon } = current
    ? looksOf(current)
    : { label: 'choose where it plays', icon: 'speaker' as const };
  return { icon, label: `Audio: ${label}`, pick };
}
