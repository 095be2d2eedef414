import { use, useState } from 'react';
import { useSession } from '@/core/session';
import { useCx } from '@/core/stores/constellations';
import { Later } from '@/ui/Later';
import { InFrontContext } from '@/ui/useWhileSeen';
import { useShowsWelcome } from './welcome';

const load = () => import('./WelcomeSheet');

/** Greets me in a constellation that I enter for the first time. */
export function Welcome({ cid }: { cid: string }) {
  const c = useCx((s) => s.details[cid]);
  const meId = useSession((s) => s.user?.id);
  // It waits for whoever was led on, as by a notification.
  const isInFront = use(InFrontContext);
  const shows = useShowsWelcome(c, meId) && isInFront;
  // The sheet keeps its constellation while it slides away.
  const [greeted, setGreeted] = useState<string>();
  if (shows && greeted !== cid) setGreeted(cid);
  if (!c || greeted !== cid) return null;
  return (
    <Later load={load} frame={() => null}>
      {({ WelcomeSheet }) => <WelcomeSheet key={cid} c={c} meId={meId ?? ''} visible={shows} />}
    </Later>
  );
}
