/*
 * Shows `VoiceScreen` inside `AtNight`, without naming a tab.
 */
import { AtNight } from '@/communities/AtNight';

export default function VoiceRoute() {
  return <AtNight>{({ VoiceScreen }) => <VoiceScreen />}</AtNight>;
}
