import type { ComponentProps, ReactNode } from 'react';
import { Later } from '@/ui/Later';
import type { ConstellationHome } from './home/ConstellationHome';
import { NightScreen } from './NightScreen';
import type { NebulaScreen } from './nebulas/NebulaScreen';

/** Most who fly to the night side come here next: it's fetched on the way. */
export const loadHome = () => import('./home/ConstellationHome');
const loadNebula = () => import('./nebulas/NebulaScreen');

const frame = (meanwhile: ReactNode) => <NightScreen>{meanwhile}</NightScreen>;

export const LaterHome = (props: ComponentProps<typeof ConstellationHome>) => (
  <Later load={loadHome} frame={frame}>
    {({ ConstellationHome }) => <ConstellationHome {...props} />}
  </Later>
);

export const LaterNebula = (props: ComponentProps<typeof NebulaScreen>) => (
  <Later load={loadNebula} frame={frame}>
    {({ NebulaScreen }) => <NebulaScreen {...props} />}
  </Later>
);
