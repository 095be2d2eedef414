import { type Devices, joinVoiceNebula } from '@/calls/engine/enter';
import type { ConstellationDetail } from '@/core/constellationRecords';

/** Drops into one of a constellation's voice nebulas, from wherever that is offered. */
export async function joinVoice(
  { id, name, nebulas }: Pick<ConstellationDetail, 'id' | 'name' | 'nebulas'>,
  nebulaId: string,
  devices?: Devices,
): Promise<void> {
  const nebula = nebulas.find((one) => one.id === nebulaId);
  if (!nebula) return;
  const place = { constellationId: id, constellationName: name, nebulaId, nebulaName: nebula.name };
  return joinVoiceNebula(place, devices);
}
