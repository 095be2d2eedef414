/**
 * Other phones show calls on a screen of the system's own, which then holds the sound. Android's answers are these, so
 * that whoever asks needs to know nothing of it.
 */
export const holdAudioForCallKit = async (): Promise<string> => 'not iPhone';
/** True when some was held. */
export const releaseAudioForCallKit = async (): Promise<boolean> => false;
export const onCallKitAudio = (_active: boolean): void => {};
export const callKitAudioInfo = (): Record<string, string> => ({});

/** Nor does Android tell how its sound is doing, or need help with it. */
export const audioEngineInfo = (): Record<string, string> => ({});
export const kickStuckAudio = async (): Promise<boolean> => false;
export const watchIdleAudioShape = (): void => {};
