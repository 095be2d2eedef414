import { useShallow } from 'zustand/react/shallow';
import { type CallTile, useCall } from '@/calls/engine/useCall';
import { featured } from '@/calls/pip/featured';
import { useMyId } from '@/calls/screen/callFacts';
import { useMicButton } from '@/calls/useMicButton';
import type { VoiceEntry } from '@/core/constellationRecords';
import { useCx } from '@/core/stores/constellations';

/** True for the nebula whose call I'm in. */
export const useIsInVoice = (nebulaId: string) =>
  useCall(({ call, voice }) => call !== null && voice?.nebulaId === nebulaId);

/** What the server says of the voice nebula that I'm in. */
export function useVoiceEntry(): VoiceEntry | undefined {
  const voice = useCall((s) => s.voice);
  return useCx((s) =>
    s.details[voice?.constellationId ?? '']?.voice.find(({ nebulaId }) => nebulaId === voice?.nebulaId),
  );
}

/** Who is in the call, me first. Until its room is joined, those whom the server names. */
export function useIdsHere(): string[] {
  const here = useCall(useShallow((s) => s.tiles.map(({ userId }) => userId)));
  const meId = useMyId();
  const { userIds = [] } = useVoiceEntry() ?? {};
  return here.length > 0 || !meId ? here : [meId, ...userIds.filter((id) => id !== meId)];
}

/** A moderator lets me only listen. */
export function useIsMutedHere(): boolean {
  const meId = useMyId();
  const entry = useVoiceEntry();
  return meId !== undefined && (entry?.muted.includes(meId) ?? false);
}

/** For a button that switches my microphone, as long as I may talk. */
export function useVoiceMicButton(what?: string) {
  const mic = useMicButton(what);
  const disabled = useIsMutedHere();
  return disabled
    ? { ...mic, name: 'micOff' as const, label: 'A moderator muted you', disabled }
    : { ...mic, disabled };
}

function sharerAmong(tiles: CallTile[]) {
  const { tile, video } = featured(tiles);
  return video === 'screen' ? tile : undefined;
}

/** The screen that somebody shows me, and who does. */
export function useSharedScreen() {
  const userId = useCall((s) => sharerAmong(s.tiles)?.userId);
  const track = useCall((s) => sharerAmong(s.tiles)?.screen);
  return userId !== undefined && track ? { userId, track } : null;
}
