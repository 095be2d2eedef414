/*
 * Sends one invite and turns the result into an outcome; a failure's message, which may be the
 * text below, is shown as it comes.
 */
import { api } from '@/core/api';
import { doUnseen } from '@/core/lostAnswers';
import type { Outcome } from './useSend';

const MAYBE_SENT =
  "Quivel didn't answer. Your invite may be on its way: ask them before you send another one.";

export async function inviteByEmail(address: string): Promise<Outcome> {
  const result = await doUnseen(() => api.inviteFriend(address), MAYBE_SENT);
  return result.ok
    ? { tone: 'good', text: `Invite sent to ${address}.` }
    : { tone: 'danger', text: result.message };
}
