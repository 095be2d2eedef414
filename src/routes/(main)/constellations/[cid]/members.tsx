/*
 * Shows the members of `cid`; the key starts the screen afresh for another one.
 */
import { useLocalSearchParams } from 'expo-router';
import { AtNight } from '@/communities/AtNight';

export default function MembersRoute() {
  const { cid } = useLocalSearchParams<{ cid: string }>();
  return <AtNight>{({ MembersScreen }) => <MembersScreen key={cid} cid={cid} />}</AtNight>;
}
