import { create } from 'zustand';
import { speakAside } from '@/calls/engine/media';
import { useCall } from '@/calls/engine/useCall';
import { APP_SETTINGS } from '@/core/config';
import { cancelVoice, startVoice, stopVoice, voiceLevel } from '@/core/device/native';
import { tap } from '@/core/device/sounds';
import { pauseVoice } from '@/core/device/voiceNotes';
import { keepRunningWhile } from '@/core/keepRunning';
import { sameSession } from '@/core/late';
import { listeners } from '@/core/listeners';
import { onSignOut } from '@/core/session';
import { useStore } from '@/core/stores/store';
import { onForegroundChange } from '@/platform/foreground';
import { askForMicrophone, hearsOutOfSight } from '@/platform/microphone';
import { keepScreenOn } from '@/platform/screenOn';
import { VOICE_MAX_MS } from '@/rules';
import { inform } from '@/ui/overlays';
import { sendNote } from './notes';

export type Recording = {
  chatId: string;
  /** The microphone isn't open yet, or the user is still asked for it. */
  opening: boolean;
  /** Hands-free: no finger holds the button. */
  locked: boolean;
  /** Letting go now throws it away. */
  cancelling: boolean;
};

/** There is one microphone, so there is one recording. */
export const useRecorder = create<{ recording: Recording | null }>()(() => ({ recording: null }));

keepRunningWhile(useRecorder, ({ recording }) => recording !== null);

const current = () => useRecorder.getState().recording;
const patch = (change: Partial<Recording>) =>
  useRecorder.setState(({ recording }) => ({ recording: recording && { ...recording, ...change } }));

export const SAMPLE_MS = 100;
/** A shorter recording isn't sent: whoever lets go that soon has tapped the button, if slowly. */
const MIN_MS = 500;
/** How far the finger slides to the left to cancel. */
export const CANCEL_TRAVEL = 90;

let startedAt = 0;
/** How loud it was at each look, from 0 to 1. */
let samples: number[] = [];
let sampling: ReturnType<typeof setInterval> | undefined;
/** Lets the call hear me again that I'm in. A note is for its own chat only. */
let backToCall = (_isHeard: boolean) => {};
/** While one start waits for the microphone, another press does nothing, even if the first was cancelled. */
let isOpening = false;

const heard = listeners<[level: number, elapsed: number]>();

/** Tells ten times a second how loud it is, and how long the recording runs. */
export const onSample = heard.add;

/** The button was pressed. `locked` if by a key or a screen reader, which hold nothing. */
export async function press(chatId: string, locked = false): Promise<void> {
  if (isOpening || current()) return;
  const recording = { chatId, opening: true, locked, cancelling: false };
  useRecorder.setState({ recording });
  isOpening = true;
  const problem = await open();
  isOpening = false;
  // Cancelled, left or signed out meanwhile.
  if (!current()) {
    if (!problem) cancelVoice();
    return backToCall(true);
  }
  if (problem) {
    backToCall(true);
    useRecorder.setState({ recording: null });
    inform(...problem);
    return;
  }
  // A phone whose screen goes dark hears nothing more.
  keepScreenOn('recording', true);
  startedAt = Date.now();
  samples = [];
  sampling = setInterval(sample, SAMPLE_MS);
  patch({ opening: false });
  tap.light();
}

type Problem = [title: string, message: string];

const DENIED: Problem = ['Microphone not allowed', `Allow Quivel to use the microphone in ${APP_SETTINGS}.`];

async function open(): Promise<Problem | null> {
  try {
    pauseVoice();
    backToCall = await speakAside();
    if (!(await askForMicrophone())) return DENIED;
    await startVoice();
    return null;
  } catch (error) {
    if ((error as { code?: string }).code === 'ERR_MIC_DENIED') return DENIED;
    return ["Couldn't start recording", 'Another app may be using the microphone.'];
  }
}

function sample() {
  const level = voiceLevel();
  const elapsed = Date.now() - startedAt;
  samples.push(level);
  heard.tell(level, elapsed);
  if (elapsed >= VOICE_MAX_MS) finish(true);
}

let leftAt = 0;
onForegroundChange((front) => {
  if (hearsOutOfSight) return;
  if (front) startedAt += Date.now() - leftAt;
  else leftAt = Date.now();
});

/** The finger that holds the button is that far from where it came down. */
export function slide(x: number): void {
  const recording = current();
  if (!recording || recording.locked) return;
  const cancelling = x < -CANCEL_TRAVEL;
  if (cancelling !== recording.cancelling) patch({ cancelling });
}

export function letGo(): void {
  const recording = current();
  if (!recording || recording.locked) return;
  if (recording.cancelling) finish(false);
  else if (recording.opening || Date.now() - startedAt < MIN_MS) lock();
  else finish(true);
}

/** The recording goes on without a finger. So it does when the system takes the touch away. */
export function lock(): void {
  if (!current()?.locked) patch({ locked: true, cancelling: false });
}

/** Sends the recording, throws it away, or after an interruption leaves it above the field until somebody sends it. */
export async function finish(send: boolean | 'later'): Promise<void> {
  const recording = current();
  if (!recording) return;
  useRecorder.setState({ recording: null });
  clearInterval(sampling);
  if (recording.opening) return;
  keepScreenOn('recording', false);
  if (!send) {
    cancelVoice();
    return backToCall(true);
  }
  const levels = samples;
  const sameUser = sameSession();
  const file = await stopVoice();
  // Who was interrupted still speaks to the chat.
  backToCall(send !== 'later');
  if (!sameUser()) return;
  if (!file) inform("Couldn't send the voice message", "The recording didn't save. Try again.");
  else if (file.durationMs >= MIN_MS) sendNote(recording.chatId, file, levels, send === 'later');
}

onSignOut(() => finish(false));

// Nobody sees any more that it runs.
useStore.subscribe(({ viewing }, before) => {
  const recording = current();
  if (recording && viewing && viewing !== before.viewing && viewing !== recording.chatId) finish('later');
});

// What is said in a call isn't meant for the note. While it rings, the finger leaves the button to answer, not to send.
useCall.subscribe(({ connecting, incoming }, before) => {
  if (connecting) finish('later');
  else if (incoming && !before.incoming) lock();
});
