/*
 * Connects the integrations address to `IntegrationsScreen`, which learns its constellation from
 * the path's `cid`.
 */
import { useLocalSearchParams } from 'expo-router';
import { LaterSettings } from '@/community-admin/LaterSettings';

export default function IntegrationsRoute() {
  const { cid } = useLocalSearchParams<{ cid: string }>();
  return <LaterSettings>{({ IntegrationsScreen }) => <IntegrationsScreen cid={cid} />}</LaterSettings>;
}
