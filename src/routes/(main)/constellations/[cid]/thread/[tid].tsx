/*
 * Keys `ThreadRoute` by `tid`, so another thread starts afresh; `nid` comes from the query, not
 * the path.
 */
import { useLocalSearchParams } from 'expo-router';
import { AtNight } from '@/communities/AtNight';

export default function ThreadPage() {
  const { cid, nid, tid } = useLocalSearchParams<{ cid: string; nid: string; tid: string }>();
  return <AtNight>{({ ThreadRoute }) => <ThreadRoute key={tid} cid={cid} nid={nid} tid={tid} />}</AtNight>;
}
