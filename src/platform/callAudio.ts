import type { RemoteTrack } from 'livekit-client';
import { forCall } from './audioMode';
import { timers } from './steadyTimers';

/** Loaded with the first call: it's big, and changes the whole app's globals. */
const binding = () => import('@livekit/react-native');

let prepared: Promise<void> | undefined;

/** The media room client needs what a browser has by itself. */
export function setupWebRTC(): Promise<void> {
  prepared ??= prepare();
  return prepared;
}

async function prepare() {
  const { registerGlobals } = await binding();
  registerGlobals();
  // The rooms' client looks for it when it gives up connecting. Without one it never did, and never tried again.
  Object.assign(globalThis, { Event: class {} });
  const { CriticalTimers } = await import('livekit-client');
  Object.assign(CriticalTimers, timers);
}

async function startAudio(use: 'communication' | 'media') {
  const { AudioSession, AndroidAudioTypePresets } = await binding();
  await forCall(true);
  await AudioSession.configureAudio({
    android: {
      // A phone at the ear is a choice of the user's.
      preferredOutputList: ['bluetooth', 'headset', 'speaker'],
      audioTypeOptions: AndroidAudioTypePresets[use],
    },
  });
  await AudioSession.startAudioSession();
}

async function stopAudio() {
  if (!prepared) return;
  try {
    await (await binding()).AudioSession.stopAudioSession();
  } catch {
    // It was off.
  }
  await forCall(false);
}

export const startCallAudio = () => startAudio('communication');
export const stopCallAudio = stopAudio;

/** For watching somebody's screen: nobody talks back. */
export const startWatchAudio = () => startAudio('media');
export const stopWatchAudio = stopAudio;

/** "speaker", "earpiece", "headset" and "bluetooth", as far as they are there. */
export async function audioRoutes(): Promise<string[]> {
  try {
    return await (await binding()).AudioSession.getAudioOutputs();
  } catch {
    return [];
  }
}

/** Answers whether the sound comes from there now. */
export async function selectAudioRoute(route: string): Promise<boolean> {
  try {
    await (await binding()).AudioSession.selectAudioOutput(route);
    return true;
  } catch {
    return false;
  }
}

/** The phone doesn't tell. */
export const currentAudioRoute = (): string | null => null;

/** The phone plays what comes by itself. */
export const playTrack = (_track: RemoteTrack): void => {};
export const stopTrack = (_track: RemoteTrack): void => {};
