import { create } from 'zustand';
import { inform } from '@/ui/overlays';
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

export async function resendConfirm(): Promise<void> {
  const result = await api.resendConfirmEmail();
  if (result.ok) inform('Link sent', 'Check your email for the confirm link (it works for 7 days).');
  else inform("Couldn't send it", result.message);
}
