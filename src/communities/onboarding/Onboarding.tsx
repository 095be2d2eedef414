import { use, useState } from 'react';
import { useCx } from '@/core/stores/constellations';
import { Later } from '@/ui/Later';
import { InFrontContext } from '@/ui/useWhileSeen';
import { useAsksQuestions } from './onboarding';

const load = () => import('./OnboardingSheet');

/** Asks me what a constellation wants to know of its new members, once I was welcomed. */
export function Onboarding({ cid }: { cid: string }) {
  const c = useCx((s) => s.details[cid]);
  const isInFront = use(InFrontContext);
  const asks = useAsksQuestions(c) && isInFront;
  // The sheet outlives the last question, and fades away.
  const [asked, setAsked] = useState<string>();
  if (asks && asked !== cid) setAsked(cid);
  if (!c || asked !== cid) return null;
  return (
    <Later load={load} frame={() => null}>
      {({ OnboardingSheet }) => <OnboardingSheet key={cid} c={c} asks={asks} />}
    </Later>
  );
}
