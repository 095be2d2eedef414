import { wait } from '@/core/wait';
import { swipe } from './gestures';
import { fieldInUse, type } from './keyboard';
import { reveal } from './lists';
import { left } from './natives';
import { boxOf } from './places';
import { buttonAt, findButton, middleOf, tap, touch } from './screen';
import { drawn, isList } from './tree';
import { emit, holdTimers, letTimersGo } from './world';

/** The app's open connections. */
export const sockets = new Set<{ terminate: () => void }>();

/** What the app has asked the service to change. */
export const changes: string[] = [];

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
    const discard = findButton('Discard$');
    if (discard) tap(discard);
    else emit('hardwareBackPress');
  }
}

/** What isn't in sight yet may stand further down in the list in front. */
export async function scrollUntil(look: () => unknown) {
  for (let looks = 0; looks < 5 && !(await until(look, 1200)); looks++) {
    const list = drawn().findLast((node) => isList(node) && boxOf(node).height > 200);
    if (list) swipe(list, { x: 0, y: -400 });
  }
  return !!look();
}

async function untilButton(name: string) {
  await scrollUntil(() => findButton(name));
  const found = findButton(name);
  if (found) reveal(found);
  // It may go again with the screen before, or one of that name may come in front of it. And a finger that comes down
  // sooner where it just was taps twice.
  await wait(400);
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

/** Taps twice at one place, quickly by the time that the phone notes, however long the first one takes to bring something. */
export async function pressTwice(name: string) {
  const first = await untilButton(name);
  if (!first) return false;
  const at = middleOf(first);
  const time = performance.now();
  tap(first, at, time);
  const isAnother = await until(() => buttonAt(at) && buttonAt(at)?.tag !== first.tag);
  const second = buttonAt(at);
  if (second) tap(second, at, time + 120);
  return isAnother;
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
