/*
 * Signs and checks the tokens that open a media room. roomAccess packs the room, the person and
 * their right to publish into a token, and readPass later turns it back into a Pass. Both share
 * one key, one algorithm and one issuer, which have to stay in step.
 */
import { randomBytes } from 'node:crypto';
import type { Context } from 'hono';
import { jwtVerify, SignJWT } from 'jose';
import type { Account } from '../people/state';

/**
 * Drawn anew whenever this module loads and kept in memory only, so a restart voids all tokens
 * given out before, even within their six hours.
 */
const key = randomBytes(32);

/** What a token says of its bearer. */
export type Pass = { room: string; identity: string; name: string; canPublish: boolean };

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

/**
 * A missing token becomes an empty string, which fails verification like a wrong signature or an
 * expired token: all end as null, without a throw.
 */
export async function readPass(token: string | null | undefined): Promise<Pass | null> {
  try {
    const { payload } = await jwtVerify<{ name: string; video: { room: string; canPublish: boolean } }>(
      token ?? '',
      key,
      { algorithms: ['HS256'], issuer: 'quivel' },
    );
    const { sub = '', name, video } = payload;
    return { room: video.room, identity: sub, name, canPublish: video.canPublish };
  } catch {
    return null;
  }
}
