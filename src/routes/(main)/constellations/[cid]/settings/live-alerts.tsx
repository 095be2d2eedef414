/*
 * Renders `LiveAlertsScreen` inside `LaterSettings`, for the constellation that the path names by
 * `cid`.
 */
import { useLocalSearchParams } from 'expo-router';
import { LaterSettings } from '@/community-admin/LaterSettings';

export default function LiveAlertsRoute() {
  const { cid } = useLocalSearchParams<{ cid: string }>();
  return <LaterSettings>{({ LiveAlertsScreen }) => <LiveAlertsScreen cid={cid} />}</LaterSettings>;
}
