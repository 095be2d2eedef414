import type { ReactNode } from 'react';
import type { ConstellationDetail } from '@/core/constellationRecords';
import { leaveToConstellations } from '@/navigation';
import { Text } from '@/ui/controls';
import { Loading } from '@/ui/Loading';
import { useWide } from '@/ui/layout';
import { NightButton } from '@/ui/night/NightButton';
import { NightCenter } from '@/ui/night/NightCenter';
import { NightScreen } from './NightScreen';
import { useConstellation } from './useConstellation';

type Props = {
  cid: string;
  children: (detail: ConstellationDetail) => ReactNode;
  /** Another place than a whole screen for what is shown meanwhile. */
  frame?: (meanwhile: ReactNode) => ReactNode;
};

/** For every screen of one constellation: shows why there is nothing to show, and a way back, until it's there. */
export function InConstellation({ cid, children, frame = wholeScreen }: Props) {
  const { detail, problem } = useConstellation(cid);
  if (detail) return children(detail);
  return frame(
    problem === undefined ? (
      <Loading />
    ) : (
      <NightCenter>
        <Text accessibilityRole="alert" tone="ink2" style={{ textAlign: 'center' }}>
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
