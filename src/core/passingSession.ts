import { onForegroundChange } from '@/platform/foreground';
import { leaveLastWords, onAppEnd, readLastWords } from '@/platform/lastWords';
import { VERSION_HEADERS } from './config';
import { clearPush } from './device/native';
import { url } from './http';
import { forgetPersonal, useSession } from './session';

/** Of sessions that are over, also from earlier runs, until the server has heard so. */
let ended: string[] = [];

/** The token of a session that ends with the app. */
function passing(): string[] {
  const { token, isKept } = useSession.getState();
  return token && !isKept ? [token] : [];
}

async function leaveWords() {
  const tokens = [...ended, ...passing()];
  await leaveLastWords(tokens.length > 0 ? JSON.stringify(tokens) : null).catch(() => {});
}

/** Answers whether the server knows it now. */
async function endOnServer(token: string): Promise<boolean> {
  const headers = { ...VERSION_HEADERS, Authorization: `Bearer ${token}` };
  try {
    const { ok, status } = await fetch(url('/auth/logout'), { method: 'POST', headers, keepalive: true });
    return ok || status === 401;
  } catch {
    return false;
  }
}

async function endLeftOnes() {
  for (const token of ended) {
    if (!(await endOnServer(token))) continue;
    ended = ended.filter((other) => other !== token);
    await leaveWords();
  }
}

/** Tells the server that a session is over: now, or once it can be reached. */
export async function endOnServerSurely(token: string): Promise<void> {
  ended = [...ended, token];
  await leaveWords();
  await endLeftOnes();
}

/**
 * Without "Keep me signed in", a session ends with the app. Nothing of it stays on the phone but its token, in the
 * keystore and for one purpose: the next start that reaches the server ends the session there.
 */
export async function followPassingSessions(): Promise<void> {
  const words = await readLastWords().catch(() => null);
  ended = words ? JSON.parse(words) : [];
  if (ended.length > 0 && useSession.getState().status === 'signedOut') {
    clearPush();
    forgetPersonal();
  }
  endLeftOnes();
  onForegroundChange((front) => {
    if (front) endLeftOnes();
  });
  useSession.subscribe((now, before) => {
    if (now.token !== before.token) leaveWords();
  });
  onAppEnd(() => {
    if (passing().length > 0) forgetPersonal();
    passing().forEach(endOnServer);
  });
}
