/*
 * Takes `cid` out of the path and renders `InvitesScreen` with it inside `LaterSettings`.
 */
import { useLocalSearchParams } from 'expo-router';
import { LaterSettings } from '@/community-admin/LaterSettings';

export default function InvitesRoute() {
  const { cid } = useLocalSearchParams<{ cid: string }>();
  return <LaterSettings>{({ InvitesScreen }) => <InvitesScreen cid={cid} />}</LaterSettings>;
}
