import { hangUp } from '@/calls/engine/leave';
import { logout } from '@/core/api/auth';
import { wait } from '@/core/wait';

const GOODBYE_MS = 1000;

/** Leaves a call first: signed out, one can't say so any more, and the others would go on seeing me there. */
export async function logOut(): Promise<void> {
  await Promise.race([hangUp(), wait(GOODBYE_MS)]);
  await logout();
}
