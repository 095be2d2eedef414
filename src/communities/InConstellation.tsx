import { type ReactNode, useEffect } from 'react';
import type { ConstellationDetail } from '@/core/constellationRecords';
import { onLive } from '@/core/live/bus';
import { loadDetail, useCx } from '@/core/stores/constellations';
import { leaveToConstellations } from '@/navigation';
import { Text } from '@/ui/controls';
import { Loading } from '@/ui/Loading';
import { useWide } from '@/ui/layout';
import { NightButton } from '@/ui/night/NightButton';
import { NightCenter } from '@/ui/night/NightCenter';
import { N } from '@/ui/night/palette';
import { NightScreen } from './NightScreen';

type Props = {
  cid: string;
  children: (detail: ConstellationDetail) => ReactNode;
  /** Another place than a whole screen for what is shown meanwhile. */
  frame?: (meanwhile: ReactNode) => ReactNode;
};

/** For every screen of one constellation: shows why there is nothing to show, and a way back, until it's there. */
export function InConstellation({ cid, children, frame = wholeScreen }: Props) {
  const detail = useCx((s) => s.details[cid]);
  const problem = useCx((s) => s.problems[cid]);
  const isMissing = !detail;
  useEffect(() => {
    loadDetail(cid);
  }, [cid]);
  useEffect(() => {
    if (!isMissing) return;
    loadDetail(cid);
    return onLive((kind) => {
      if (kind === 'connected') loadDetail(cid);
    });
  }, [cid, isMissing]);

  if (detail) return children(detail);
  return frame(
    problem === undefined ? (
      <Loading />
    ) : (
      <NightCenter>
        <Text accessibilityRole="alert" style={{ color: N.ink2, textAlign: 'center' }}>
          {problem}
        </Text>
        <NightButton kind="outline" label="Back to Constellations" onPress={leaveToConstellations} />
      </NightCenter>
    ),
  );
}

const wholeScreen = (meanwhile: ReactNode) => <WholeScreen>{meanwhile}</WholeScreen>;

const WholeScreen = ({ children }: { children: ReactNode }) => (
  <NightScreen tab={useWide() ? undefined : 'constellations'}>{children}</NightScreen>
);
