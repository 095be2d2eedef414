/*
 * Loads what the constellation settings routes need through loadConstellationSettings and hands
 * the result to a child function, with a titled, closable header kept above whatever Later shows
 * meanwhile.
 */
import type { ReactNode } from 'react';
import { loadConstellationSettings } from '@/loaders';
import { Later } from '@/ui/Later';
import { NightHeader } from '@/ui/night/NightHeader';

type Screens = Awaited<ReturnType<typeof loadConstellationSettings>>;

/** For the routes of a constellation's settings. */
export const LaterSettings = ({ children }: { children: (screens: Screens) => ReactNode }) => (
  <Later load={loadConstellationSettings} frame={frame}>
    {children}
  </Later>
);

const frame = (meanwhile: ReactNode) => (
  <>
    <NightHeader close title="Settings" />
    {meanwhile}
  </>
);
