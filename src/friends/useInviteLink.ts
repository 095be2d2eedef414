import { useState } from 'react';
import { friendLinkUrl } from '@/rules/friendLinks';
import { useCopy } from '@/ui/useCopy';
import { resetFriendLink, shareFriendLink, useMyFriendLink } from './friendLink';

/** My link, and what can be done with it on a card. `onShared` hears of every copy and share. */
export function useInviteLink(onShared?: () => void) {
  const { data: link, problem } = useMyFriendLink();
  const { copied, copy } = useCopy();
  const [error, setError] = useState<string | null>(null);
  const [asks, setAsks] = useState(false);
  const [busy, setBusy] = useState(false);

  return {
    link,
    /** Stands where the link would. */
    missing: problem?.message ?? 'Making your link…',
    error,
    copied,
    async copy() {
      if (link && (await copy(friendLinkUrl(link.code)))) onShared?.();
    },
    async share() {
      const failure = await shareFriendLink();
      setError(failure);
      if (failure === null) onShared?.();
    },
    /** Whether to make a new link is being asked. */
    asks,
    setAsks,
    busy,
    async reset() {
      if (!link) return;
      setBusy(true);
      const failure = await resetFriendLink(link.code);
      setBusy(false);
      setAsks(false);
      setError(failure);
    },
  };
}

export type InviteLink = ReturnType<typeof useInviteLink>;
