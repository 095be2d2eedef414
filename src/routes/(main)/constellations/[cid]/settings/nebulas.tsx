/*
 * Lets `LaterSettings` supply `NebulasScreen` and fills in the `cid` from the path.
 */
import { useLocalSearchParams } from 'expo-router';
import { LaterSettings } from '@/community-admin/LaterSettings';

export default function NebulasRoute() {
  const { cid } = useLocalSearchParams<{ cid: string }>();
  return <LaterSettings>{({ NebulasScreen }) => <NebulasScreen cid={cid} />}</LaterSettings>;
}
