/*
 * Plays the native side of React Native for the code in `world`. React builds plain nodes through
 * the functions installed there, and nothing of them is drawn until `completeRoot` hands over a
 * finished set. Drawing and changes past React both go through `show`, which makes the change at
 * once and lets the app hear of places, lists and focus a moment later, in one go for a burst of
 * changes. The rest works on the drawn nodes: it finds them by what they say or where they lie,
 * sends them touches and reads them out.
 */
import { blur, focus, focusNew, setText } from './keyboard';
import type { Offset } from './layout';
import { holdLists, scrollTo, settleLists, showField } from './lists';
import { boxOf, measureAgain, measuring, tellPlaces } from './places';
import { type Drawn, draw, drawn, latest, listeners, type Props, roots, send, wear } from './tree';
import { aside, world } from './world';

/** The native side of what is drawn, and what somebody does with it. */

/** React Native takes a property away by setting it to null. */
function withoutNull(props: Props): Props {
  // Works in place, and undefined goes as well as null.
  for (const name in props) if (props[name] == null) delete props[name];
  return props;
}
/**
 * The spread copies first, so the node that is cloned keeps its own props. `{ a: 1, b: 2 }`
 * changed by `{ b: null }` gives `{ a: 1 }`.
 */
const changed = (props: Props, change: Props) => withoutNull({ ...props, ...change });

/** Answers nothing to what it doesn't know. */
export const knowing = (known: object) =>
  new Proxy(known, {
    // Symbols are looked up as they are, since the language itself asks for some and would take a
    // made-up function for a real answer.
    get: (_, name) => (name in known || typeof name === 'symbol' ? Reflect.get(known, name) : () => ({})),
  });

let changedAt = 0;
/** How long nothing has changed. */
export const stillFor = () => performance.now() - changedAt;
let isSettled = true;

/** The app hears where things stand once they are shown. */
function settle() {
  // Comes first, so that a change made by the steps below gets a settling of its own.
  isSettled = true;
  tellPlaces();
  settleLists();
  focusNew();
  showField();
}

function show(change: () => void) {
  aside(() => {
    holdLists();
    change();
    measureAgain();
  });
  changedAt = performance.now();
  // Later changes don't push the timer back: those at 0, 2 and 4 ms are all told at about 5 ms.
  if (isSettled) setTimeout(aside, 5, settle);
  isSettled = false;
}

/** Changes a view past React, as animations do. */
export const move = (node: Drawn, props: Props) => show(() => wear(node, props));

// biome-ignore lint/suspicious/noExplicitAny: each takes something else
const COMMANDS: Record<string, (node: Drawn, ...args: any[]) => void> = {
  focus,
  blur,
  scrollTo: (list, x, y) => scrollTo(list, { x, y }),
  scrollToEnd: (list) => scrollTo(list, { x: Infinity, y: Infinity }),
  setTextAndSelection(field, _event, text) {
    if (text != null) setText(field, text);
  },
};
/**
 * Runs after the call that asked for it, so the node may have been drawn again or be gone. It is
 * looked up anew by its tag; a view that is gone and a name that isn't in COMMANDS are passed
 * over.
 */
export function command(node: Drawn, name: string, args: unknown[]) {
  const now = latest(node);
  if (now) COMMANDS[name]?.(now, ...args);
}

Object.assign(world, {
  nativeFabricUIManager: knowing({
    ...measuring,
    createNode: (tag: number, type: string, _root: number, props: Props | null, handle: object): Drawn => ({
      tag,
      type,
      props: withoutNull(props ?? {}),
      handle,
      children: [],
      REANIMATED_MAGIC_KEY: true,
    }),
    cloneNode: (node: Drawn) => ({ ...node }),
    cloneNodeWithNewChildren: (node: Drawn, children: Drawn[] = []) => ({ ...node, children }),
    cloneNodeWithNewProps: (node: Drawn, change: Props) => ({ ...node, props: changed(node.props, change) }),
    // Comes with children and props or with props alone. In the second case the children start
    // empty and are appended afterwards.
    cloneNodeWithNewChildrenAndProps: (node: Drawn, ...given: [Drawn[], Props] | [Props]) => {
      const [children, change] = given.length === 2 ? given : [[], given[0]];
      return { ...node, children, props: changed(node.props, change) };
    },
    createChildSet: () => [],
    appendChild(parent: Drawn, child: Drawn) {
      parent.children.push(child);
      return parent;
    },
    appendChildToSet: (set: Drawn[], child: Drawn) => void set.push(child),
    // The set replaces the whole tree, whichever root it was made for.
    completeRoot: (_root: number, set: Drawn[]) => show(() => draw(set)),
    setNativeProps: move,
    dispatchCommand: (node: Drawn, name: string, args: unknown[]) =>
      void setImmediate(command, node, name, args),
    registerEventHandler(handler: (handle: object | null, type: string, event: object) => void) {
      listeners.push(({ handle }, type, event) => handler(handle, type, event));
    },
    unstable_DiscreteEventPriority: 2,
    unstable_ContinuousEventPriority: 8,
    unstable_DefaultEventPriority: 32,
    unstable_IdleEventPriority: 268435456,
    unstable_getCurrentEventPriority: () => 32,
  }),
  __nativeComponentRegistry__hasComponent: () => true,
  RN$LegacyInterop_UIManager_getConstants: () => ({}),
  RN$LegacyInterop_UIManager_getDefaultEventTypes: () => ({
    bubblingEventTypes: {},
    directEventTypes: {},
  }),
  RN$LegacyInterop_UIManager_getConstantsForViewManager: (name: string) => ({
    uiViewClassName: name,
    NativeProps: {},
  }),
});

const addText = (text: string, { type, props, children }: Drawn): string =>
  type === 'RCTRawText' ? text + props.text : children.reduce(addText, text);
const textOf = (node: Drawn) => addText('', node);
/**
 * An empty text falls through to the placeholder, but an empty label counts as a name.
 */
const nameOf = (node: Drawn) =>
  String(node.props.accessibilityLabel ?? (textOf(node) || node.props.placeholder));

/** The button or field in front whose name begins so. */
export function findButton(name: string) {
  // The name is read as a pattern, so signs such as `?` or `(` have to be escaped by the caller.
  const isNamed = new RegExp(`^${name}`);
  return drawn().findLast((node) => node.props.onClick && isNamed.test(nameOf(node)));
}

/** The text in front that begins so. */
export const findText = (text: string) =>
  drawn().findLast((node) => node.type === 'RCTText' && textOf(node).startsWith(text));

export function middleOf(node: Drawn) {
  const { x, y, width, height } = boxOf(node);
  return { x: x + width / 2, y: y + height / 2 };
}

/** The button or field that a finger meets there. */
export const buttonAt = ({ x, y }: Offset) =>
  drawn().findLast((node) => {
    const box = boxOf(node);
    // The right and lower edges don't belong to the box: of two buttons at 0–50 and 50–100, x = 50
    // meets only the second.
    const isWithin = x >= box.x && y >= box.y && x < box.x + box.width && y < box.y + box.height;
    return isWithin && node.props.onClick;
  });

export function touch(
  button: Drawn,
  isDown: boolean,
  isTaken = false,
  { x, y } = middleOf(button),
  timestamp = performance.now(),
) {
  const box = boxOf(button);
  const at = { pageX: x, pageY: y, locationX: x - box.x, locationY: y - box.y };
  const finger = { identifier: 0, target: button.tag, timestamp, ...at };
  // A lifted finger is no longer among `touches`, but still among `changedTouches`.
  const touches = { touches: isDown ? [finger] : [], changedTouches: [finger] };
  const event = isDown ? 'topTouchStart' : isTaken ? 'topTouchCancel' : 'topTouchEnd';
  send(button, event, { ...finger, ...touches });
}

export function tap(button: Drawn, at?: Offset, time?: number) {
  touch(button, true, false, at, time);
  touch(button, false, false, at, time);
}

/** All that can be read or heard on the screen. */
export function texts(skips = (_: Drawn) => false) {
  const said: string[] = [];
  const say = (text?: string) => text && said.push(text);
  const read = (node: Drawn) => {
    const { type, props, children } = node;
    if (skips(node)) return;
    say(type === 'RTCVideoView' ? '<video>' : (props.accessibilityLabel ?? props.placeholder));
    // A text is said as a whole, with the texts nested in it, so its children aren't visited
    // again.
    if (type === 'RCTText') say(textOf(node));
    else children.forEach(read);
  };
  roots().forEach(read);
  return said.join(' ');
}
