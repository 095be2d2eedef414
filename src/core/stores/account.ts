import { create } from 'zustand';
import { api } from '../api';
import { keepSame } from '../keepSame';
import { oneAtATime } from '../oneAtATime';
import type { AccountDetails } from '../records';
import { onSignOut } from '../session';

export const useAccount = create<{ account: AccountDetails | null }>()(() => ({ account: null }));

onSignOut(() => useAccount.setState({ account: null }));

export const refreshAccount = oneAtATime(async (current) => {
  const result = await api.getAccount();
  if (!result.ok || !current()) return false;
  useAccount.setState(({ account }) => ({ account: keepSame(account, result.data) }));
  return true;
});
