import { Later } from '@/ui/Later';

const load = () => import('@/chats/NewChat');

export default function NewChatRoute() {
  return (
    <Later load={load} title="New chat">
      {({ NewChat }) => <NewChat />}
    </Later>
  );
}
