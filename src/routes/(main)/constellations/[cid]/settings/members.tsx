/*
 * Shows `MembersSettings`, not the `MembersScreen` of the members route outside the settings, for
 * the path's `cid`.
 */
import { useLocalSearchParams } from 'expo-router';
import { LaterSettings } from '@/community-admin/LaterSettings';

export default function MembersSettingsRoute() {
  const { cid } = useLocalSearchParams<{ cid: string }>();
  return <LaterSettings>{({ MembersSettings }) => <MembersSettings cid={cid} />}</LaterSettings>;
}
