import { useLocalSearchParams } from 'expo-router';
import { NebulaScreen } from '@/communities/nebulas/NebulaScreen';

export default function NebulaRoute() {
  const { cid, nid } = useLocalSearchParams<{ cid: string; nid: string }>();
  return <NebulaScreen cid={cid} nid={nid} />;
}
