/*
 * Runs the socket connections and works out from them who is online. A socket is let in by its
 * session token, joins a room named after its user, and from then on gets what is emitted to that
 * user. Somebody counts as gone only when the last socket has been closed for `offlineAfterMs`, so
 * a short break goes unnoticed. Other code registers listeners for what clients send, for people
 * coming and going, and for ended sessions.
 */
import type { Server as HttpServer } from 'node:http';
import { Server, type Socket } from 'socket.io';
import type { Account, Session } from '../people/state';
import { withNulls } from './nulls';
import type { Settings } from './settings';
import type { State } from './state';

/** The realtime connections: who is there, and the way to reach them. */
export type Live = ReturnType<typeof startLive>;

type Data = { session: Session; version: string; features: string[] };

type ClientEvent = { userId: string; event: string; payload: unknown };

/**
 * Compares three parts as numbers, not as text: 1.10.0 is not older than 1.9.2, because 10 is more
 * than 9. Missing or unreadable parts count as 0, so 1.2 equals 1.2.0.
 */
export function isOlder(version: string, than: string) {
  const [a, b] = [version, than].map((text) => text.split('.').map((part) => Number.parseInt(part, 10) || 0));
  for (let i = 0; i < 3; i++) {
    const difference = (a?.[i] ?? 0) - (b?.[i] ?? 0);
    if (difference !== 0) return difference < 0;
  }
  return false;
}

const roomOf = (userId: string) => `user ${userId}`;

export function startLive(server: HttpServer, state: State, settings: Settings) {
  const io = new Server<
    Record<string, (payload?: unknown) => void>,
    Record<string, (payload?: unknown) => void>,
    object,
    Data
  >(
    server,
    // Other upgrades of the same server (media rooms, pages in development) are not ours to end.
    { transports: ['websocket'], cors: { origin: '*' }, serveClient: false, destroyUpgrade: false },
  );
  const heard: ((event: ClientEvent) => void)[] = [];
  const moved: ((account: Account, connected: boolean) => void)[] = [];
  const ended: ((session: Session) => void)[] = [];
  // Timers by user id, for those whose last socket has closed but who still count as connected.
  const leaving = new Map<string, ReturnType<typeof setTimeout>>();

  // Runs before the connection event. Everything below relies on the session that it stores in
  // `socket.data`.
  io.use((socket, next) => {
    const { token, version, features } = socket.handshake.auth as Record<string, unknown>;
    const session = typeof token === 'string' ? state.sessions.get(token) : undefined;
    if (!session) return next(new Error('unauthorized'));
    // A client that doesn't tell its version counts as 0, older than any least version above that.
    const appVersion = typeof version === 'string' ? version : '0';
    if (settings.leastVersion && isOlder(appVersion, settings.leastVersion)) {
      return next(new Error('update_required'));
    }
    socket.data.session = session;
    socket.data.version = appVersion;
    socket.data.features = Array.isArray(features) ? features : [];
    next();
  });

  const socketsOf = (userId: string) =>
    [...io.of('/').sockets.values()].filter((socket) => socket.data.session.userId === userId);

  function arrived(socket: Socket) {
    const account = state.accounts.get((socket.data as Data).session.userId);
    if (!account) return;
    const late = leaving.get(account.id);
    clearTimeout(late);
    leaving.delete(account.id);
    // Listeners hear only of a real change. Whoever returns while the timer still runs was never
    // reported as gone, and a second device finds a count of 2.
    if (!late && socketsOf(account.id).length === 1) for (const listener of moved) listener(account, true);
  }

  function left(userId: string) {
    const account = state.accounts.get(userId);
    // Another device that is still connected keeps the person online.
    if (!account || socketsOf(userId).length > 0) return;
    clearTimeout(leaving.get(userId));
    const timer = setTimeout(() => {
      leaving.delete(userId);
      for (const listener of moved) listener(account, false);
    }, settings.offlineAfterMs);
    leaving.set(userId, timer);
  }

  io.on('connection', (socket) => {
    const { userId } = socket.data.session;
    socket.join(roomOf(userId));
    socket.onAny((event: string, payload: unknown) => {
      for (const listener of heard) listener({ userId, event, payload });
    });
    socket.on('disconnect', () => left(userId));
    arrived(socket);
  });

  return {
    /** To every connection of these people; each gets it once. */
    emit(userIds: Iterable<string>, event: string, payload?: unknown) {
      const rooms = [...new Set(userIds)].map(roomOf);
      // Without rooms, Socket.IO would send to every connection, so an empty list has to stop
      // here.
      if (rooms.length === 0) return;
      if (payload === undefined) io.to(rooms).emit(event);
      else io.to(rooms).emit(event, withNulls(payload, settings.nulls));
    },
    everyone(event: string, payload?: unknown) {
      if (payload === undefined) io.emit(event);
      else io.emit(event, withNulls(payload, settings.nulls));
    },
    isConnected: (userId: string) => socketsOf(userId).length > 0 || leaving.has(userId),
    isSessionConnected: (session: Session) =>
      socketsOf(session.userId).some((socket) => socket.data.session.id === session.id),
    /** Closes the transport, as a lost network does: the client connects again. */
    cut(userId: string) {
      for (const socket of socketsOf(userId)) socket.conn.close();
    },
    /** Signs a device out. Clients read a disconnect by the server as exactly that. */
    end(session: Session) {
      // The token goes first, so that a client which connects again at once is turned away.
      state.sessions.delete(session.token);
      for (const socket of socketsOf(session.userId)) {
        if (socket.data.session.id === session.id) socket.disconnect();
      }
      for (const listener of ended) listener(session);
    },
    connections: () => [...io.of('/').sockets.values()].map(({ data }) => data as Data),
    onHeard: (listener: (event: ClientEvent) => void) => heard.push(listener),
    onMoved: (listener: (account: Account, connected: boolean) => void) => moved.push(listener),
    /** A device was signed out. */
    onEnded: (listener: (session: Session) => void) => ended.push(listener),
    async close() {
      await io.close();
      // Cleared after the sockets are closed, because their disconnects start new timers.
      for (const timer of leaving.values()) clearTimeout(timer);
    },
  };
}
