/*
 * Shows `InboxScreen` inside `AtNight`, with `mentions` as the tab.
 */
import { AtNight } from '@/communities/AtNight';

export default function InboxRoute() {
  return <AtNight tab="mentions">{({ InboxScreen }) => <InboxScreen />}</AtNight>;
}
