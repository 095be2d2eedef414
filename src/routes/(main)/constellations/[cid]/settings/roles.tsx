/*
 * Lists no single role: `RolesScreen` gets just the `cid` from the path.
 */
import { useLocalSearchParams } from 'expo-router';
import { LaterSettings } from '@/community-admin/LaterSettings';

export default function RolesRoute() {
  const { cid } = useLocalSearchParams<{ cid: string }>();
  return <LaterSettings>{({ RolesScreen }) => <RolesScreen cid={cid} />}</LaterSettings>;
}
