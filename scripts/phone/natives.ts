import { randomUUID } from 'node:crypto';
import { calls } from './calls';
import { HEIGHT, knowing, measuring, WIDTH } from './screen';
import { world } from './world';

/** The native modules of React Native, Expo and the app itself. What isn't described here answers nothing. */

type Members = Record<string, unknown>;
type Tell = (answer: unknown) => void;

/** What the phone keeps safe for the app. */
export const secrets: Record<string, string> = {};

const display = { width: WIDTH * 3, height: HEIGHT * 3, scale: 3, fontScale: 1, densityDpi: 480 };
const CONSTANTS: Record<string, object> = {
  PlatformConstants: { reactNativeVersion: { major: 0, minor: 85, patch: 3 }, Version: 35, Release: '15' },
  DeviceInfo: { Dimensions: { windowPhysicalPixels: display, screenPhysicalPixels: display } },
  SourceCode: { scriptURL: 'assets://index.android.bundle' },
  AppState: { initialAppState: 'active' },
  I18nManager: { isRTL: false, doLeftAndRightSwapInRTL: true },
  StatusBarManager: { HEIGHT: 24 },
  BlobModule: { BLOB_URI_SCHEME: 'content' },
};

const yes = (tell: Tell) => tell(true);
const no = (tell: Tell) => tell(false);
const MODULES: Record<string, Members> = {
  IntentAndroid: { getInitialURL: async () => null, openURL: async () => true },
  Appearance: { getColorScheme: () => 'light' },
  AppState: { getCurrentAppState: (tell: Tell) => tell({ app_state: 'active' }) },
  AccessibilityInfo: {
    // Nothing moves here, so nobody is to wait for it.
    isReduceMotionEnabled: yes,
    isTouchExplorationEnabled: no,
    isHighTextContrastEnabled: no,
  },
  PermissionsAndroid: {
    checkPermission: async () => true,
    requestPermission: async () => 'granted',
    requestMultiplePermissions: async (names: string[]) =>
      Object.fromEntries(names.map((name) => [name, 'granted'])),
  },
  NativeMicrotasksCxx: { queueMicrotask },
  NativeDOMCxx: {
    ...measuring,
    linkRootNode: () => ({ type: 'root', props: {}, children: [] }),
    getParentNode: () => null,
    getChildNodes: () => [],
    isConnected: () => true,
  },
  LivekitReactNativeModule: { getAudioOutputs: async () => ['speaker', 'earpiece'] },
  WebRTCModule: calls,
};
/** Those that a released app does without. */
const ABSENT =
  /^(Exp|EX|Log|Red|DevLoading|DevSettings|ReactDevTools|Native(ReactNativeFeature|Fantom|Intersection|Mutation|Performance))/;

/** Every name is there, and made once. */
const byName = (make: (name: string) => unknown) => {
  const made = new Map<string, unknown>();
  return (name: string) => {
    if (!made.has(name)) made.set(name, make(name));
    return made.get(name);
  };
};

const moduleNamed = byName((name) => {
  if (ABSENT.test(name)) return null;
  const known = { getConstants: () => CONSTANTS[name] ?? {}, ...MODULES[name] } as Members;
  return new Proxy(known, {
    get: (_, member) =>
      typeof member === 'symbol' || member === 'then' ? undefined : (known[member] ?? (() => {})),
  });
});

class Emitter {
  addListener() {
    return { remove() {} };
  }
  removeListener() {}
  removeAllListeners() {}
  emit() {}
  listenerCount() {
    return 0;
  }
}
class SharedObject extends Emitter {
  release() {}
}
class SharedRef extends SharedObject {}
class NativeModule extends Emitter {}

const EXPO_MODULES: Record<string, Members> = {
  ExponentConstants: {
    manifest: JSON.stringify({ name: 'Quivel', slug: 'quivel', scheme: 'quivel' }),
    executionEnvironment: 'bare',
  },
  ExpoUpdates: { isEnabled: false, isUsingEmbeddedAssets: true, localAssets: {}, manifestString: undefined },
  ExpoApplication: { nativeApplicationVersion: '1.0.0' },
  ExpoLinking: { getLinkingURL: () => null },
  ExpoFontLoader: { getLoadedFonts: () => [] },
  ExpoCrypto: { randomUUID },
  ExpoAsset: { downloadAsync: async (uri: string) => uri },
  FileSystem: { documentDirectory: 'file:///files/', cacheDirectory: 'file:///cache/' },
  ExpoSecureStore: {
    getValueWithKeyAsync: async (key: string) => secrets[key] ?? null,
    async setValueWithKeyAsync(value: string, key: string) {
      secrets[key] = value;
    },
    async deleteValueWithKeyAsync(key: string) {
      delete secrets[key];
    },
  },
  QuivelNative: {
    wait: (ms: number) => new Promise((done) => setTimeout(done, ms)),
    isInPip: () => false,
    isLocked: () => false,
    notificationsEnabled: () => true,
    canUseFullScreenIntent: () => true,
    getPushToken: async () => null,
    takeLaunchLink: () => null,
    takeCallKitAnswer: () => null,
  },
};

const isClass = (member: string) => /^[A-Z][a-z]/.test(member);

/** What isn't known of it is there as well: classes can be made, and functions answer nothing. */
function expoModule<T extends object>(target: T): T {
  const classNamed = byName(
    () =>
      class extends SharedObject {
        constructor() {
          super();
          // biome-ignore lint/correctness/noConstructorReturn: it answers to every name, too
          return expoModule(this);
        }
      },
  );
  return new Proxy(target, {
    get(_, member) {
      if (typeof member === 'symbol' || member === 'then' || member in target)
        return Reflect.get(target, member);
      if (isClass(member)) return classNamed(member);
      // Of all that answers nothing, only this is waited for.
      return member === 'seekTo' ? async () => {} : () => {};
    },
    has: () => true,
  });
}

const expoModuleNamed = byName((name) =>
  name === 'ExpoGo' ? undefined : expoModule(Object.assign(new NativeModule(), EXPO_MODULES[name])),
);

const all = (named: (name: string) => unknown) =>
  new Proxy({}, { get: (_, name) => (typeof name === 'string' ? named(name) : undefined) });

Object.assign(world, {
  __turboModuleProxy: moduleNamed,
  nativeModuleProxy: all(moduleNamed),
  __RUNTIME_KIND: 1,
  __workletsModuleProxy: knowing({ getStaticFeatureFlag: () => false, runOnUISync() {} }),
  __reanimatedModuleProxy: knowing({ getStaticFeatureFlag: () => false }),
  expo: {
    EventEmitter: Emitter,
    SharedObject,
    SharedRef,
    NativeModule,
    modules: all(expoModuleNamed),
    uuidv4: randomUUID,
    getViewConfig: () => ({ validAttributes: {}, directEventTypes: {} }),
  },
});
