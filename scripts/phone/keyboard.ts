import { HEIGHT, INSETS, WIDTH } from './device';
import { measureAgain } from './places';
import { type Drawn, drawn, latest, send } from './tree';
import { emit } from './world';

/** The field that is written in, and the phone's keyboard, which comes with it and lies over the app. */

/** Above the phone's own bar. */
const height = Math.min(250, HEIGHT * 0.4);
export const KEYBOARD = {
  x: 0,
  y: HEIGHT - INSETS.bottom - height,
  width: WIDTH,
  height: height + INSETS.bottom,
};

let field: Drawn | null = null;
let events = 0;

/** It takes its time to come and go. */
function tellKeyboard(name: string, screenY: number, height: number) {
  const endCoordinates = { screenX: 0, screenY, width: WIDTH, height };
  setTimeout(emit, 150, name, { endCoordinates, duration: 0, easing: 'keyboard' });
}

/** The keyboard goes with the field that it was there for. */
export function fieldInUse() {
  const found = field && latest(field);
  if (!found && field) close();
  return found;
}

function close() {
  field = null;
  tellKeyboard('keyboardDidHide', HEIGHT, 0);
}

export function focus(node: Drawn) {
  const before = fieldInUse();
  if (before?.tag === node.tag) return;
  if (before) send(before, 'topBlur');
  field = node;
  send(node, 'topFocus');
  if (!before) tellKeyboard('keyboardDidShow', KEYBOARD.y, height);
}

const seen = new Set<number>();

/** A field can ask for the keyboard as it comes. */
export function focusNew() {
  for (const node of drawn()) {
    if (!node.props.autoFocus || seen.has(node.tag)) continue;
    seen.add(node.tag);
    focus(node);
  }
}

export function blur(node: Drawn) {
  if (node.tag !== field?.tag) return;
  send(node, 'topBlur');
  close();
}

export function setText(node: Drawn, text: string) {
  node.props = { ...node.props, text };
  measureAgain();
}

/** Writes into the field in use, in place of what stands there. */
export function type(text: string) {
  const node = fieldInUse();
  if (!node) return;
  setText(node, text);
  events++;
  send(node, 'topChange', { text, eventCount: events });
  send(node, 'topSelectionChange', { selection: { start: text.length, end: text.length } });
}
