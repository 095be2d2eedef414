/*
 * Gives the app native modules for requests and sockets that only pass messages to the parent and
 * back. A request waits in a map under its id until `fetched` or `cancel` settles it; a socket
 * keeps nothing here, and what comes for it goes on as an event.
 */
import { emit, world } from '../../phone/world';
import { on, tell } from './host';

/** The native side of the app's own `fetch` and `WebSocket`, which the parent carries out. */

type Reply = { id: number; status: number; headers: [string, string][]; error?: string };

class NativeResponse {
  reply: Reply = { id: 0, status: 0, headers: [] };
  said = '';
  get status() {
    return this.reply.status;
  }
  get _rawHeaders() {
    return this.reply.headers;
  }
  addListener() {
    return { remove() {} };
  }
  async text() {
    return this.said;
  }
}

const waiting = new Map<number, (reply: Reply, body: string) => void>();
let last = 0;
on<Reply>('fetched', (reply, body) => {
  // A reply that comes after its request was canceled finds nobody waiting, and is dropped.
  waiting.get(reply.id)?.(reply, body);
  waiting.delete(reply.id);
});

class NativeRequest {
  private id = ++last;
  constructor(private response: NativeResponse) {}
  start(url: string, init: object, body: Uint8Array | null) {
    return new Promise<void>((resolve, reject) => {
      // Noted before `fetch` is told, so no reply can come too early. The response is filled
      // before the promise settles, as its status and headers are read from then on.
      waiting.set(this.id, (reply, said) => {
        Object.assign(this.response, { reply, said });
        if (reply.error) reject(new Error(reply.error));
        else resolve();
      });
      const bytes = body && Array.from(body, (byte) => String.fromCharCode(byte)).join('');
      tell('fetch', { id: this.id, url, init, hasBody: !!body }, bytes ?? '');
    });
  }
  cancel() {
    tell('cancel', { id: this.id });
    // Rejects at once, without waiting for the parent to answer.
    waiting.get(this.id)?.({ id: this.id, status: 0, headers: [], error: 'canceled' }, '');
    waiting.delete(this.id);
  }
}

const webSockets = {
  getConstants: () => ({}),
  connect(url: string, protocols: string[] | null, _: object, id: number) {
    tell('socket', { id, url, protocols });
  },
  send: (text: string, id: number) => tell('socket', { id, type: 'text' }, text),
  sendBinary: (base64: string, id: number) => tell('socket', { id, type: 'binary' }, base64),
  close: (code: number, reason: string, id: number) => tell('socket', { id, close: code, reason }),
  ping() {},
  addListener() {},
  removeListeners() {},
};

on<{ name: string; id: number }>('socket', ({ name, ...event }, data) => {
  emit(name, name === 'websocketMessage' ? { ...event, data } : event);
});

/** Puts them in front of the other native modules. */
export function installNetwork() {
  const modules = world.__turboModuleProxy as (name: string) => unknown;
  const expo = world.expo as { modules: object };
  // Nothing is switched on or off.
  const flags = new Proxy({}, { get: () => () => undefined });
  const own: Record<string, object> = {
    WebSocketModule: webSockets,
    NativeReactNativeFeatureFlagsCxx: flags,
  };
  // Names that aren't its own go on to the proxy that stood here before.
  world.__turboModuleProxy = (name: string) => own[name] ?? modules(name);
  expo.modules = new Proxy(expo.modules, {
    get: (others, name) =>
      name === 'ExpoFetchModule' ? { NativeRequest, NativeResponse } : Reflect.get(others, name),
  });
}
