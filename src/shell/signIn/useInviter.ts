import { useEffect, useState } from 'react';
import { api } from '@/core/api';
import { FRIEND_LINK_PATTERN } from '@/rules/friendLinks';

export type Inviter = {
  /** Of the friend link, unless it is known to be dead. */
  code?: string;
  name?: string;
  isDead: boolean;
};

/** Whose friend link led here. What isn't a link's code counts for nothing. */
export function useInviter(code: unknown): Inviter {
  const valid = typeof code === 'string' && FRIEND_LINK_PATTERN.test(code) ? code : undefined;
  const [inviter, setInviter] = useState<Inviter & { of: string }>();
  useEffect(() => {
    if (!valid) return;
    api
      .friendLinkInfo(valid)
      .then((result) =>
        setInviter(
          result.ok
            ? { of: valid, code: valid, name: result.data.displayName, isDead: false }
            : { of: valid, isDead: true },
        ),
      );
  }, [valid]);
  return inviter && inviter.of === valid ? inviter : { code: valid, isDead: false };
}
