import { onSignOut } from '@/core/session';

type Jump = { placeId: string; messageId: string };

let pending: Jump | null = null;

/** Lets a nebula or a thread open at one of its messages. */
export function requestJump(placeId: string, messageId: string): void {
  pending = { placeId, messageId };
}

/** For the one that opens: the message it was asked to show, once. */
export function takeJump(placeId: string): string | null {
  if (pending?.placeId !== placeId) return null;
  const { messageId } = pending;
  pending = null;
  return messageId;
}

onSignOut(() => {
  pending = null;
});
