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

/**
 * For a search, a tab or a list of which only the newest asking counts:
 *
 *     const ask = newestOnly();
 *     …
 *     const current = ask();
 *     const result = await searchPeople(text);
 *     if (current()) show(result);
 *
 * Calling `ask()` again makes every earlier one late, and so does a sign-out.
 */
export function newestOnly(): () => () => boolean {
  let newest = 0;
  return () => {
    const mine = ++newest;
    const sameUser = sameSession();
    return () => mine === newest && sameUser();
  };
}
