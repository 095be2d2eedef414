/*
 * Gets `WatchLive` through `loadCalls`; the key by host keeps one broadcast's state out of the
 * next.
 */
import { useLocalSearchParams } from 'expo-router';
import { loadCalls } from '@/loaders';
import { Later } from '@/ui/Later';

export default function LiveRoute() {
  const { id } = useLocalSearchParams<{ id: string }>();
  return <Later load={loadCalls}>{({ WatchLive }) => <WatchLive key={id} hostId={id} />}</Later>;
}
