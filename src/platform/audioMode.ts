import { type InterruptionMode, setAudioModeAsync } from 'expo-audio';

/** Music that is playing goes on. */
const SOUNDS: InterruptionMode = 'mixWithOthers';
/** Who taps a voice note wants to hear it without music over it. */
const VOICE: InterruptionMode = 'doNotMix';

let wanted: InterruptionMode = SOUNDS;
let isSet = false;
let isCalling = false;

/** It holds for all players of the app at once. */
function set(interruptionMode: InterruptionMode) {
  isSet = true;
  return setAudioModeAsync({
    interruptionMode,
    // Otherwise an alert would end the voice note that somebody listens to. What a silent phone plays is decided there.
    playsInSilentMode: true,
    allowsRecording: false,
    // Otherwise a tone that ended while the app was out of sight would sound when it is opened again.
    shouldPlayInBackground: true,
    shouldRouteThroughEarpiece: false,
  }).catch(() => {});
}

async function want(mode: InterruptionMode) {
  wanted = mode;
  if (!isCalling) await set(mode);
}

export const forSounds = () => want(SOUNDS);
export const forVoice = () => want(VOICE);

/** Before the first sound. A voice note that plays has set its own mode. */
export function prepareSounds(): void {
  if (!isSet) forSounds();
}

/**
 * Comes before a call takes the phone's sound, and after it has let go. Setting a mode in between would end the phone's
 * own for calls, and move the call from the ear or a headset to the loudspeaker.
 */
export async function forCall(on: boolean) {
  if (on === isCalling) return;
  isCalling = on;
  await set(on ? SOUNDS : wanted);
}
