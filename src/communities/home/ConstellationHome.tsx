import { useIsFocused, useRouter } from 'expo-router';
import { useEffect, useRef } from 'react';
import { haptic } from '@/core/device/haptic';
import { useCx } from '@/core/stores/constellations';
import { rememberCxPlace } from '@/core/stores/cxPlace';
import { openAbove } from '@/navigation';
import { useWide } from '@/ui/layout';
import { Onboarding } from '../onboarding/Onboarding';
import { Welcome } from '../welcome/Welcome';
import { PhoneLayout } from './PhoneLayout';
import { useAdding } from './useAdding';
import { WideLayout } from './WideLayout';

/** What both layouts are given. */
export type HomeProps = {
  cid: string;
  /** The one to show in a wide window. */
  nebula?: string;
  /** Shows another constellation in place of this one. */
  onSwitch: (cid: string) => void;
  onAdd?: () => void;
};

/** A constellation: its nebulas, and the way to my other constellations. */
export function ConstellationHome({ cid, nebula }: Pick<HomeProps, 'cid' | 'nebula'>) {
  const router = useRouter();
  const wide = useWide();
  useEffect(() => rememberCxPlace(cid, nebula ?? null), [cid, nebula]);
  useNebulaAbove(cid, nebula, wide);

  function turnTo(next: string) {
    haptic.select();
    router.setParams({ cid: next, nebula: undefined });
  }

  const { add, sheet } = useAdding(turnTo);
  const Layout = wide ? WideLayout : PhoneLayout;
  return (
    <>
      <Layout cid={cid} nebula={nebula} onSwitch={turnTo} onAdd={add} />
      <Welcome cid={cid} />
      <Onboarding cid={cid} />
      {sheet}
    </>
  );
}

/** Once the window turns narrow, the nebula that stood beside the others goes on above this screen. */
function useNebulaAbove(cid: string, nebula: string | undefined, wide: boolean) {
  const isInFront = useIsFocused();
  const wasWide = useRef(wide);
  useEffect(() => {
    if (wide) wasWide.current = true;
    if (wide || !isInFront || !wasWide.current) return;
    wasWide.current = false;
    const isThere = useCx.getState().details[cid]?.nebulas.some(({ id }) => id === nebula);
    if (nebula && isThere) openAbove(cid, nebula);
  }, [wide, isInFront, cid, nebula]);
}
