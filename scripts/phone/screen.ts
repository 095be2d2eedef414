import { world } from './world';

/** The native side of what is drawn: it keeps the tree, and tells sizes that might be. */

type Props = Record<string, unknown>;
export type Drawn = { tag: number; type: string; props: Props; handle: object | null; children: Drawn[] };
type Measured = (...box: number[]) => void;

export const [WIDTH, HEIGHT] = [360, 760];
const INSETS = { top: 24, bottom: 24, left: 0, right: 0 };

let tree: Drawn[] = [];
let dispatch: (handle: object | null, type: string, event: object) => void;
const laidOut = new WeakSet<object>();

function sizeOf({ type, props: { width, height, flex } }: Drawn): [number, number] {
  if (/ScrollView/.test(type) || flex === 1) return [WIDTH, HEIGHT];
  return [Number(width) || WIDTH, Number(height) || (flex ? HEIGHT : 64)];
}

export const measuring = {
  measure: (node: Drawn, tell: Measured) => tell(0, 0, ...sizeOf(node), 0, 0),
  measureInWindow: (node: Drawn, tell: Measured) => tell(0, 0, ...sizeOf(node)),
  measureLayout: (node: Drawn, _in: Drawn, _failed: unknown, tell: Measured) => tell(0, 0, ...sizeOf(node)),
  getBoundingClientRect: (node: Drawn) => [0, 0, ...sizeOf(node)],
};

/** Everything on the screen, from back to front. */
export const drawn = (nodes = tree): Drawn[] => nodes.flatMap((node) => [node, ...drawn(node.children)]);

const send = (node: Drawn, type: string, event: object = {}) =>
  dispatch(node.handle, type, { target: node.tag, ...event });

function layOut(nodes: Drawn[]) {
  if (nodes !== tree) return;
  for (const node of drawn()) {
    const { type, props, handle } = node;
    const isFrame = type === 'RNCSafeAreaProvider';
    if (!handle || laidOut.has(handle) || !(props.onLayout || isFrame)) continue;
    laidOut.add(handle);
    const [width, height] = sizeOf(node);
    if (props.onLayout) send(node, 'topLayout', { layout: { x: 0, y: 0, width, height } });
    const frame = { x: 0, y: 0, width: WIDTH, height: HEIGHT };
    if (isFrame) send(node, 'topInsetsChange', { insets: INSETS, frame });
  }
}

/** React Native takes a property away by setting it to null. */
const changed = (props: Props, change: Props): Props =>
  Object.fromEntries(Object.entries({ ...props, ...change }).filter(([, value]) => value != null));

/** Answers nothing to what it doesn't know. */
export const knowing = (known: object) =>
  new Proxy(known, {
    get: (_, name) => (name in known || typeof name === 'symbol' ? Reflect.get(known, name) : () => ({})),
  });

Object.assign(world, {
  nativeFabricUIManager: knowing({
    ...measuring,
    createNode: (tag: number, type: string, _root: number, props: Props, handle: object): Drawn => ({
      tag,
      type,
      props: changed({}, props),
      handle,
      children: [],
    }),
    cloneNode: (node: Drawn) => ({ ...node }),
    cloneNodeWithNewChildren: (node: Drawn, children: Drawn[] = []) => ({ ...node, children }),
    cloneNodeWithNewProps: (node: Drawn, change: Props) => ({ ...node, props: changed(node.props, change) }),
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
    completeRoot(_root: number, set: Drawn[]) {
      tree = set;
      setTimeout(layOut, 5, set);
    },
    registerEventHandler(handler: typeof dispatch) {
      dispatch = handler;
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

const textOf = ({ type, props, children }: Drawn): string =>
  type === 'RCTRawText' ? String(props.text) : children.map(textOf).join('');

/** The button in front whose name begins so. */
export function findButton(name: string) {
  const isNamed = new RegExp(`^${name}`);
  return drawn().findLast(
    (node) => node.props.onClick && isNamed.test(String(node.props.accessibilityLabel ?? textOf(node))),
  );
}

/** As a screen reader does it. */
export const click = (button: Drawn) => send(button, 'topClick');

export function touch(button: Drawn, isDown: boolean) {
  const finger = { identifier: 0, target: button.tag, pageX: 0, pageY: 0, timestamp: performance.now() };
  const touches = { touches: isDown ? [finger] : [], changedTouches: [finger] };
  send(button, isDown ? 'topTouchStart' : 'topTouchEnd', { ...finger, ...touches });
}

function read(node: Drawn): unknown[] {
  const { type, props, children } = node;
  const told = type === 'RTCVideoView' ? '<video>' : (props.accessibilityLabel ?? props.placeholder);
  return [told, ...(type === 'RCTText' ? [textOf(node)] : children.flatMap(read))];
}

/** All that can be read or heard on the screen. */
export const texts = () => tree.flatMap(read).filter(Boolean).join(' ');
