/*
 * Derives a microphone button's icon, label and press from the call store, where a moderator's
 * mute outranks recording aside.
 */
import { setMic } from './engine/media';
import { useCall } from './engine/useCall';
import { useIsMutedHere } from './voiceEntry';

/** For a button that switches my microphone in the call. */
export function useMicButton(what = ' microphone') {
  const micOn = useCall((s) => s.micOn);
  const isAside = useCall((s) => s.isAside);
  const disabled = useIsMutedHere();
  const label = disabled
    ? 'A moderator muted you'
    : isAside
      ? 'Muted while you record'
      : `${micOn ? 'Mute' : 'Unmute'}${what}`;
  // Under a moderator's mute the icon is off even while `micOn` is still true.
  const name = micOn && !disabled ? ('mic' as const) : ('micOff' as const);
  return { name, label, disabled, onPress: () => setMic(!micOn) };
}
