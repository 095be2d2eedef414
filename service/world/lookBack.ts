/*
 * Turns a sky's members, deeds and requests into the log, bans and waiting requests of a
 * constellation. The members must already be in cx.members, because their join times are read
 * there; a missing one is logged as joining now.
 */
import { compareTimes } from '@/rules';
import type { Constellation } from '../constellations/state';
import { idOf } from '../server/ids';
import { DAY, stamp } from '../server/time';
import type { Sky } from './skies';
import { timeOf } from './tell';

/** Who came, what the keepers did, and who waits for them. */
export function lookBack({ members, requests = {}, deeds = [] }: Sky, cx: Constellation) {
  const joined = Object.keys(members).map((name) => ({
    ...{ action: 'joined', actorId: idOf(name), targetId: null, details: null },
    createdAt: cx.members.get(idOf(name))?.joinedAt ?? stamp(),
  }));
  const done = deeds.map(([since, actor, action, target, details = null]) => ({
    ...{ action, actorId: idOf(actor), targetId: target ? idOf(target) : null, details },
    createdAt: stamp(timeOf(since)),
  }));
  cx.log = [...joined, ...done]
    .sort((a, b) => compareTimes(b.createdAt, a.createdAt))
    .map((deed) => ({ id: idOf(`${cx.id} ${deed.createdAt}`), ...deed }));
  for (const { action, actorId, targetId, details, createdAt } of done) {
    // A deed without a target is logged but never bans. Other actions change nothing beyond the
    // log.
    if (action === 'banned' && targetId) {
      cx.bans.set(targetId, { byId: actorId, reason: details?.reason ?? null, createdAt });
    }
  }
  // An empty note is stored as null; each request is dated a day back.
  for (const [name, note] of Object.entries(requests)) {
    cx.requests.set(idOf(name), { note: note || null, createdAt: stamp(Date.now() - DAY) });
  }
}
