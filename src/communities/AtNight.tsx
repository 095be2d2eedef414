import type { ReactNode } from 'react';
import { loadNight } from '@/loaders';
import { Later } from '@/ui/Later';
import { NightScreen } from './NightScreen';
import type { NightTab } from './NightTabBar';

type Screens = Awaited<ReturnType<typeof loadNight>>;

type Props = {
  /** Which place of the tab bar the screen is. */
  tab?: NightTab;
  children: (screens: Screens) => ReactNode;
};

/** For the routes of the night side. */
export const AtNight = ({ tab, children }: Props) => (
  <Later load={loadNight} frame={(meanwhile) => <NightScreen tab={tab}>{meanwhile}</NightScreen>}>
    {children}
  </Later>
);
