import { useLocalSearchParams } from 'expo-router';
import { Later } from '@/ui/Later';

const load = () => import('@/chats/ForwardScreen');

export default function ForwardRoute() {
  const message = useLocalSearchParams<{ mid?: string; from?: string; text?: string }>();
  return (
    <Later load={load} title="Forward message">
      {({ ForwardScreen }) => <ForwardScreen key={message.mid} {...message} />}
    </Later>
  );
}
