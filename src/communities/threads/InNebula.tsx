/*
 * Gives a screen that belongs to one nebula its loaded records, through a render function.
 * InConstellation supplies the constellation; the nebula is then looked up in it by id, and a
 * notice with a way back stands in when the id isn't found. A narrow window puts the result in
 * NightScreen, a wide one in BesideNebulas.
 */
import type { ReactNode } from 'react';
import type { ConstellationDetail, Nebula } from '@/core/constellationRecords';
import { useCx } from '@/core/stores/constellations';
import { constellationHome } from '@/navigation';
import { backOr } from '@/ui/backOr';
import { Text, TextButton } from '@/ui/controls';
import { useWide } from '@/ui/layout';
import { NightCenter } from '@/ui/night/NightCenter';
import { BesideNebulas } from '../home/BesideNebulas';
import { InConstellation } from '../InConstellation';
import { NightScreen } from '../NightScreen';

type Props = {
  cid: string;
  nid: string;
  /** What is shown has a ground of its own. */
  covers?: boolean;
  children: (c: ConstellationDetail, n: Nebula) => ReactNode;
};

/** For what lies above one nebula, until that is there, and when it's gone. The others stay in sight if there's room. */
export function InNebula({ cid, nid, covers = false, children }: Props) {
  const isWide = useWide();
  // False while the details aren't loaded as well as when the nebula is gone, so `covers` counts
  // only once the nebula's own content is shown.
  const isThere = useCx((s) => !!s.details[cid]?.nebulas.some(({ id }) => id === nid));
  const screen = (
    <InConstellation cid={cid} frame={(meanwhile) => meanwhile}>
      {(c) => {
        const nebula = c.nebulas.find(({ id }) => id === nid);
        return nebula ? children(c, nebula) : <Gone cid={cid} />;
      }}
    </InConstellation>
  );
  if (!isWide) return <NightScreen covered={covers && isThere}>{screen}</NightScreen>;
  return (
    <BesideNebulas cid={cid} nid={nid}>
      {screen}
    </BesideNebulas>
  );
}

const Gone = ({ cid }: { cid: string }) => (
  <NightCenter>
    <Text size={15} accessibilityRole="alert" tone="ink2" style={{ textAlign: 'center' }}>
      This isn't available any more.
    </Text>
    <TextButton label="Go back" onPress={() => backOr(constellationHome(cid))} />
  </NightCenter>
);
