import { api } from '@/core/api';
import { whileSignedIn } from '@/core/late';
import { inform } from './overlays';

/** Sends the link again that confirms the account's e-mail address. */
export async function resendConfirm(): Promise<void> {
  const result = await whileSignedIn(api.resendConfirmEmail());
  if (result.ok) inform('Link sent', 'Check your email for the confirm link (it works for 7 days).');
  else inform("Couldn't send it", result.message);
}
