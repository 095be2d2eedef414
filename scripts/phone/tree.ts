import type { Offset } from './layout';

/** What the app has drawn, as its native side keeps it. */

// biome-ignore lint/suspicious/noExplicitAny: React Native sends every kind of value
export type Props = Record<string, any>;
export type Drawn = {
  tag: number;
  type: string;
  props: Props;
  handle: object | null;
  children: Drawn[];
  /** Tells React Native's helpers not to look into it. */
  REANIMATED_MAGIC_KEY: true;
};
export const isField = ({ type }: Drawn) => type === 'AndroidTextInput';
export const isText = (node: Drawn) => node.type === 'RCTText' || isField(node);
export const isArt = ({ type }: Drawn) => type === 'RNSVGSvgViewAndroid';
export const isList = ({ type }: Drawn) => type.endsWith('ScrollView');

type Hear = (node: Drawn, type: string, event: object) => void;

let tree: Drawn[] = [];
/** All of it, from back to front. */
let all: Drawn[] = [];
const parents = new Map<number, Drawn>();
/** What was set past React, as moving things are. It stays whatever React draws next. */
const worn = new Map<number, Props>();

export const roots = () => tree;
export const drawn = (): readonly Drawn[] => all;
/** A view may have been drawn again since. */
export const latest = ({ tag }: { tag: number }) => all.find((node) => node.tag === tag);

/** A view and those that it stands in, from the inside out. */
export function around(node: Drawn): Drawn[] {
  const found: Drawn[] = [];
  for (let at: Drawn | undefined = node; at; at = parents.get(at.tag)) found.push(at);
  return found;
}

function dress(node: Drawn) {
  if (worn.has(node.tag)) node.props = { ...node.props, ...worn.get(node.tag) };
  all.push(node);
  for (const child of node.children) {
    parents.set(child.tag, node);
    dress(child);
  }
}

export function draw(set: Drawn[]) {
  tree = set;
  all = [];
  for (const node of tree) dress(node);
}

export function wear(view: Drawn, props: Props) {
  worn.set(view.tag, { ...worn.get(view.tag), ...props });
  const node = latest(view);
  if (node) node.props = { ...node.props, ...props };
}

/** Who hears what happens to views: first of all React. */
export const listeners: Hear[] = [];

export function send(node: Drawn, type: string, event: object = {}) {
  for (const hear of listeners) hear(node, type, { target: node.tag, ...event });
}

/** How far each list is scrolled. */
export const offsets = new Map<number, Offset>();
