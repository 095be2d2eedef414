/*
 * Opens the settings' own address with `SettingsMenu`, for the constellation whose `cid` is in the
 * path.
 */
import { useLocalSearchParams } from 'expo-router';
import { LaterSettings } from '@/community-admin/LaterSettings';

export default function SettingsRoute() {
  const { cid } = useLocalSearchParams<{ cid: string }>();
  return <LaterSettings>{({ SettingsMenu }) => <SettingsMenu cid={cid} />}</LaterSettings>;
}
