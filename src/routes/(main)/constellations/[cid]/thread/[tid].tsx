import { useLocalSearchParams } from 'expo-router';
import { LaterThread } from '@/communities/LaterScreens';

export default function ThreadPage() {
  const { cid, nid, tid } = useLocalSearchParams<{ cid: string; nid: string; tid: string }>();
  return <LaterThread key={tid} cid={cid} nid={nid} tid={tid} />;
}
