/*
 * Needs two ids from the path, `cid` and `rid`, to tell `RoleScreen` which role to show.
 */
import { useLocalSearchParams } from 'expo-router';
import { LaterSettings } from '@/community-admin/LaterSettings';

export default function RoleRoute() {
  const { cid, rid } = useLocalSearchParams<{ cid: string; rid: string }>();
  return <LaterSettings>{({ RoleScreen }) => <RoleScreen cid={cid} rid={rid} />}</LaterSettings>;
}
