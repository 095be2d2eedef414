import { create } from 'zustand';
import { inQuietHours } from '@/rules';
import { request } from '../http';
import { newestOnly } from '../late';
import { onLive } from '../live/bus';
import { once } from '../once';
import { oneAtATime } from '../oneAtATime';
import type { QuietHours } from '../records';
import { onSignOut, useSession } from '../session';

type State = { quiet: QuietHours | null; loaded: boolean };
type Reply = { quietHours: QuietHours | null };

const initial: State = { quiet: null, loaded: false };

export const useQuietHours = create<State>()(() => initial);

/** What the server holds, while the store may already show a change. */
let saved: QuietHours | null = null;

function keep({ quietHours }: Reply) {
  saved = quietHours;
  useQuietHours.setState({ quiet: quietHours, loaded: true });
}

onSignOut(() => {
  saved = null;
  useQuietHours.setState(initial);
});

const fetchQuietHours = oneAtATime(async (current) => {
  const result = await request<Reply>('GET', '/account/quiet-hours');
  if (!result.ok || !current()) return false;
  keep(result.data);
  return true;
});

export async function refreshQuietHours(): Promise<void> {
  await fetchQuietHours();
}

const newestSave = newestOnly();

/** Null turns them off. Answers null, or the server's message when it refused. */
export async function saveQuietHours(quiet: QuietHours | null): Promise<string | null> {
  const current = newestSave();
  useQuietHours.setState({ quiet });
  const result = await request<Reply>('PUT', '/account/quiet-hours', { quietHours: quiet });
  if (current()) {
    if (result.ok) keep(result.data);
    else useQuietHours.setState({ quiet: saved });
  }
  return result.ok ? null : result.message;
}

export function isQuietNow(forCall = false): boolean {
  const { quiet } = useQuietHours.getState();
  return !(forCall && quiet?.calls) && inQuietHours(quiet);
}

export function deviceTimeZone(): string {
  try {
    return Intl.DateTimeFormat().resolvedOptions().timeZone || 'UTC';
  } catch {
    return 'UTC';
  }
}

export const startQuietHours = once(() => {
  refreshQuietHours();
  onLive((kind) => {
    if (kind === 'account:changed') refreshQuietHours();
  });
  useSession.subscribe(({ token }, before) => {
    if (token && token !== before.token) refreshQuietHours();
  });
});
