import { type AudioMode, setAudioModeAsync } from 'expo-audio';

type Mode = Pick<AudioMode, 'playsInSilentMode' | 'interruptionMode'>;

/** A phone on silent stays silent, and music that is playing goes on. */
const SOUNDS: Mode = { playsInSilentMode: false, interruptionMode: 'mixWithOthers' };
/** Who taps a voice note wants to hear it, on a silent phone too, and without music over it. */
const VOICE: Mode = { playsInSilentMode: true, interruptionMode: 'doNotMix' };
/** Whoever calls hears that it rings, whatever the phone does when it's called. */
const CALL: Mode = { playsInSilentMode: true, interruptionMode: 'mixWithOthers' };

let wanted = SOUNDS;
let isCalling = false;

/** It holds for all players of the app at once. */
const set = (mode: Mode) =>
  setAudioModeAsync({
    ...mode,
    allowsRecording: false,
    // Otherwise a tone that ended while the app was out of sight would sound when it is opened again.
    shouldPlayInBackground: true,
    shouldRouteThroughEarpiece: false,
  }).catch(() => {});

async function want(mode: Mode) {
  wanted = mode;
  if (!isCalling) await set(mode);
}

export const forSounds = () => want(SOUNDS);
export const forVoice = () => want(VOICE);

/**
 * Comes before a call takes the phone's sound, and after it has let go. Setting a mode in between would end the phone's
 * own for calls, and move the call from the ear or a headset to the loudspeaker.
 */
export async function forCall(on: boolean) {
  if (on === isCalling) return;
  isCalling = on;
  await set(on ? CALL : wanted);
}
