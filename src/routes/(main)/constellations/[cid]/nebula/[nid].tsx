/*
 * Takes both `cid` and `nid` from the path and hands them to `NebulaScreen`.
 */
import { useLocalSearchParams } from 'expo-router';
import { AtNight } from '@/communities/AtNight';

export default function NebulaRoute() {
  const { cid, nid } = useLocalSearchParams<{ cid: string; nid: string }>();
  return <AtNight>{({ NebulaScreen }) => <NebulaScreen cid={cid} nid={nid} />}</AtNight>;
}
