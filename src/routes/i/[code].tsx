import { useLocalSearchParams } from 'expo-router';
import { Later } from '@/ui/Later';

const load = () => import('@/friends/adding/FriendLinkScreen');

export default function FriendLinkRoute() {
  const { code } = useLocalSearchParams<{ code: string }>();
  return (
    <Later load={load} title="Invite link">
      {({ FriendLinkScreen }) => <FriendLinkScreen key={code} code={code} />}
    </Later>
  );
}
