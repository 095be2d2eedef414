import { View } from 'react-native';
import { useCall } from '@/calls/engine/useCall';
import { useLater } from '@/ui/Later';
import { loadVoice } from './loadVoice';

const useIsShown = () => useCall(({ call, voice }) => call !== null && voice !== null);

export function LaterVoiceBar() {
  const isShown = useIsShown();
  const { loaded } = useLater(loadVoice, isShown);
  return isShown && loaded ? <loaded.VoiceBar /> : null;
}

const HEIGHT = 68;

/** Ends whatever scrolls beneath the bar, so that its last rows can be reached. */
export const VoiceBarRoom = () => (useIsShown() ? <View style={{ height: HEIGHT }} /> : null);
