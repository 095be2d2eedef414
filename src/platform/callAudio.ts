import type { RemoteTrack } from 'livekit-client';
import { forCall } from './audioMode';
import { nativeModule } from './nativeModule';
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

type Use = 'communication' | 'media';

/** What the phone's one session is for, while there is one. */
let running: Use | null = null;
let turn = Promise.resolve();

/** One change at a time: a call may begin or end while somebody's screen is watched. */
function inTurn(change: () => Promise<void>): Promise<void> {
  const done = turn.then(change);
  turn = done.catch(() => {});
  return done;
}

const startAudio = (use: Use) =>
  inTurn(async () => {
    if (running === use) return;
    const { AudioSession, AndroidAudioTypePresets } = await binding();
    // One that runs keeps what it was made for: a call would get no echo cancelling and no headset's microphone.
    if (running) await endSession();
    running = use;
    // Answered behind the lock, it's at somebody's ear until it can be seen.
    const isAtEar = nativeModule?.isLocked?.() === true;
    await forCall(true);
    await AudioSession.configureAudio({
      android: {
        // A phone at the ear is a choice of the user's.
        preferredOutputList: ['bluetooth', 'headset', isAtEar ? 'earpiece' : 'speaker'],
        audioTypeOptions: AndroidAudioTypePresets[use],
      },
    });
    await AudioSession.startAudioSession();
    if (isAtEar) nativeModule?.followEar?.(true);
  });

const stopAudio = () =>
  inTurn(async () => {
    if (!running) return;
    await endSession().catch(() => {});
    await forCall(false);
  });

const MOST_LOOKS = 20;

/** It ends a moment after it was told to, and until then the next one wouldn't start. Only one that runs has outputs. */
async function endSession() {
  const { AudioSession } = await binding();
  running = null;
  nativeModule?.followEar?.(false);
  await AudioSession.stopAudioSession();
  for (let looks = 0; looks < MOST_LOOKS && (await AudioSession.getAudioOutputs()).length > 0; looks++) {
    await new Promise<void>((resolve) => timers.setTimeout(resolve, 10));
  }
}

export const startCallAudio = () => startAudio('communication');

/** A call that began behind the lock can be seen now: it's heard as any other. */
export const playAloud = () =>
  inTurn(async () => {
    const routes = await audioRoutes();
    const worn = ['bluetooth', 'headset'].find((route) => routes.includes(route));
    if (running) await selectAudioRoute(worn ?? 'speaker');
  });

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
    nativeModule?.followEar?.(route === 'earpiece');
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
