/*
 * Builds timers, a clock, a console and random ids from what the host offers. Every timer here
 * starts with the host's `startTimer` and is stopped by its number; an interval is a chain of
 * single timers, whose newest number is kept in a map under the first.
 */
import { host, tell } from './host';

/** What the stand-ins take from Node, given by the engine's host. */

type Work = (...args: unknown[]) => void;

class Timer {
  constructor(private id: number) {}
  unref() {
    return this;
  }
  /**
   * `Number(timer)` comes here, so a Timer and a bare number can both be handed in to be stopped.
   */
  valueOf() {
    return this.id;
  }
}

export const setTimeout = (work: Work, ms?: number, ...args: unknown[]) =>
  new Timer(host.startTimer(args.length > 0 ? () => work(...args) : work, ms));
export const clearTimeout = (timer?: Timer | number) => host.stopTimer(Number(timer));
export const setImmediate = (work: Work, ...args: unknown[]) => setTimeout(work, 0, ...args);
export const clearImmediate = clearTimeout;

const intervals = new Map<number, number>();
export function setInterval(work: Work, ms?: number, ...args: unknown[]) {
  const go = () => {
    // The next timer is noted before the work is done, so work that calls `clearInterval` on
    // itself stops it.
    intervals.set(id, host.startTimer(go, ms));
    work(...args);
  };
  const id = host.startTimer(go, ms);
  intervals.set(id, id);
  return new Timer(id);
}
export function clearInterval(timer?: Timer | number) {
  host.stopTimer(intervals.get(Number(timer)) ?? -1);
  intervals.delete(Number(timer));
}

export const { queueMicrotask } = host;
export const performance = { now: host.now };
export const console = {
  log: (...said: unknown[]) => tell('log', {}, said.map(String).join(' ')),
};

const hex = (digits: number) =>
  Array.from({ length: digits }, () => Math.floor(Math.random() * 16).toString(16)).join('');
export const randomUUID = () => `${hex(8)}-${hex(4)}-4${hex(3)}-a${hex(3)}-${hex(12)}`;

/** The app's own world is the engine's. */
export default { createContext() {}, runInContext: () => globalThis };
