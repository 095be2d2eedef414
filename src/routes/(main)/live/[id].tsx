import { useLocalSearchParams } from 'expo-router';
import { Later } from '@/ui/Later';

const load = () => import('@/calls/watch/WatchLive');

export default function LiveRoute() {
  const { id } = useLocalSearchParams<{ id: string }>();
  return <Later load={load}>{({ WatchLive }) => <WatchLive key={id} hostId={id} />}</Later>;
}
