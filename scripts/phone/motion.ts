/*
 * Runs animation code in a second global, `mover`, next to the app's `world`, and carries values
 * between the two. What crosses is wrapped in a `Handed`, whose `to(engine)` builds the value for
 * the engine that asks. The app's side creates such work and schedules it through `worklets`; it
 * then runs in `mover`, which changes views through `_updateProps` and calls back through
 * `_scheduleRemoteFunctionOnJS`. Events of the tree reach `mover` through `ears`. Both globals are
 * filled at the end, once the tables they share exist.
 */
import vm from 'node:vm';
import { boxOf } from './places';
import { command, knowing, move } from './screen';
import { type Drawn, listeners, type Props } from './tree';
import { errors, world } from './world';

/**
 * The phone's second engine: it moves things and follows fingers while the app's own is busy. Functions get there as
 * text, with copies of what they use. Whatever wasn't written for it can't be called there.
 */

type Engine = Props;
/**
 * The inner global brings its own `Object`, `Array`, `Map` and `Error`, so values for it are built
 * with its constructors, not with the ones here.
 */
const mover: Engine = vm.runInContext('globalThis', vm.createContext({}));

/** What one engine hands to the other, which makes a copy of its own. */
class Handed {
  __serializableRef = true;
  constructor(readonly to: (engine: Engine) => unknown) {}
}
type Members = Record<string, Handed>;

/**
 * Both engines get the very same value, which suits primitives and objects that are meant to be
 * shared.
 */
const asIs = (value?: unknown) => new Handed(() => value);
/**
 * Members are resolved one by one for the engine that asks, so nested ones are copied too. Each
 * call makes a new object; whoever needs the same one again goes through `kept`.
 */
const copy = (engine: Engine, members: Members): Engine =>
  engine.Object.fromEntries(Object.entries(members).map(([name, member]) => [name, member.to(engine)]));
const object = (members: Members) => new Handed((engine) => copy(engine, members));
/**
 * A missing item stays in its place as undefined, so positions don't shift.
 */
const list = (items: (Handed | undefined)[]) =>
  new Handed((engine) => engine.Array.from(items, (item?: Handed) => item?.to(engine)));

/** Made once in each engine, as it keeps something from call to call. */
function kept(make: (engine: Engine) => unknown) {
  const made = new Map<Engine, unknown>();
  return new Handed((engine) => {
    // Asks with `has`, so a result of undefined also counts as made. It's stored only after `make`
    // returns: `make` must not ask for the same value in the same engine, or it would never end.
    if (!made.has(engine)) made.set(engine, make(engine));
    return made.get(engine);
  });
}

/** A function that was written for both engines. */
const worklet = (members: Members) =>
  kept((engine) => {
    const own = copy(engine, members);
    // Evaluated inside the engine, the text sees that engine's globals. The brackets turn a
    // function's text into an expression, and the line break keeps a comment at its end from
    // swallowing the closing one. Worklets find what they captured, and themselves as `_recur`,
    // under `this`.
    own._recur = engine.eval(`(${own.__initData.code}\n)`).bind(own);
    return own._recur;
  });

/** One that runs only in the app's own engine; the other can ask for that. */
function remote(call: (...args: unknown[]) => unknown) {
  // The app's engine gets the original function back. The other gets one that throws when called,
  // but carries this `Handed` along, with which the call can be scheduled here.
  const handed: Handed = new Handed((engine) => {
    if (engine === world) return call;
    const refuse = () => {
      throw new Error(`"${call.name}" was written for the app's own engine.`);
    };
    return Object.assign(refuse, { __remoteFunction: handed });
  });
  return handed;
}

/** A value that lives in the second engine, and is asked for from the first. */
function shareable(_home: number, first: Handed, _now: boolean, atHome: Handed, abroad: Handed) {
  // Built at the first request, then kept, so whoever asks in the second engine shares one state.
  const home = kept(() => {
    const made = copy(mover, { isHost: asIs(true), __shareableRef: asIs(true), value: first });
    return (atHome.to(mover) as (value: Engine) => unknown)(made);
  });
  // Outside of `mover` there is only a guest, which gets `handed` to refer to the value at home.
  const handed: Handed = new Handed((engine) =>
    engine === mover ? home.to(mover) : engine.__shareableGuestUnpacker(2, handed, abroad.to(engine)),
  );
  return handed;
}

/**
 * Runs at once and lets errors through to the caller; only `runLater` puts `attempt` around it.
 */
const run = (work: Handed, ...args: unknown[]) =>
  (work.to(mover) as (...args: unknown[]) => unknown)(...args);
/**
 * The work has to return a `Handed` itself, as its result is unpacked for the app's engine.
 */
const runNow = (work: Handed) => (run(work) as Handed).to(world);

/** Over an error here, a phone closes the app. */
function attempt(work: () => void) {
  try {
    work();
  } catch (error) {
    errors.push(`While something moved: ${(error as Error).stack}`);
  }
}
/**
 * The caller goes on first. Immediates run in the order they were queued, so scheduled work keeps
 * its order.
 */
const runLater = (work: Handed, ...args: unknown[]) => void setImmediate(attempt, () => run(work, ...args));

const flags = { getStaticFeatureFlag: () => false, setDynamicFeatureFlag() {} };

const worklets = {
  ...flags,
  createSerializable: asIs,
  createSerializableString: asIs,
  createSerializableNumber: asIs,
  createSerializableBoolean: asIs,
  createSerializableUndefined: () => asIs(),
  createSerializableNull: () => asIs(null),
  createSerializableHostObject: asIs,
  createSerializableObject: object,
  createSerializableArray: list,
  createSerializableSet: (values: Handed[]) =>
    new Handed((engine) => new engine.Set(values.map((value) => value.to(engine)))),
  // Keys and values are paired by position: keys a, b and values 1, 2 give a → 1, b → 2.
  createSerializableMap: (keys: Handed[], values: Handed[]) =>
    new Handed((engine) => new engine.Map(keys.map((key, at) => [key.to(engine), values[at]?.to(engine)]))),
  // `__init` runs once per engine, and later requests get that same object.
  createSerializableInitializer: (members: Members) => kept((engine) => copy(engine, members).__init()),
  createSerializableFunction: remote,
  createSerializableWorklet: worklet,
  createShareable: shareable,
  registerCustomSerializable() {},
  runOnUISync: runNow,
  scheduleOnUI: (work: Handed) => runLater(work),
  // There's only one second engine here, so the number doesn't matter.
  runOnRuntimeSyncWithId: (_engine: number, work: Handed) => runNow(work),
  scheduleOnRuntimeWithId: (_engine: number, work: Handed) => runLater(work),
  getUIRuntimeHolder: () => ({}),
  getUISchedulerHolder: () => ({}),
};

/** Who listens there to which event of which view. */
const ears = new Map<number, { ear: Handed; event: string; tag: number }>();
let ids = 0;

/**
 * A tag of -1 hears the event from any view: `onScroll` of view 7 reaches ears for 7 and for -1.
 * Each ear gets its own copy, parsed by `mover` so that it consists of that engine's objects;
 * functions and undefined members get lost on the way.
 */
export function tellMover({ tag }: Drawn, eventName: string, event: object) {
  for (const one of ears.values())
    if (one.event === eventName && (one.tag === tag || one.tag === -1))
      runLater(one.ear, performance.now(), mover.JSON.parse(JSON.stringify({ ...event, eventName })));
}

// The tree says `topScroll` where listeners registered for `onScroll`.
listeners.push((node, type, event) => tellMover(node, type.replace(/^top/, 'on'), event));

const animations = knowing({
  ...flags,
  getSettledUpdates: () => [],
  registerEventHandler(ear: Handed, event: string, tag: number) {
    // Counted up before use, so the first id is 1 and none is 0.
    ids++;
    ears.set(ids, { ear, event, tag });
    return ids;
  },
  unregisterEventHandler: (id: number) => void ears.delete(id),
});

type Change = { shadowNodeWrapper: Drawn; updates: Props };

Object.assign(mover, {
  global: mover,
  _WORKLET: true,
  __RUNTIME_KIND: 2,
  __DEV__: false,
  __workletsModuleProxy: worklets,
  __customSerializationRegistry: [],
  performance: { now: () => performance.now() },
  // Frames come 16 ms apart, and are told the time by the same clock as events and
  // `_getAnimationTimestamp`, so the differences between them make sense.
  requestAnimationFrame: (draw: (at: number) => void) =>
    void setTimeout(attempt, 16, () => draw(performance.now())),
  // Only worklets carry a hash; without one it's a plain object.
  _createSerializable: (value: Members & { __workletHash?: Handed }) =>
    value.__workletHash ? worklet(value) : object(value),
  _createSerializableString: asIs,
  _createSerializableNumber: asIs,
  _createSerializableBoolean: asIs,
  _createSerializableUndefined: () => asIs(),
  _createSerializableNull: () => asIs(null),
  _createSerializableHostObject: asIs,
  _createSerializableArray: list,
  // The way back: function and arguments are both unpacked for the app's engine, after the current
  // work is done.
  _scheduleRemoteFunctionOnJS: (call: Handed, args?: Handed) =>
    void setImmediate(() =>
      (call.to(world) as (...args: unknown[]) => void)(...((args?.to(world) ?? []) as [])),
    ),
  _updateProps(changes: Change[]) {
    for (const { shadowNodeWrapper, updates } of changes) move(shadowNodeWrapper, { ...updates });
  },
  _measure(node: Drawn) {
    // `x` and `y` are the place within the parent here, `pageX` and `pageY` the one on the screen,
    // hence the crossed names.
    const { left: x, top: y, width, height, x: pageX, y: pageY } = boxOf(node);
    return { x, y, width, height, pageX, pageY };
  },
  _dispatchCommand: command,
  _getAnimationTimestamp: () => performance.now(),
  _setGestureState() {},
});

// Both engines share `worklets`, but only the app's gets `animations`. With reduced motion,
// animations that heed the setting jump to their end.
Object.assign(world, {
  __RUNTIME_KIND: 1,
  _REANIMATED_IS_REDUCED_MOTION: true,
  __workletsModuleProxy: worklets,
  __reanimatedModuleProxy: animations,
});
