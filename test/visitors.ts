/*
 * Talks to a local service over plain HTTP and bare sockets. All of it uses the one service that
 * start puts in a module variable, so start has to come first in each test; the hook below closes
 * that service, and the sockets, afterwards.
 */
import { io, type Socket } from 'socket.io-client';
import { type Options, startService } from '../service/service';

type Service = Awaited<ReturnType<typeof startService>>;

let service: Service;
const sockets: Socket[] = [];

export async function start(options: Options = {}) {
  service = await startService({ controls: true, ...options });
}

afterEach(async () => {
  // Sockets go first: a client that disconnects itself doesn't try again, while one whose service
  // vanished would keep reconnecting.
  for (const socket of sockets.splice(0)) socket.disconnect();
  await service.close();
});

/** Every method and path that the service answers clients. */
export const routes = () =>
  service.routes.filter(({ method, path }) => method !== 'ALL' && !/^\/(_controls|outside)/.test(path));

/** A plain call, without a client. Bytes go as they are, all else as JSON. */
export async function call(
  method: string,
  path: string,
  body?: unknown,
  token?: string,
  more: object | '' = {},
) {
  const isFile = body instanceof Uint8Array;
  const answer = await fetch(service.address + path, {
    method,
    headers: {
      ...(token && { Authorization: `Bearer ${token}` }),
      ...(body !== undefined && { 'Content-Type': isFile ? 'application/octet-stream' : 'application/json' }),
      ...more,
    },
    body: isFile ? Buffer.from(body) : body === undefined ? undefined : JSON.stringify(body),
  });
  const text = await answer.text();
  // An empty or plain text answer gives null for json, so reading a field of it throws.
  return { status: answer.status, text, json: /^[{[]/.test(text) ? JSON.parse(text) : null };
}

export async function signIn(username: string) {
  // The account must already exist with this password. A refused login has no user to read, so
  // signIn then throws.
  const form = { identifier: username, password: 'starlight1', deviceName: 'Test phone' };
  const { token, user } = (await call('POST', '/auth/login', form)).json;
  return {
    id: user.id as string,
    token: token as string,
    ask: async (method: string, path: string, body?: unknown, type?: string) =>
      call(method, path, body, token, type && { 'Content-Type': type }),
    /** The bare answer, for pictures and files. */
    fetch: (path: string, headers = {}) =>
      fetch(service.address + path, { headers: { Authorization: `Bearer ${token}`, ...headers } }),
  };
}

export function connect(auth: object) {
  // forceNew gives each call its own connection, so several people with different auth can be
  // connected to the same address at once.
  const socket = io(service.address, {
    transports: ['websocket'],
    auth,
    reconnectionDelay: 20,
    forceNew: true,
  });
  sockets.push(socket);
  return socket;
}

export const next = <T = unknown>(socket: Socket, event: string) =>
  new Promise<T>((heard) => {
    // Hears only what comes after this call, so ask for it before doing what causes the event.
    socket.once(event, heard);
  });

export type SignedIn = Awaited<ReturnType<typeof signIn>>;
