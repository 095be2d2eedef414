import { use, useState } from 'react';
import { useSession } from '@/core/session';
import { useCx } from '@/core/stores/constellations';
import { InFrontContext } from '@/ui/useWhileSeen';
import { WelcomeSheet } from './WelcomeSheet';
import { useShowsWelcome } from './welcome';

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
  return <WelcomeSheet key={cid} c={c} meId={meId ?? ''} visible={shows} />;
}
