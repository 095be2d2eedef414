import { onSignOut } from '@/core/session';

type Jump = { nebulaId: string; messageId: string };

let pending: Jump | null = null;

/** Lets a nebula open at one of its messages. */
export function requestJump(nebulaId: string, messageId: string): void {
  pending = { nebulaId, messageId };
}

/** For the nebula that opens: the message it was asked to show, once. */
export function takeJump(nebulaId: string): string | null {
  if (pending?.nebulaId !== nebulaId) return null;
  const { messageId } = pending;
  pending = null;
  return messageId;
}

onSignOut(() => {
  pending = null;
});
