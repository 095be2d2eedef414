import { io, type Socket } from 'socket.io-client';
import { inForeground, onForegroundChange } from '@/platform/foreground';
import { timers } from '@/platform/steadyTimers';
import { APP_VERSION, PLATFORM, SERVER_URL } from '../config';
import { notePaused, noteUpdateRequired } from '../http';
import { noteReconnect } from '../olderAnswers';
import { once } from '../once';
import { reached } from '../reached';
import { endSessionLocally, onSignOut, SIGNED_OUT_NOTE, useSession } from '../session';
import { refreshAccount } from '../stores/account';
import { refreshAll, refreshConversations, refreshNotices } from '../stores/refresh';
import { resetStore, useStore } from '../stores/store';
import { emitLive } from './bus';
import { listenToServer } from './events';

const FEATURES = ['callMove', 'constellations', 'watchSites', 'watchKick'];
const MAX_RECONNECT_DELAY_MS = 10_000;
const FIRST_RETRY_MS = 1000;
const HURRY_EVERY_MS = 3000;
const CONNECT_WAIT_MS = 250;
const CLOSE_AFTER_MS = 1500;
const LONG_AWAY_MS = 10_000;
const TYPING_EVERY_MS = 3000;

let socket: Socket | null = null;
/** A try to connect has failed, and the next one isn't due yet. */
let isWaiting = false;
let hurriedAt = 0;
let awaySince = 0;
let closeTimer: ReturnType<typeof timers.setTimeout> | undefined;
let refreshTimer: ReturnType<typeof setTimeout> | undefined;
/** Who needs the connection while the app isn't in front. */
const holders = new Set<string>();

function connect() {
  const { token } = useSession.getState();
  if (!token || socket) return;
  const [, origin = '', folder = ''] = /^(\w+:\/\/[^/]+)(.*)$/.exec(SERVER_URL) ?? [];
  const opened = io(origin, {
    path: `${folder}/socket.io`,
    transports: ['websocket'],
    auth: { token, version: APP_VERSION, platform: PLATFORM, features: FEATURES },
    reconnectionDelayMax: MAX_RECONNECT_DELAY_MS,
    forceNew: true,
    autoConnect: false,
  });
  // A call that is out of sight has to find its way back, too.
  Object.assign(opened.io, { setTimeoutFn: timers.setTimeout, clearTimeoutFn: timers.clearTimeout });
  socket = opened;
  let refusals = 0;
  opened.io.on('error', () => {
    isWaiting = true;
  });
  opened.io.on('reconnect_attempt', () => {
    isWaiting = false;
  });

  opened.on('connect', () => {
    refusals = 0;
    noteReconnect();
    useStore.setState({ connected: true });
    clearTimeout(refreshTimer);
    refreshAll();
    emitLive('connected', undefined);
  });
  opened.on('disconnect', (reason) => {
    useStore.setState({ connected: false });
    if (reason === 'io server disconnect') signOut();
  });
  opened.on('connect_error', ({ message }) => {
    if (message === 'unauthorized') signOut();
    else if (message === 'update_required') requireUpdate(null);
    else if (!opened.active) {
      // The server refused for a reason of its own, and after a refusal the protocol doesn't try again.
      const delay = Math.min(FIRST_RETRY_MS * 2 ** refusals++, MAX_RECONNECT_DELAY_MS);
      timers.setTimeout(() => {
        if (socket === opened) opened.connect();
      }, delay);
    }
  });
  opened.on('app:update-required', requireUpdate);
  opened.on('server:paused', (payload) => {
    close();
    notePaused(503, payload);
  });
  listenToServer((event, handle) => opened.on(event, handle));
  opened.connect();
}

/** Something has got through: the next try, in up to ten seconds, needn't be waited for. A call may be ringing unheard. */
function hurry() {
  if (!socket || !isWaiting || Date.now() - hurriedAt < HURRY_EVERY_MS) return;
  hurriedAt = Date.now();
  socket.disconnect().connect();
  isWaiting = false;
}

/** For good: a connection closed here doesn't come back by itself. */
function close() {
  clearTimeout(refreshTimer);
  timers.clearTimeout(closeTimer);
  closeTimer = undefined;
  socket?.removeAllListeners();
  socket?.disconnect();
  socket = null;
  isWaiting = false;
  if (useStore.getState().connected) useStore.setState({ connected: false });
}

/** Something has come another way: the connection only looks alive. */
export function renewConnection(): void {
  close();
  follow();
}

function signOut() {
  close();
  endSessionLocally(SIGNED_OUT_NOTE);
}

function requireUpdate(payload: unknown) {
  close();
  // A refused connection gives no details. What is known already stays.
  if (payload || !useSession.getState().updateRequired) noteUpdateRequired(payload);
}

/** Opens or closes the connection as the session and the app's place on the phone ask for. */
function follow() {
  const { status, paused } = useSession.getState();
  if (status !== 'signedIn' || paused) close();
  else if (inForeground()) comeBack();
  else goAway();
}

function comeBack() {
  const wasLongAway = awaySince > 0 && Date.now() - awaySince > LONG_AWAY_MS;
  awaySince = 0;
  // The phone slept before the connection could be closed, so it only looks alive.
  if (closeTimer && wasLongAway && holders.size === 0) close();
  timers.clearTimeout(closeTimer);
  closeTimer = undefined;
  connect();
  if (useStore.getState().connected) {
    refreshAll();
    return;
  }
  // What is fetched before the connection stands misses events and must be fetched again, so it's waited for a
  // moment: the connection brings the refresh. Only somebody who has no chats to look at yet gets them at once, and
  // what is said above them, which would push them down later.
  if (!useStore.getState().synced.conversations) {
    refreshAccount();
    refreshNotices();
    refreshConversations();
  }
  clearTimeout(refreshTimer);
  refreshTimer = setTimeout(refreshAll, CONNECT_WAIT_MS);
}

function goAway() {
  awaySince ||= Date.now();
  if (closeTimer || holders.size > 0 || !socket) return;
  closeTimer = timers.setTimeout(() => {
    closeTimer = undefined;
    if (!inForeground() && holders.size === 0) close();
  }, CLOSE_AFTER_MS);
}

export const startRealtime = once(() => {
  onForegroundChange(follow);
  reached.add(hurry);
  useSession.subscribe((now, before) => {
    const isOther = now.status !== before.status || now.token !== before.token;
    if (isOther) close();
    if (isOther || (before.paused && !now.paused)) follow();
  });
  onSignOut(() => {
    close();
    holders.clear();
    resetStore();
  });
  follow();
});

/** A call keeps the connection open in the background, and opens it there when it has to. */
export function keepConnected(holder: string, on: boolean): void {
  if (on) {
    holders.add(holder);
    connect();
    return;
  }
  holders.delete(holder);
  if (holders.size === 0 && !inForeground()) follow();
}

const typingSentAt = new Map<string, number>();

export function sendTyping(conversationId: string): void {
  const now = Date.now();
  if (now - (typingSentAt.get(conversationId) ?? 0) < TYPING_EVERY_MS) return;
  typingSentAt.set(conversationId, now);
  // Kept until the connection is back, it would tell a lie.
  socket?.volatile.emit('typing', { conversationId });
}
