import { wait } from '@/core/wait';
import { openLink } from '../../phone/app';
import { scrollTo } from '../../phone/lists';
import { findButton, texts, touch } from '../../phone/screen';
import { type Drawn, drawn, isField, isList, send } from '../../phone/tree';
import { emit, world } from '../../phone/world';
import { host } from './host';

/** What the app's thread does for one thing that somebody does, in ms of the thread's own time. */
export type Figure = {
  isThere: boolean;
  /** Until something new is seen, and until it's all there. */
  shown: number;
  there: number;
  /** The longest piece of work once something is shown. */
  longest: number;
  /** How many were made. */
  views: number;
  /** When it was there. */
  at: number;
};

export type Step = {
  press?: string;
  link?: string;
  back?: true;
  type?: string;
  /** Scrolls the list in front by so many points. */
  scroll?: number;
  /** What is read then, as a pattern. */
  until?: string;
  /** How long to look at what follows. */
  ms?: number;
};

export const views = { made: 0 };
/** Called after each task that drew something: that's when a phone shows it. */
let look = () => {};

type Work = (...args: unknown[]) => unknown;

/** The engine's own, to clear up at once. */
declare const gc: () => void;

/** Takes part in what the app asks of its native side, where each event is a task of its own. */
export function watch() {
  const native = world.nativeFabricUIManager as Record<string, Work>;
  const { createNode, completeRoot, registerEventHandler } = native;
  native.createNode = (tag, type, root, props, handle) => {
    views.made++;
    return createNode?.(tag, type, root, props, handle);
  };
  native.completeRoot = (...args) => {
    completeRoot?.(...args);
    setImmediate(() => look());
  };
  native.registerEventHandler = (handler) =>
    registerEventHandler?.((...event: unknown[]) => void setImmediate(handler as Work, ...event));
}

let typed = 0;
let scrolled = 0;

/** Those in front come last, and a list has more in it than what else scrolls. */
const list = () => drawn().findLast((node) => isList(node) && sizeOf(node) > 100);
const sizeOf = (node: Drawn): number => node.children.reduce((all, child) => all + sizeOf(child), 1);

async function start({ press, link, back, type, scroll }: Step) {
  if (link) return openLink(link);
  if (back) return emit('hardwareBackPress');
  const node = host.aside(() =>
    press ? findButton(press) : type !== undefined ? drawn().findLast(isField) : scroll && list(),
  );
  if (!node) {
    if (press) throw new Error(`There is no button ${press}: ${texts().slice(0, 300)}`);
    return;
  }
  if (type !== undefined) return send(node, 'topChange', { text: type, eventCount: ++typed });
  if (scroll) {
    scrolled += scroll;
    return host.aside(() => scrollTo(node, { x: 0, y: scrolled }));
  }
  touch(node, true);
  await wait(70);
  touch(node, false);
}

/**
 * Other tabs stay drawn, and so does a list that doesn't know yet where its rows belong. What has yet to move in counts:
 * nothing moves here.
 */
const isHidden = ({ props: { opacity, transform, display, activityState } }: Drawn) =>
  (opacity === 0 && !transform) || display === 'none' || activityState === 0;

const LONGEST_WAIT_MS = 60_000;

/** Counts what the app does from `start` until a text is seen, or without one all that it does in the next `ms`. */
export async function measure(start: () => unknown, text = '', ms = 500): Promise<Figure> {
  const figure = { isThere: !text, shown: 0, there: 0, longest: 0, views: -views.made, at: 0 };
  let all = 0;
  look = () => {
    const [spent, longest] = host.spent();
    all += spent;
    figure.longest = Math.max(figure.longest, longest);
    if (figure.shown === 0 && views.made + figure.views > 0)
      Object.assign(figure, { shown: all, longest: 0 });
    if (figure.isThere || !host.aside(() => new RegExp(text).test(texts(isHidden)))) return;
    Object.assign(figure, { isThere: true, there: all, at: Date.now() });
  };
  // Half of what lies in the engine is the stand-ins', which a phone has outside of it. Without this, clearing it up
  // would fall into one figure and not into the next. What the app itself leaves meanwhile counts.
  host.aside(gc);
  host.spent();
  await start();
  const end = Date.now() + LONGEST_WAIT_MS;
  // It may have been there before, or come without being drawn anew.
  for (look(); !figure.isThere && Date.now() < end; look()) await wait(60);
  await wait(ms);
  look();
  if (!text) figure.there = all;
  figure.views += views.made;
  return figure;
}

export const act = (step: Step) => measure(() => start(step), step.until, step.ms);
