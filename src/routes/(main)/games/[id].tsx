/*
 * Passes the `id` in the path to `GamesScreen` as the user's.
 */
import { useLocalSearchParams } from 'expo-router';
import { GamesScreen } from '@/friends/games/GamesScreen';

export default function GamesRoute() {
  const { id } = useLocalSearchParams<{ id: string }>();
  return <GamesScreen userId={id} />;
}
