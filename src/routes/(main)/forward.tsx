import { useLocalSearchParams } from 'expo-router';
import { Later } from '@/ui/Later';

const load = () => import('@/chats/ForwardScreen');

export default function ForwardRoute() {
  const { mid } = useLocalSearchParams<{ mid?: string }>();
  return (
    <Later load={load} title="Forward message">
      {({ ForwardScreen }) => <ForwardScreen key={mid} mid={mid} />}
    </Later>
  );
}
