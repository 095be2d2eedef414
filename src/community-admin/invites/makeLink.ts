/*
 * Creates an invite link, and gives `makeOnce` a way to recognise that link among the
 * constellation's links by its maker, its age and its lifetime.
 */
import { cx } from '@/core/api';
import type { InviteLink } from '@/core/constellationRecords';
import { lookIn, makeOnce, sinceNow } from '@/core/lostAnswers';
import { useSession } from '@/core/session';
import { LINK_LIFETIMES, type LinkLifetime } from '@/rules/constellations';

const HOUR_MS = 3_600_000;

export function makeLink(cid: string, lifetime: LinkLifetime) {
  const myId = useSession.getState().user?.id;
  // Taken before the request is made, so that the new link counts as later than this moment.
  const isNew = sinceNow();
  return makeOnce(
    ['link', cid, lifetime],
    () => cx.addLink(cid, lifetime),
    lookIn(
      () => cx.links(cid),
      (link) => link.createdBy?.id === myId && isNew(link) && lasts(link, lifetime),
    ),
  );
}

function lasts({ createdAt, expiresAt }: InviteLink, lifetime: LinkLifetime) {
  const wanted = LINK_LIFETIMES.find(({ id }) => id === lifetime)?.ms ?? null;
  // Without an end on one side, they match only if both have none.
  if (expiresAt === null || wanted === null) return expiresAt === wanted;
  return Math.abs(Date.parse(expiresAt) - Date.parse(createdAt) - wanted) < HOUR_MS;
}
