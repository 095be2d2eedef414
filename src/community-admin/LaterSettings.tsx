import type { ReactNode } from 'react';
import { Later } from '@/ui/Later';
import { NightHeader } from '@/ui/night/NightHeader';

const load = () => import('./screens');

type Screens = Awaited<ReturnType<typeof load>>;

/** For the routes of a constellation's settings. */
export const LaterSettings = ({ children }: { children: (screens: Screens) => ReactNode }) => (
  <Later load={load} frame={frame}>
    {children}
  </Later>
);

const frame = (meanwhile: ReactNode) => (
  <>
    <NightHeader close title="Settings" />
    {meanwhile}
  </>
);
