import { useLocalSearchParams } from 'expo-router';
import { Later } from '@/ui/Later';

const load = () => import('@/chats/groups/GroupSettings');

export default function GroupRoute() {
  const { id } = useLocalSearchParams<{ id: string }>();
  return (
    <Later load={load} title="Group settings">
      {({ GroupSettings }) => <GroupSettings key={id} id={id} />}
    </Later>
  );
}
