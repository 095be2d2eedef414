/*
 * Tells the phones of one person that a call rings for them, and later that it has ended. Both
 * pushes carry the same callId, which ties the end to the ringing, and an id without an account is
 * skipped.
 */
import type { OpenCall } from '../calls/state';
import type { Account } from '../people/state';
import type { Service } from '../server/frame';
import { titleOf } from './messages';
import { from, sendPush } from './push';

export function pushCall(
  service: Service,
  { call, chat }: OpenCall,
  caller: Account,
  userId: string,
  ringingUntil: string,
) {
  const rung = service.state.accounts.get(userId);
  if (!rung) return;
  sendPush(service, rung, {
    type: 'call',
    callId: call.id,
    ...from('caller', caller, rung),
    title: titleOf(service, chat, rung),
    video: call.video,
    ringingUntil: Date.parse(ringingUntil),
  });
}

export function pushCallEnded(service: Service, { call }: OpenCall, userId: string) {
  const rung = service.state.accounts.get(userId);
  if (rung) sendPush(service, rung, { type: 'callEnded', callId: call.id });
}
