import { useShallow } from 'zustand/react/shallow';
import { type CallTile, useCall } from '@/calls/engine/useCall';
import { featured } from '@/calls/pip/featured';
import { useMyId } from '@/calls/screen/callFacts';
import { useVoiceEntry } from '@/calls/voiceEntry';

/** True for the nebula whose call I'm in. */
export const useIsInVoice = (nebulaId: string) =>
  useCall(({ call, voice }) => call !== null && voice?.nebulaId === nebulaId);

/** Who is in the call, me first. Until its room is joined, those whom the server names. */
export function useIdsHere(): string[] {
  const here = useCall(useShallow((s) => s.tiles.map(({ userId }) => userId)));
  const meId = useMyId();
  const { userIds = [] } = useVoiceEntry() ?? {};
  return here.length > 0 || !meId ? here : [meId, ...userIds.filter((id) => id !== meId)];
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
