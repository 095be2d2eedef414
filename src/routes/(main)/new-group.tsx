import { Later } from '@/ui/Later';

const load = () => import('@/chats/groups/NewGroup');

export default function NewGroupRoute() {
  return (
    <Later load={load} title="Create group">
      {({ NewGroup }) => <NewGroup />}
    </Later>
  );
}
