/*
 * Passes `cid` from the path and an optional `nebula` from the query to `ConstellationHome`.
 */
import { useLocalSearchParams } from 'expo-router';
import { AtNight } from '@/communities/AtNight';

export default function ConstellationRoute() {
  const { cid, nebula } = useLocalSearchParams<{ cid: string; nebula?: string }>();
  return <AtNight>{({ ConstellationHome }) => <ConstellationHome cid={cid} nebula={nebula} />}</AtNight>;
}
