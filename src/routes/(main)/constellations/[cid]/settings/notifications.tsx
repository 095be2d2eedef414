/*
 * Shows one constellation's `NotificationSettings`, picked by the `cid` in the path, inside
 * `LaterSettings`.
 */
import { useLocalSearchParams } from 'expo-router';
import { LaterSettings } from '@/community-admin/LaterSettings';

export default function NotificationsRoute() {
  const { cid } = useLocalSearchParams<{ cid: string }>();
  return <LaterSettings>{({ NotificationSettings }) => <NotificationSettings cid={cid} />}</LaterSettings>;
}
