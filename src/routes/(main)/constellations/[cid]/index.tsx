import { useLocalSearchParams } from 'expo-router';
import { LaterHome } from '@/communities/LaterScreens';

export default function ConstellationRoute() {
  const { cid, nebula } = useLocalSearchParams<{ cid: string; nebula?: string }>();
  return <LaterHome cid={cid} nebula={nebula} />;
}
