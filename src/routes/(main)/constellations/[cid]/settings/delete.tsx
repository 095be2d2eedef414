/*
 * Tells the `DeleteScreen` from `LaterSettings` which constellation it is for, by the path's
 * `cid`.
 */
import { useLocalSearchParams } from 'expo-router';
import { LaterSettings } from '@/community-admin/LaterSettings';

export default function DeleteRoute() {
  const { cid } = useLocalSearchParams<{ cid: string }>();
  return <LaterSettings>{({ DeleteScreen }) => <DeleteScreen cid={cid} />}</LaterSettings>;
}
