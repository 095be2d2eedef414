import { useLocalSearchParams } from 'expo-router';
import { Later } from '@/ui/Later';

const load = () => import('@/friends/adding/AddFriend');

export default function AddFriendRoute() {
  const { q } = useLocalSearchParams<{ q?: string }>();
  return (
    <Later load={load} title="Add friend">
      {({ AddFriend }) => <AddFriend search={q} />}
    </Later>
  );
}
