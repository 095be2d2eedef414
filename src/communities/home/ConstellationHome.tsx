import { useRouter } from 'expo-router';
import { useEffect } from 'react';
import { haptic } from '@/core/device/haptic';
import { rememberCxPlace } from '@/core/stores/cxPlace';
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
