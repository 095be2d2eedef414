import { useLocalSearchParams } from 'expo-router';
import { Later } from '@/ui/Later';

const load = () => import('@/friends/games/GamesScreen');

export default function GamesRoute() {
  const { id } = useLocalSearchParams<{ id: string }>();
  return (
    <Later load={load} title="My games">
      {({ GamesScreen }) => <GamesScreen userId={id} />}
    </Later>
  );
}
