import { usernameAvailable } from '@/core/api/auth';
import { useLookup } from '@/core/useLookup';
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
  const { answer, isLooking } = useLookup(name && !problem ? name : null, ask, ASK_AFTER_MS);
  if (!name) return { is: 'idle' };
  if (problem) return { is: 'taken', message: problem };
  return answer && !isLooking ? answer : { is: 'checking' };
}

async function ask(name: string): Promise<UsernameCheck> {
  const reply = await usernameAvailable(name);
  if (!reply) return { is: 'idle' };
  if (reply.available) return { is: 'available' };
  return { is: 'taken', message: reply.reason ?? 'That username is taken.' };
}
