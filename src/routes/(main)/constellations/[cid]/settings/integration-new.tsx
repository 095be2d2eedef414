/*
 * Gives `NewKeyScreen`, which comes through `LaterSettings`, the `cid` found in the path.
 */
import { useLocalSearchParams } from 'expo-router';
import { LaterSettings } from '@/community-admin/LaterSettings';

export default function NewKeyRoute() {
  const { cid } = useLocalSearchParams<{ cid: string }>();
  return <LaterSettings>{({ NewKeyScreen }) => <NewKeyScreen cid={cid} />}</LaterSettings>;
}
