import { useLocalSearchParams } from 'expo-router';
import { Later } from '@/ui/Later';

const load = () => import('@/friends/edit/EditBoard');

export default function EditBoardRoute() {
  const { kind, index } = useLocalSearchParams<{ kind?: string; index?: string }>();
  return (
    <Later load={load} title="Your board">
      {({ EditBoard }) => <EditBoard kind={kind} index={index} />}
    </Later>
  );
}
