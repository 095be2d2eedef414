/*
 * Hands the path's `cid` to `OverviewScreen` as soon as `LaterSettings` renders its child
 * function.
 */
import { useLocalSearchParams } from 'expo-router';
import { LaterSettings } from '@/community-admin/LaterSettings';

export default function OverviewRoute() {
  const { cid } = useLocalSearchParams<{ cid: string }>();
  return <LaterSettings>{({ OverviewScreen }) => <OverviewScreen cid={cid} />}</LaterSettings>;
}
