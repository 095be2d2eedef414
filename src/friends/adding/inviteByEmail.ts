import { api } from '@/core/api';
import type { Outcome } from './useSend';

export async function inviteByEmail(address: string): Promise<Outcome> {
  const result = await api.inviteFriend(address);
  return result.ok
    ? { tone: 'good', text: `Invite sent to ${address}.` }
    : { tone: 'danger', text: result.message };
}
