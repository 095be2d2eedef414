import { setMic } from './engine/media';
import { useCall } from './engine/useCall';

/** For a button that switches my microphone in the call. */
export function useMicButton(what = ' microphone') {
  const micOn = useCall((s) => s.micOn);
  const isAside = useCall((s) => s.isAside);
  return {
    name: micOn ? ('mic' as const) : ('micOff' as const),
    label: isAside ? 'Muted while you record' : `${micOn ? 'Mute' : 'Unmute'}${what}`,
    onPress: () => setMic(!micOn),
  };
}
