import { create } from 'zustand';
import { inForeground, untilForeground } from '@/platform/foreground';
import type { PausedNotice } from '@/rules';
import { listeners } from './listeners';
import type { SessionUser } from './records';
import { prefs, secure } from './storage';
import { wait } from './wait';

export type UpdateNotice = { message: string; minVersion: string | null; downloadUrl: string };

export type SessionState = {
  status: 'starting' | 'signedIn' | 'signedOut';
  token: string | null;
  user: SessionUser | null;
  /** The next start of the app finds the user signed in. What is written to the phone's storage for them asks this first. */
  isKept: boolean;
  updateRequired: UpdateNotice | null;
  paused: PausedNotice | null;
  /** Why the user was signed out, for the sign-in screen. */
  signedOutNote: string | null;
  setUser: (user: SessionUser) => void;
  setUpdateRequired: (notice: UpdateNotice) => void;
  setPaused: (notice: PausedNotice | null) => void;
};

export const SIGNED_OUT_NOTE = 'You were signed out. Please log in again.';

const TOKEN = 'session.token';
const USER = 'session.user';
/** Preferences that belong to the user and not to the phone. */
const PERSONAL = ['recentEmoji', 'announcementDismissed', 'confirmEmailLater'];
const MAX_RESTORE_RETRIES = 10;
const RESTORE_RETRY_MS = 300;

export const useSession = create<SessionState>()((set) => ({
  status: 'starting',
  token: null,
  user: null,
  isKept: false,
  updateRequired: null,
  paused: null,
  signedOutNote: null,
  setUser(user) {
    set({ user });
    saveUserIfKept(user);
  },
  setUpdateRequired: (updateRequired) => set({ updateRequired }),
  setPaused: (paused) => set({ paused }),
}));

async function saveUserIfKept(user: SessionUser) {
  if ((await secure.get(TOKEN)) === null) return;
  // A sign-out meanwhile has emptied the storage, and it stays empty.
  if (useSession.getState().user === user) await secure.set(USER, JSON.stringify(user));
}

let restoreRetries = 0;

/** Takes up the saved session. The keystore can still be locked when the app starts, so it's tried again. */
export async function restoreSession(): Promise<void> {
  const [token, user] = await Promise.all([secure.read(TOKEN), secure.read(USER)]);
  if ((token.failed || user.failed) && restoreRetries < MAX_RESTORE_RETRIES) {
    restoreRetries += 1;
    await (inForeground() ? wait(restoreRetries * RESTORE_RETRY_MS) : untilForeground());
    return restoreSession();
  }
  const savedUser = parseUser(user.value);
  if (token.value && savedUser) {
    useSession.setState({ status: 'signedIn', token: token.value, user: savedUser, isKept: true });
  } else {
    useSession.setState({ status: 'signedOut' });
  }
}

function parseUser(text: string | null): SessionUser | null {
  try {
    return text === null ? null : JSON.parse(text);
  } catch {
    return null;
  }
}

/** `keep` saves the session for the next start of the app; without it nothing is left in storage. */
export async function startSession(token: string, user: SessionUser, keep: boolean): Promise<void> {
  await secure.set(TOKEN, keep ? token : null);
  await secure.set(USER, keep ? JSON.stringify(user) : null);
  useSession.setState({ status: 'signedIn', token, user, isKept: keep, signedOutNote: null });
}

export const forgetPersonal = () => Promise.all(PERSONAL.map((name) => prefs.set(name)));

const signOuts = listeners<[]>();

/** Stores of account data empty themselves here. */
export const onSignOut = signOuts.add;

export async function endSessionLocally(note: string | null = null): Promise<void> {
  const { status, token } = useSession.getState();
  if (status !== 'signedIn') {
    if (note) useSession.setState({ signedOutNote: note });
    return;
  }
  await secure.set(TOKEN, null);
  await secure.set(USER, null);
  await forgetPersonal();
  // Several refused calls can end one session at once; the first has done it all.
  if (useSession.getState().token !== token) return;
  useSession.setState({ status: 'signedOut', token: null, user: null, isKept: false, signedOutNote: note });
  signOuts.tell();
}
