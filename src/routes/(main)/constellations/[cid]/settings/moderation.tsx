/*
 * Puts `LogScreen` at the moderation address and passes on the `cid` from the path.
 */
import { useLocalSearchParams } from 'expo-router';
import { LaterSettings } from '@/community-admin/LaterSettings';

export default function ModerationLogRoute() {
  const { cid } = useLocalSearchParams<{ cid: string }>();
  return <LaterSettings>{({ LogScreen }) => <LogScreen cid={cid} />}</LaterSettings>;
}
