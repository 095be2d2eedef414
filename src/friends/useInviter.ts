import { api } from '@/core/api';
import { isRefusal } from '@/core/http';
import { useServer } from '@/core/serverData';
import { FRIEND_LINK_PATTERN } from '@/rules/friendLinks';

export type Inviter = {
  /** Of the friend link, unless it is known to be dead. */
  code?: string;
  name?: string;
  isDead: boolean;
  /** Why it isn't known yet. */
  problem?: string;
  reload: () => void;
};

/** Whose friend link led here. What isn't a link's code counts for nothing. */
export function useInviter(code: unknown): Inviter {
  const valid = typeof code === 'string' && FRIEND_LINK_PATTERN.test(code) ? code : undefined;
  const ask = valid ? () => api.friendLinkInfo(valid) : undefined;
  const { data, problem, reload } = useServer(['inviter', valid], ask, { once: true });
  const isDead = problem !== null && isRefusal(problem);
  return {
    code: isDead ? undefined : valid,
    name: data?.displayName,
    isDead,
    problem: isDead ? undefined : problem?.message,
    reload,
  };
}
