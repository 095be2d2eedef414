import { create } from 'zustand';
import { api } from '../api';
import { keepSame } from '../keepSame';
import { oneAtATime } from '../oneAtATime';
import type { AccountDetails } from '../records';
import { onSignOut, useSession } from '../session';

export const useAccount = create<{ account: AccountDetails | null }>()(() => ({ account: null }));

onSignOut(() => useAccount.setState({ account: null }));

export const refreshAccount = oneAtATime(async (current) => {
  const result = await api.getAccount();
  if (!result.ok || !current()) return false;
  useAccount.setState(({ account }) => ({ account: keepSame(account, result.data) }));
  return true;
});

/** Managed by the family. The account's record says so too, and comes later. */
export function useRestricted(): boolean {
  const user = useSession((s) => s.user?.restricted);
  const account = useAccount((s) => s.account?.restricted);
  return !!(user || account);
}
