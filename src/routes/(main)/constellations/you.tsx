/*
 * Shows `You` inside `AtNight`, with `you` as the tab.
 */
import { AtNight } from '@/communities/AtNight';

export default function YouRoute() {
  return <AtNight tab="you">{({ You }) => <You />}</AtNight>;
}
