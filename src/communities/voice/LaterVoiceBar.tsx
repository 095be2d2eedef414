import { useCall } from '@/calls/engine/useCall';
import { useLater } from '@/ui/Later';
import { loadVoice } from './loadVoice';

export function LaterVoiceBar() {
  const isInVoice = useCall(({ call, voice }) => call !== null && voice !== null);
  const { loaded } = useLater(loadVoice, isInVoice);
  return isInVoice && loaded ? <loaded.VoiceBar /> : null;
}
