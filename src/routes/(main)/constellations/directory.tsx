/*
 * Spreads the optional `type` and `tag` from the query into `DirectoryScreen` as its filter.
 */
import { useLocalSearchParams } from 'expo-router';
import { AtNight } from '@/communities/AtNight';

export default function DirectoryRoute() {
  const filter = useLocalSearchParams<{ type?: string; tag?: string }>();
  return <AtNight>{({ DirectoryScreen }) => <DirectoryScreen {...filter} />}</AtNight>;
}
