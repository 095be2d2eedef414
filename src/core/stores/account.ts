import { create } from 'zustand';
import { api } from '../api';
import { me } from '../api/auth';
import { keepSame } from '../keepSame';
import { keptFresh } from '../oneAtATime';
import type { AccountDetails } from '../records';
import { onSignOut, useSession } from '../session';
import { rememberPeople } from './people';

export const useAccount = create<{ account: AccountDetails | null }>()(() => ({ account: null }));

onSignOut(() => useAccount.setState({ account: null }));

export const refreshAccount = keptFresh(async (current) => {
  const result = await api.getAccount();
  if (!result.ok || !current()) return false;
  useAccount.setState(({ account }) => ({ account: keepSame(account, result.data) }));
  return true;
});

/** My name and picture, and whether my family manages the account, as other devices of mine or the family left them. */
export const refreshMe = keptFresh(async (current) => {
  const result = await me();
  if (!result.ok || !current()) return false;
  const { user, setUser } = useSession.getState();
  const now = keepSame(user, result.data.user);
  if (now !== user) setUser(now);
  rememberPeople([now]);
  return true;
});

/** Managed by the family. The account's record says so too, and comes later. */
export function useRestricted(): boolean {
  const user = useSession((s) => s.user?.restricted);
  const account = useAccount((s) => s.account?.restricted);
  return !!(user || account);
}
