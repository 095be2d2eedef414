import { useEffect } from 'react';
import { onLive } from '@/core/live/bus';
import { askAgain } from '@/core/serverData';
import { useSession } from '@/core/session';
import { cxAvailable } from '@/core/stores/constellations';
import { openPlace } from '@/navigation';
import { goBack } from '@/ui/Screen';
import { OwnProfile } from './OwnProfile';
import { TheirProfile } from './TheirProfile';

// A friend has edited theirs, or another device of mine my own.
onLive((kind) => {
  if (kind === 'profile:changed') askAgain(['profile']);
});

type Props = {
  /** "me" is my own, too. */
  userId: string;
  /** Of an invitation into a constellation, which is answered on the night side. */
  invite?: string;
};

/** Who somebody is, on a sheet. */
export function ProfileCard({ userId, invite }: Props) {
  const myId = useSession((s) => s.user?.id);
  useInvite(invite);
  return userId === 'me' || userId === myId ? <OwnProfile /> : <TheirProfile key={userId} userId={userId} />;
}

function useInvite(invite?: string) {
  useEffect(() => {
    if (!invite || !/^[\da-f-]{36}$/i.test(invite) || !cxAvailable()) return;
    goBack();
    setTimeout(openPlace, 80);
  }, [invite]);
}
