import { useEffect, useState } from 'react';
import { usernameAvailable } from '@/core/api/auth';
import { usernameProblem } from '@/rules';

export type UsernameCheck =
  | { is: 'idle' | 'checking' | 'available' }
  | {
      is: 'taken';
      /** Why it can't be had. */
      message: string;
    };

const ASK_AFTER_MS = 400;

/** Whether a username can be had. The server is asked once typing pauses, and its answer counts for that name only. */
export function useUsernameCheck(username: string): UsernameCheck {
  const name = username.trim();
  const problem = name && usernameProblem(name);
  const [answer, setAnswer] = useState<{ name: string; check: UsernameCheck }>();

  useEffect(() => {
    if (!name || problem) return;
    let isCurrent = true;
    const timer = setTimeout(async () => {
      const check = await ask(name);
      if (isCurrent) setAnswer({ name, check });
    }, ASK_AFTER_MS);
    return () => {
      isCurrent = false;
      clearTimeout(timer);
    };
  }, [name, problem]);

  if (!name) return { is: 'idle' };
  if (problem) return { is: 'taken', message: problem };
  return answer?.name === name ? answer.check : { is: 'checking' };
}

async function ask(name: string): Promise<UsernameCheck> {
  const reply = await usernameAvailable(name);
  if (!reply) return { is: 'idle' };
  if (reply.available) return { is: 'available' };
  return { is: 'taken', message: reply.reason ?? 'That username is taken.' };
}
