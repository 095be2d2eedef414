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
