import { type AudioMode, setAudioModeAsync } from 'expo-audio';

/** It holds for all players of the app at once. */
const set = (mode: Pick<AudioMode, 'playsInSilentMode' | 'interruptionMode'>) =>
  setAudioModeAsync({
    ...mode,
    allowsRecording: false,
    shouldPlayInBackground: false,
    shouldRouteThroughEarpiece: false,
  }).catch(() => {});

/** A phone on silent stays silent, and music that is playing goes on. */
export const forSounds = () => set({ playsInSilentMode: false, interruptionMode: 'mixWithOthers' });

/** Who taps a voice note wants to hear it, on a silent phone too, and without music over it. */
export const forVoice = () => set({ playsInSilentMode: true, interruptionMode: 'doNotMix' });
