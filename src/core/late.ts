import { useSession } from './session';

/**
 * Answers that come too late change nothing. Note who asks before asking, and look again afterwards:
 *
 *     const current = sameSession();
 *     const result = await listFriends();
 *     if (!result.ok || !current()) return false;
 */
export function sameSession(): () => boolean {
  const { token } = useSession.getState();
  return () => token !== null && useSession.getState().token === token;
}

/** The answer to an action. Who has signed out before it came never hears of it, and neither does who signs in next. */
export async function whileSignedIn<Answer>(asked: Promise<Answer>): Promise<Answer> {
  const current = sameSession();
  const answer = await asked;
  return current() ? answer : new Promise<never>(() => {});
}
