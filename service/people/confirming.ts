import { randomUUID } from 'node:crypto';
import type { Context } from 'hono';
import type { Service } from '../server/frame';
import { DAY } from '../server/time';
import { type Account, accountNamed } from './state';

const LINK_LIFE = 7 * DAY;

/** Sends the link that proves whose an address is. */
export function sendConfirmLink(c: Context, { state, send }: Service, { id, email, pendingEmail }: Account) {
  const address = pendingEmail ?? email;
  const code = randomUUID();
  state.confirmLinks.set(code, { userId: id, email: address, endsAt: Date.now() + LINK_LIFE });
  const link = `${new URL(c.req.url).origin}/outside/confirm/${code}`;
  send({ to: address, text: `Confirm that this address is yours: ${link}`, link });
}

/** The address that is confirmed now, or null: the link is too old, or for an address that was given up. */
export function confirmAddress({ state, live }: Service, code: string): string | null {
  const link = state.confirmLinks.get(code);
  const account = state.accounts.get(link?.userId ?? '');
  if (!link || !account || link.endsAt < Date.now()) return null;
  if (link.email === account.pendingEmail) {
    // Somebody may have signed up with it meanwhile.
    if (accountNamed(state, link.email)) return null;
    account.email = link.email;
    account.pendingEmail = null;
  } else if (link.email !== account.email) return null;
  account.emailVerified = true;
  live.emit([account.id], 'account:changed');
  return link.email;
}
