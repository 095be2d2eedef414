/*
 * Reads `cid` from the path for the `AnswersScreen` that `LaterSettings` supplies.
 */
import { useLocalSearchParams } from 'expo-router';
import { LaterSettings } from '@/community-admin/LaterSettings';

export default function AnswersRoute() {
  const { cid } = useLocalSearchParams<{ cid: string }>();
  return <LaterSettings>{({ AnswersScreen }) => <AnswersScreen cid={cid} />}</LaterSettings>;
}
