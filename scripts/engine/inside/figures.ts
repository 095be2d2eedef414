import { wait } from '@/core/wait';
import { openLink, until } from '../../phone/app';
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
/** Called when something was drawn. */
let hear = () => {};

type Work = (...args: unknown[]) => unknown;

/** Takes part in what the app asks of its native side, where each event is a task of its own. */
export function watch() {
  const native = world.nativeFabricUIManager as Record<string, Work>;
  const { createNode, completeRoot, registerEventHandler } = native;
  native.createNode = (...args) => {
    views.made++;
    return createNode?.(...args);
  };
  native.completeRoot = (...args) => {
    completeRoot?.(...args);
    hear();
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

export async function act(step: Step): Promise<Figure> {
  const { until: text = '', ms = 500 } = step;
  const before = views.made;
  let [shown, longest] = [0, 0];
  host.spent();
  // A task of its own, so that it's counted.
  await wait(0);
  hear = () => {
    if (views.made === before) return;
    hear = () => {};
    [shown] = host.spent();
  };
  await start(step);
  const isThere = await until(() => host.aside(() => !text || new RegExp(text).test(texts())), 60_000);
  const at = Date.now();
  const [there, first] = host.spent();
  await wait(ms);
  longest = Math.max(first, host.spent()[1]);
  return { isThere, shown, there: shown + there, longest, views: views.made - before, at };
}
