import { use, useState } from 'react';
import { useCx } from '@/core/stores/constellations';
import { InFrontContext } from '@/ui/useWhileSeen';
import { OnboardingSheet } from './OnboardingSheet';
import { useAsksQuestions } from './onboarding';

/** Asks me what a constellation wants to know of its new members, once I was welcomed. */
export function Onboarding({ cid }: { cid: string }) {
  const c = useCx((s) => s.details[cid]);
  const isInFront = use(InFrontContext);
  const asks = useAsksQuestions(c) && isInFront;
  // The sheet outlives the last question, and fades away.
  const [asked, setAsked] = useState<string>();
  if (asks && asked !== cid) setAsked(cid);
  if (!c || asked !== cid) return null;
  return <OnboardingSheet key={cid} c={c} asks={asks} />;
}
