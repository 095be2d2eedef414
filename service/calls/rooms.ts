import { randomBytes } from 'node:crypto';
import type { Context } from 'hono';
import { SignJWT } from 'jose';
import type { Account } from '../people/state';

const key = randomBytes(32);

/** Lets somebody into a media room, which stands at the address that they reached us by. */
export async function roomAccess(c: Context, me: Account, room: string, canPublish = true) {
  const { protocol, host } = new URL(c.req.url);
  const video = { room, roomJoin: true, canPublish, canSubscribe: true };
  const token = await new SignJWT({ name: me.displayName, video })
    .setProtectedHeader({ alg: 'HS256' })
    .setIssuer('quivel')
    .setSubject(me.id)
    .setNotBefore('-10s')
    .setExpirationTime('6h')
    .sign(key);
  return { url: `${protocol === 'https:' ? 'wss' : 'ws'}://${host}`, token };
}
