import { useLocalSearchParams } from 'expo-router';
import { LaterMembers } from '@/communities/LaterScreens';

export default function MembersRoute() {
  const { cid } = useLocalSearchParams<{ cid: string }>();
  return <LaterMembers key={cid} cid={cid} />;
}
