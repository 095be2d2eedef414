import WebSocket from 'ws';
import { control } from '../../test/control';
import { changes, sockets, until } from './app';
import { buildBundle, SERVER } from './bundle';
import { loadLayout } from './layout';
import './motion';
import { secrets } from './natives';
import { findButton } from './screen';
import { appModule, run, world } from './world';

type Session = { token: string; user: object };
type Registry = { runApplication: (name: string, settings: object) => void };

class Socket extends WebSocket {
  constructor(...where: ConstructorParameters<typeof WebSocket>) {
    super(...where);
    this.binaryType = 'arraybuffer';
    sockets.add(this);
    this.on('error', () => {}).on('close', () => sockets.delete(this));
  }

  /** What comes has to belong to the app's own world, which asks for its kind. */
  emit(name: string | symbol, ...[data, ...more]: unknown[]) {
    const own =
      data instanceof ArrayBuffer
        ? new (world.Uint8Array as typeof Uint8Array)(new Uint8Array(data)).buffer
        : data;
    return super.emit(name, own, ...more);
  }
}

function passFetch(url: string, { signal: _, ...call }: RequestInit = {}) {
  if (call.method && call.method !== 'GET') changes.push(`${call.method} ${new URL(url).pathname}`);
  return fetch(url, call);
}

/** Builds the app and starts it with somebody signed in. */
export async function startApp(address: string, username: string) {
  const { token, user } = await control<Session>(address, 'session', { username });
  Object.assign(secrets, { 'session.token': token, 'session.user': JSON.stringify(user) });
  const code = buildBundle()
    .code.replaceAll(SERVER, address)
    // React Native's own animations run in the app's engine, too, and no second one has to be played.
    .replaceAll('return config.useNativeDriver || false;', 'return false;');
  await loadLayout();
  // In place of React Native's own, whose native side would have to be played, too.
  Object.defineProperty(world, 'WebSocket', { value: Socket });
  run(code, 'bundle.js');
  Object.defineProperty(world, 'fetch', { value: passFetch });
  appModule<Registry>('AppRegistry').runApplication('main', { rootTag: 1, initialProps: {}, fabric: true });
  await until(() => findButton('Chats'), 30_000);
}
