import { api, cx } from '@/core/api';
import type { ConstellationDetail, Nebula, NebulaPin, NotifyLevel } from '@/core/constellationRecords';
import { haptic } from '@/core/device/haptic';
import { serverNow } from '@/core/serverTime';
import { nebulaAt, patchNebula } from '@/core/stores/constellationDetails';
import { pinsPlace, refreshCardsSoon, refreshPins, setPins } from '@/core/stores/constellationLists';
import { cxSay } from '@/core/stores/constellations';
import { change, withUnsaved } from '@/core/unsaved';
import { type MuteDuration, muteUntil } from '@/rules';

/** My own settings of one nebula. */

export const NOTIFY_WORDS: Record<NotifyLevel, string> = {
  all: 'All messages',
  mentions: 'Only @mentions',
  none: 'Nothing',
};

type Within = Pick<ConstellationDetail, 'id'>;

/** Keeps a nebula in the dock, where it stands once the answer is there, or takes it out at once. */
export async function setPinned(cid: string, nid: string, pin: boolean) {
  const pins = (held: NebulaPin[]) => (pin ? held : held.filter(({ nebula }) => nebula.id !== nid));
  const result = await change(pinsPlace, { pins }, () => (pin ? cx.pin(cid, nid) : cx.unpin(cid, nid)));
  if (result.ok) setPins(result.data.pins);
  // What was written meanwhile may be newer than that answer.
  refreshPins();
  return result;
}

/** The same from the night side, which is told of it. */
export async function pinNebula(
  { id: cid }: Within,
  { id, name }: Pick<Nebula, 'id' | 'name'>,
  pin: boolean,
) {
  const result = await setPinned(cid, id, pin);
  if (!result.ok) return cxSay(result.message);
  haptic.success();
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
