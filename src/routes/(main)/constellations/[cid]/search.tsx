import { useLocalSearchParams } from 'expo-router';
import { LaterSearch } from '@/communities/LaterScreens';

export default function SearchRoute() {
  const { cid } = useLocalSearchParams<{ cid: string }>();
  return <LaterSearch key={cid} cid={cid} />;
}
