import { createHash, randomUUID } from 'node:crypto';

export const newId = () => randomUUID();

/** The same UUID for the same name, so that addresses of the seeded world outlive a restart. */
export function idOf(name: string) {
  const hex = createHash('sha256').update(name).digest('hex');
  return `${hex.slice(0, 8)}-${hex.slice(8, 12)}-4${hex.slice(13, 16)}-a${hex.slice(17, 20)}-${hex.slice(20, 32)}`;
}
