import { useIsFocused } from 'expo-router';
import type { ConstellationDetail, Nebula } from '@/core/constellationRecords';
import { VoiceLobby } from './VoiceLobby';
import { VoiceStage } from './VoiceStage';
import { useIsInVoice } from './voiceHere';

type Props = {
  c: ConstellationDetail;
  n: Nebula;
  /** Beside the other nebulas, instead of on a screen of its own. */
  wide?: boolean;
};

/** How wide the constellations and nebulas beside it are. */
const BESIDE = 380;

/** A voice nebula: the way into its call, or beside the other nebulas the call itself, once I'm in it. */
export function VoiceNebula({ c, n, wide = false }: Props) {
  const isIn = useIsInVoice(n.id);
  // The call's own screen may lie above, and its videos are drawn once.
  const isInFront = useIsFocused();
  if (wide && isIn && isInFront) return <VoiceStage beside={BESIDE} />;
  return <VoiceLobby c={c} n={n} wide={wide} />;
}
