import { create } from 'zustand';
import {
  DEFAULT_PHONE_CONSTELLATION_SOUND,
  DEFAULT_PHONE_MESSAGE_SOUND,
  DEFAULT_PHONE_RINGTONE,
} from '@/rules';
import { listeners } from '../listeners';
import { prefs } from '../storage';

/** What belongs to this phone and not to the account: it stays when somebody else signs in. */
export type PhonePrefs = {
  notifications: boolean;
  /** Notifications show the message text. */
  preview: boolean;
  sounds: boolean;
  vibrate: boolean;
  messageSound: string;
  ringtone: string;
  constellationSound: string;
  errorReports: boolean;
  /** A friend's picture hops when they write to me. */
  hops: boolean;
};

const defaults: PhonePrefs = {
  notifications: true,
  preview: true,
  sounds: true,
  vibrate: true,
  messageSound: DEFAULT_PHONE_MESSAGE_SOUND,
  ringtone: DEFAULT_PHONE_RINGTONE,
  constellationSound: DEFAULT_PHONE_CONSTELLATION_SOUND,
  errorReports: true,
  hops: true,
};

export const usePhonePrefs = create<PhonePrefs & { loaded: boolean }>()(() => ({
  ...defaults,
  loaded: false,
}));

/** The version of the sound tables that the saved choice was made from. */
const SOUND_DEFAULTS = 4;

/** What was chosen since the start. */
let chosenNow: Partial<PhonePrefs> = {};

async function readSaved(): Promise<void> {
  const saved = await prefs.get<Partial<PhonePrefs> & { soundDefaults?: number }>('phone', {});
  const { soundDefaults = 1, ...chosen } = saved ?? {};
  // "chime" was the first message sound. It names a constellation sound now.
  if (soundDefaults < 3 && chosen.messageSound === 'chime') chosen.messageSound = defaults.messageSound;
  usePhonePrefs.setState({ ...chosen, ...chosenNow, loaded: true });
}

export async function loadPhonePrefs(): Promise<void> {
  await readSaved();
  // A locked keystore can hold the choices back until others have begun to work with the defaults.
  changes.tell(chosenPrefs());
}

const changes = listeners<[PhonePrefs]>('preference listener');

export const onPhonePrefsChange = changes.add;

function chosenPrefs(): PhonePrefs {
  const { loaded, ...chosen } = usePhonePrefs.getState();
  return chosen;
}

export async function setPhonePref<Name extends keyof PhonePrefs>(
  name: Name,
  value: PhonePrefs[Name],
): Promise<void> {
  chosenNow = { ...chosenNow, [name]: value };
  usePhonePrefs.setState(chosenNow);
  // If the keystore was locked at the start, the defaults hold until now. They don't replace what it keeps.
  await readSaved();
  await prefs.set('phone', { ...chosenPrefs(), soundDefaults: SOUND_DEFAULTS });
  changes.tell(chosenPrefs());
}
