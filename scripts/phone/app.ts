import { execFileSync } from 'node:child_process';
import { mkdtempSync, readdirSync, readFileSync, rmSync } from 'node:fs';
import { tmpdir } from 'node:os';
import { join } from 'node:path';
import WebSocket from 'ws';
import { wait } from '@/core/wait';
import { control } from '../../test/control';
import { swipe } from './gestures';
import { fieldInUse, type } from './keyboard';
import { loadLayout } from './layout';
import './motion';
import { reveal } from './lists';
import { left, secrets } from './natives';
import { boxOf } from './places';
import { findButton, tap, touch } from './screen';
import { drawn, isList } from './tree';
import { appModule, emit, holdTimers, letTimersGo, run, world } from './world';

type Session = { token: string; user: object };
type Registry = { runApplication: (name: string, settings: object) => void };

/** The app's open connections. */
export const sockets = new Set<WebSocket>();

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

const passFetch = (url: string, { signal: _, ...call }: RequestInit = {}) => fetch(url, call);

/** Stands in the bundle for the service's address: the same every time, so that most of the last build can be kept. */
const SERVER = 'http://quivel.test';

function buildBundle() {
  const folder = mkdtempSync(join(tmpdir(), 'quivel-phone-'));
  const build = ['expo', 'export', '-p', 'android', '--no-bytecode', '--no-minify', '--output-dir', folder];
  try {
    execFileSync('npx', build, { env: { ...process.env, EXPO_PUBLIC_SERVER_URL: SERVER }, stdio: 'pipe' });
    const scripts = join(folder, '_expo/static/js/android');
    return readdirSync(scripts)
      .map((name) => readFileSync(join(scripts, name), 'utf8'))
      .join('\n');
  } finally {
    rmSync(folder, { recursive: true });
  }
}

/** Builds the app and starts it with somebody signed in. */
export async function startApp(address: string, username: string) {
  const { token, user } = await control<Session>(address, 'session', { username });
  Object.assign(secrets, { 'session.token': token, 'session.user': JSON.stringify(user) });
  // A phone reports a part that can't be loaded, and goes on. Here that's thrown.
  const guard = 'function guardedLoadModule(moduleId, module) {';
  const code = buildBundle()
    .replaceAll(SERVER, address)
    .replace(guard, `${guard} return loadModuleImplementation(moduleId, module);`)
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

export async function until(look: () => unknown, ms = 5000) {
  const end = Date.now() + ms;
  while (!look() && Date.now() < end) await wait(60);
  return !!look();
}

export const openLink = (path: string) => emit('url', { url: `quivel:/${path}` });

/** Leaves whatever is open, and comes to where the app begins. */
export async function startOver() {
  for (const name of ['(Hang up|Leave call|Leave Workshop)$', 'Got it']) {
    const button = findButton(name);
    if (button) tap(button);
  }
  left.app = false;
  for (let presses = 0; !left.app && presses < 20; presses++) {
    await wait(150);
    emit('hardwareBackPress');
  }
}

/** What isn't in sight yet may stand further down in the list in front. */
async function untilButton(name: string) {
  for (let looks = 0; looks < 5 && !(await until(() => findButton(name), 1200)); looks++) {
    const list = drawn().findLast((node) => isList(node) && boxOf(node).height > 200);
    if (list) swipe(list, { x: 0, y: -400 });
  }
  const found = findButton(name);
  if (found) reveal(found);
  // It may go again with the screen before, or one of that name may come in front of it.
  await wait(300);
  return findButton(name);
}

export async function hold(name: string) {
  const button = await untilButton(name);
  if (!button) return false;
  touch(button, true);
  await wait(700);
  touch(button, false);
  return true;
}

/** False when there is no such button. */
export async function press(name: string) {
  const button = await untilButton(name);
  // A message, which only a browser's keys press.
  if (button?.props.role === 'group') return hold(name);
  if (button) tap(button);
  return !!button;
}

/** Writes into a field, in place of what stands there. False when there is no such field. */
export async function write(name: string, text: string) {
  const field = await untilButton(name);
  if (!field) return false;
  tap(field);
  const isInUse = await until(() => fieldInUse()?.tag === field.tag);
  if (isInUse) type(text);
  return isInUse;
}

/** The app is out of sight, and the phone holds the language's timers. */
export function leave() {
  emit('appStateDidChange', { app_state: 'background' });
  holdTimers();
}

export function comeBack() {
  letTimersGo();
  emit('appStateDidChange', { app_state: 'active' });
}
