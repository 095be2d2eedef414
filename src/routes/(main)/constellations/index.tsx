/*
 * Shows `Dashboard` inside `AtNight`, with `constellations` as the tab.
 */
import { AtNight } from '@/communities/AtNight';

export default function DashboardRoute() {
  return <AtNight tab="constellations">{({ Dashboard }) => <Dashboard />}</AtNight>;
}
