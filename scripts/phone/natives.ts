import { randomUUID } from 'node:crypto';
import { calls } from './calls';
import { HEIGHT, INSETS, IS_DARK, IS_HIGH_CONTRAST, PIXELS, TEXT_SCALE, WIDTH } from './device';
import { recognizer } from './gestures';
import { measuring } from './places';
import { world } from './world';

/** The native modules of React Native, Expo and the app itself. What isn't described here answers nothing. */

type Members = Record<string, unknown>;
type Tell = (answer: unknown) => void;

/** What the phone keeps safe for the app. */
export const secrets: Record<string, string> = {};

const display = {
  width: WIDTH * PIXELS,
  height: HEIGHT * PIXELS,
  scale: PIXELS,
  fontScale: TEXT_SCALE,
  densityDpi: 160 * PIXELS,
};
const CONSTANTS: Record<string, object> = {
  PlatformConstants: { reactNativeVersion: { major: 0, minor: 85, patch: 3 }, Version: 35, Release: '15' },
  DeviceInfo: { Dimensions: { windowPhysicalPixels: display, screenPhysicalPixels: display } },
  SourceCode: { scriptURL: 'assets://index.android.bundle' },
  AppState: { initialAppState: 'active' },
  I18nManager: { isRTL: false, doLeftAndRightSwapInRTL: true },
  StatusBarManager: { HEIGHT: INSETS.top },
  BlobModule: { BLOB_URI_SCHEME: 'content' },
};

/** Whether the back button led out of the app. */
export const left = { app: false };

/** What the phone itself knows, and where its window shows. */
export const phone = {
  isLocked: false,
  /** Its user has unlocked it, and sees the app. */
  unlocked: () => {},
  isOverLock: false,
  staysOn: false,
  /** Whether it goes dark when it's held there. */
  isAtEar: false,
  /** By call: what was pressed in its notification. */
  answers: {} as Record<string, 'voice' | 'video'>,
};

const yes = (tell: Tell) => tell(true);
const no = (tell: Tell) => tell(false);
const MODULES: Record<string, Members> = {
  IntentAndroid: { getInitialURL: async () => null, openURL: async () => true },
  Appearance: { getColorScheme: () => (IS_DARK ? 'dark' : 'light') },
  DeviceEventManager: {
    invokeDefaultBackPressHandler() {
      left.app = true;
    },
  },
  AppState: { getCurrentAppState: (tell: Tell) => tell({ app_state: 'active' }) },
  AccessibilityInfo: {
    // Nothing moves here, so nobody is to wait for it.
    isReduceMotionEnabled: yes,
    isTouchExplorationEnabled: no,
    isHighTextContrastEnabled: IS_HIGH_CONTRAST ? yes : no,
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
  /** Whoever is asked for a day takes the one that is offered. */
  RNCDatePicker: {
    open: async ({ value }: { value: number }) => ({ action: 'dateSetAction', timestamp: value }),
  },
  LivekitReactNativeModule: { getAudioOutputs: async () => ['speaker', 'earpiece'] },
  WebRTCModule: calls,
  RNGestureHandlerModule: recognizer,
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
    isLocked: () => phone.isLocked,
    unlock: () =>
      new Promise<void>((seen) => {
        phone.unlocked = () => {
          phone.isLocked = false;
          seen();
        };
      }),
    keepScreenOn(on: boolean) {
      phone.staysOn = on;
    },
    followEar(on: boolean) {
      phone.isAtEar = on;
    },
    showOverLockScreen(on: boolean) {
      phone.isOverLock = on;
    },
    takeAnswer(callId: string) {
      const answer = phone.answers[callId];
      delete phone.answers[callId];
      return answer ?? null;
    },
    notificationsEnabled: () => true,
    canUseFullScreenIntent: () => true,
    getPushToken: async () => null,
    takeLaunchLink: () => null,
    takeCallKitAnswer: () => null,
  },
};

/** What the app says of a picture. */
const PICTURE = { source: true, contentFit: true, contentPosition: true, tintColor: true, blurRadius: true };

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
  expo: {
    EventEmitter: Emitter,
    SharedObject,
    SharedRef,
    NativeModule,
    modules: all(expoModuleNamed),
    uuidv4: randomUUID,
    getViewConfig: () => ({ validAttributes: PICTURE, directEventTypes: {} }),
  },
});
