import type { VoiceEntry } from '@/core/constellationRecords';
import { useCx } from '@/core/stores/constellations';
import { useCall } from './engine/useCall';
import { useMyId } from './screen/callFacts';

/** What the server says of the voice nebula that I'm in. */
export function useVoiceEntry(): VoiceEntry | undefined {
  const voice = useCall((s) => s.voice);
  return useCx((s) =>
    s.details[voice?.constellationId ?? '']?.voice.find(({ nebulaId }) => nebulaId === voice?.nebulaId),
  );
}

/** A moderator lets me only listen. */
export function useIsMutedHere(): boolean {
  const meId = useMyId();
  const entry = useVoiceEntry();
  return meId !== undefined && (entry?.muted.includes(meId) ?? false);
}
