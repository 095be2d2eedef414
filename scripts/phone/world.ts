import vm from 'node:vm';

/** What the app's code runs in: what the phone's engine and React Native's host offer, and no more. */
const context = vm.createContext({});
export const world: Record<string, unknown> = vm.runInContext('globalThis', context);
export const run = (code: string, filename: string) => vm.runInContext(code, context, { filename });

type Work = (...args: unknown[]) => void;

/** What a phone does in threads of its own. It isn't the app's work where that is measured. */
export const { aside = (work: () => void) => work() } = (world.host ?? {}) as {
  aside?: (work: () => void) => void;
};

/** What waits while the phone holds the language's timers; null while they run. */
let held: (() => void)[] | null = null;

export const holdTimers = () => {
  held = [];
};

export function letTimersGo() {
  const late = held ?? [];
  held = null;
  for (const work of late) work();
}

const timer =
  (start: typeof setTimeout | typeof setInterval) =>
  (work: Work, ms?: number, ...args: unknown[]) =>
    Number(start(() => (held ? held.push(() => work(...args)) : work(...args)), ms).unref());
const later = timer(setTimeout);

type Listener = { emit: (name: string, event?: object) => void };
const callable: Record<string, () => unknown> = {};
/** What the app lets the phone call. */
export const appModule = <T>(name: string) => callable[name]?.() as T;
export const emit = (name: string, event?: object) =>
  appModule<Listener>('RCTDeviceEventEmitter').emit(name, event);

/** What the app reported as going wrong. */
export const errors: string[] = [];
// The last one: a call that ends as its camera is turned on hears of no picture any more.
const HARMLESS = /feature flag|set polyfill|could not determine track dimensions/;

type Task = { work: ((late: boolean) => unknown) | null };

const scheduler = {
  unstable_scheduleCallback(_priority: number, work: Task['work']) {
    const task: Task = { work };
    const go = () => {
      const more = task.work?.(false);
      if (typeof more !== 'function') return;
      task.work = more as Task['work'];
      setImmediate(go);
    };
    setImmediate(go);
    return task;
  },
  unstable_cancelCallback(task?: Task) {
    if (task) task.work = null;
  },
  unstable_shouldYield: () => false,
  unstable_requestPaint() {},
  unstable_now: () => performance.now(),
  unstable_getCurrentPriorityLevel: () => 3,
  unstable_ImmediatePriority: 1,
  unstable_UserBlockingPriority: 2,
  unstable_NormalPriority: 3,
  unstable_LowPriority: 4,
  unstable_IdlePriority: 5,
};

// The phone's engine has one of its own, which can't be replaced.
world.HermesInternal ??= {
  hasPromise: () => true,
  useEngineQueue: () => true,
  enablePromiseRejectionTracker() {},
  getRuntimeProperties: () => ({}),
};
for (const name of ['console', 'WebAssembly', 'SharedArrayBuffer']) delete world[name];
Object.assign(world, {
  setTimeout: later,
  setInterval: timer(setInterval),
  setImmediate: (work: Work, ...args: unknown[]) => void setImmediate(work, ...args),
  clearTimeout,
  clearInterval,
  clearImmediate,
  requestAnimationFrame: (draw: Work) => later(() => draw(performance.now()), 16),
  cancelAnimationFrame: clearTimeout,
  TextEncoder,
  btoa,
  atob,
  RN$Bridgeless: true,
  RN$registerCallableModule(name: string, get: () => unknown) {
    callable[name] = get;
  },
  nativePerformanceNow: () => performance.now(),
  nativeLoggingHook(text: string, level: number) {
    if (level >= 3 && !HARMLESS.test(text)) errors.push(text);
  },
  nativeRuntimeScheduler: scheduler,
});
