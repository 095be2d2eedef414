import { useLocalSearchParams } from 'expo-router';
import { ConstellationHome } from '@/communities/home/ConstellationHome';

export default function ConstellationRoute() {
  const { cid, nebula } = useLocalSearchParams<{ cid: string; nebula?: string }>();
  return <ConstellationHome cid={cid} nebula={nebula} />;
}
