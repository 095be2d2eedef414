import { useLocalSearchParams } from 'expo-router';
import { LaterNebula } from '@/communities/LaterScreens';

export default function NebulaRoute() {
  const { cid, nid } = useLocalSearchParams<{ cid: string; nid: string }>();
  return <LaterNebula cid={cid} nid={nid} />;
}
