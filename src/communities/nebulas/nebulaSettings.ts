import { api, cx } from '@/core/api';
import type { ConstellationDetail, Nebula, NotifyLevel } from '@/core/constellationRecords';
import { haptic } from '@/core/device/haptic';
import { serverNow } from '@/core/serverTime';
import { cxSay, nebulaAt, patchNebula, refreshCardsSoon, setPins } from '@/core/stores/constellations';
import { change, withUnsaved } from '@/core/unsaved';
import { type MuteDuration, muteUntil } from '@/rules';

/** My own settings of one nebula. */

export const NOTIFY_WORDS: Record<NotifyLevel, string> = {
  all: 'All messages',
  mentions: 'Only @mentions',
  none: 'Nothing',
};

type Within = Pick<ConstellationDetail, 'id'>;

/** Keeps it in the dock, or takes it out. */
export async function pinNebula(
  { id: cid }: Within,
  { id, name }: Pick<Nebula, 'id' | 'name'>,
  pin: boolean,
) {
  const result = await (pin ? cx.pin(cid, id) : cx.unpin(cid, id));
  if (!result.ok) return cxSay(result.message);
  haptic.success();
  setPins(result.data.pins);
  cxSay(pin ? `Pinned #${name} to your Quivel dock.` : `Unpinned #${name}.`);
}

/** Null unmutes. */
export async function muteNebula(
  { id: cid }: Within,
  { id, conversationId }: Pick<Nebula, 'id' | 'conversationId'>,
  duration: MuteDuration | null,
) {
  const wanted = { mutedUntil: duration && muteUntil(duration, serverNow()) };
  const result = await change(nebulaAt(cid, id), wanted, () =>
    api.muteChat(conversationId, duration ?? undefined),
  );
  if (!result.ok) return cxSay(result.message);
  patchNebula(cid, id, withUnsaved(id, { mutedUntil: result.data }));
  refreshCardsSoon();
}

/** Null follows the constellation's own level. */
export async function setNebulaNotify(
  { id: cid }: Within,
  { id }: Pick<Nebula, 'id'>,
  level: NotifyLevel | null,
) {
  const result = await change(nebulaAt(cid, id), { notify: level }, () => cx.nebulaNotify(cid, id, level));
  if (!result.ok) cxSay(result.message);
}
