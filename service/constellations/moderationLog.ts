import type { ModerationEntry } from '@/core/constellationRecords';
import { newId } from '../server/ids';
import { stamp } from '../server/time';
import type { Constellation } from './state';

type Who = { id: string } | null;

/** Writes down what was done, by whom, and to whom. The newest stands first, and no two have the same time. */
export function writeLog(
  cx: Constellation,
  action: string,
  actor: Who,
  target: Who = null,
  details: ModerationEntry['details'] = null,
  nebulaId?: string,
) {
  const [last] = cx.log;
  const createdAt = stamp(Math.max(Date.now(), last ? Date.parse(last.createdAt) + 1 : 0));
  cx.log.unshift({
    id: newId(),
    action,
    actorId: actor?.id ?? null,
    targetId: target?.id ?? null,
    details,
    nebulaId,
    createdAt,
  });
}
