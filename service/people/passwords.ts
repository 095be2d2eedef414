import { randomBytes, scryptSync, timingSafeEqual } from 'node:crypto';

/** What is kept of a password. Somebody may type a real one into a local sign-up. */
export type KeptPassword = { salt: Buffer; hash: Buffer };

const hashOf = (typed: string, salt: Buffer) => scryptSync(typed, salt, 32);

export function keepPassword(typed: string): KeptPassword {
  const salt = randomBytes(16);
  return { salt, hash: hashOf(typed, salt) };
}

export const isPassword = (typed: unknown, { salt, hash }: KeptPassword) =>
  typeof typed === 'string' && timingSafeEqual(hashOf(typed, salt), hash);
