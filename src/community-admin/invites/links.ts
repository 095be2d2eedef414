/*
 * Turns an invite link's record into what is shown or shared: its full address, its lifetime and a
 * line on its use.
 */
import type { InviteLink } from '@/core/constellationRecords';
import { monthDay } from '@/rules';
import { LINK_LIFETIMES, type LinkLifetime } from '@/rules/constellations';
import { constellationLink } from '@/rules/inviteLinks';

export const linkAddress = ({ code }: InviteLink) => `https://${constellationLink(code)}`;

/** The lifetime that a link was made with, or the one nearest to it. */
export function lifetimeOf({ createdAt, expiresAt }: Pick<InviteLink, 'createdAt' | 'expiresAt'>) {
  if (expiresAt === null) return 'never';
  const span = Date.parse(expiresAt) - Date.parse(createdAt);
  let nearest: { id: LinkLifetime; off: number } = { id: 'never', off: Infinity };
  for (const { id, ms } of LINK_LIFETIMES) {
    // An endless lifetime can't win here, since Infinity isn't less than Infinity; it is only the
    // starting value.
    const off = ms === null ? Infinity : Math.abs(ms - span);
    // On a tie the earlier entry stays: 4 days is 3 away from both 1 and 7, and gives '1d'.
    if (off < nearest.off) nearest = { id, off };
  }
  return nearest.id;
}

/** "3 used of 10 · works until Mar 4" */
export function currentLine({ uses, maxUses, expiresAt }: InviteLink) {
  const cap = maxUses === null ? '' : ` of ${maxUses}`;
  return `${uses} used${cap} · ${expiresAt ? `works until ${monthDay(expiresAt)}` : 'never expires'}`;
}
