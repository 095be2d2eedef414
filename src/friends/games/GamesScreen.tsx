import { useSession } from '@/core/session';
import { FriendGames } from './FriendGames';
import { MyOwnGames } from './MyOwnGames';

/** What somebody has played, and how long. "me" is the signed-in one, too. */
export function GamesScreen({ userId }: { userId: string }) {
  const myId = useSession((s) => s.user?.id);
  return userId === 'me' || userId === myId ? <MyOwnGames /> : <FriendGames key={userId} userId={userId} />;
}
