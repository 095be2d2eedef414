import { createSoundPlayer } from '@/platform/soundPlayer';
import type { SoundPlayer } from '@/platform/soundPlayerTypes';
import {
  PHONE_CONSTELLATION_SOUNDS,
  PHONE_MESSAGE_SOUNDS,
  PHONE_RINGTONES,
  phoneConstellationSound,
  phoneMessageSound,
  phoneRingtone,
} from '@/rules';
import { usePhonePrefs } from '../stores/phonePrefs';
import { haptic } from './haptic';
import { isSilent, ring, stopRinging } from './native';
import { SOUND_FILES } from './soundFiles';

/** Nothing here asks whether a sound is wanted now: callers do. What can't be played is silent. */

const cues = {
  outgoing: 'ring-out-hum',
  connected: 'whistle-up',
  ended: 'whistle-down',
  noAnswer: 'no-answer',
  joined: 'bubble-in',
  left: 'bubble-out',
};

/** What sounds as the user has chosen, and from what. */
export const CHOICES = {
  message: { sounds: PHONE_MESSAGE_SOUNDS, pref: 'messageSound', chosenOf: phoneMessageSound },
  constellation: {
    sounds: PHONE_CONSTELLATION_SOUNDS,
    pref: 'constellationSound',
    chosenOf: phoneConstellationSound,
  },
  ringtone: { sounds: PHONE_RINGTONES, pref: 'ringtone', chosenOf: phoneRingtone },
} as const;

export type PickerKind = keyof typeof CHOICES;
type SoundKey = PickerKind | keyof typeof cues;

/** The sound chosen on this phone, or the cue itself. */
function fileOf(key: SoundKey): string {
  if (!(key in CHOICES)) return cues[key as keyof typeof cues];
  const { pref, chosenOf } = CHOICES[key as PickerKind];
  return chosenOf(usePhonePrefs.getState()[pref]).file;
}

const players = new Map<string, SoundPlayer>();

/** Previews have players of their own: stopping one must not stop a call that rings. */
function playerOf(file: string, use: 'real' | 'preview' = 'real'): SoundPlayer | null {
  const key = `${use}:${file}`;
  const asset = SOUND_FILES[file];
  const known = players.get(key);
  if (known || asset === undefined) return known ?? null;
  try {
    const player = createSoundPlayer(asset);
    players.set(key, player);
    return player;
  } catch {
    return null;
  }
}

const start = (player: SoundPlayer | null, volume = 1, loop = false) =>
  player?.play(volume, loop).catch(() => {});

/** A silent phone plays only what belongs to a call that its user is in. */
const isHeard = (key: SoundKey) => key in cues || !isSilent();

export function playSound(key: SoundKey, volume = 1): void {
  if (isHeard(key)) start(playerOf(fileOf(key)), volume);
}

/** Returns the function that ends it. */
export function startLoop(key: SoundKey): () => void {
  const { ringtone, vibrate } = usePhonePrefs.getState();
  if (key === 'ringtone' && ring(phoneRingtone(ringtone).native, vibrate)) return stopRinging;
  const player = isHeard(key) ? playerOf(fileOf(key)) : null;
  start(player, 1, true);
  return () => player?.stop();
}

let preview: SoundPlayer | null = null;

/** Plays one sound of the picker, in place of the one before. */
export function previewSound(kind: PickerKind, id: string): void {
  const offered =
    kind === 'ringtone' ? PHONE_RINGTONES : [...PHONE_MESSAGE_SOUNDS, ...PHONE_CONSTELLATION_SOUNDS];
  const sound = offered.find((row) => row.id === id);
  if (!sound || isSilent()) return;
  stopPreview();
  preview = playerOf(sound.file, 'preview');
  start(preview);
}

export function stopPreview(): void {
  preview?.stop();
  preview = null;
}

/** Goes with an alert. */
export const vibrate = (): void => haptic.success();

/** The touches that answer what the user does. */
export const tap = { light: haptic.light, firm: haptic.medium };
