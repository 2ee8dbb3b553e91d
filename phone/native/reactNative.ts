/*
 * Builds the table of answers that `moduleOf` merges into React Native's modules. What can change
 * is kept outside the table: settings and mirroring in `device`, waiting work in `timers`, drawn
 * views in `views`. Answers given by functions read that state at each call, while the values
 * passed to `constants` are fixed when the table is built. Results reach the app as return values,
 * through callbacks that are called at once, or as events through `tell`.
 */
import type { Device } from './device.ts';
import type { AppGlobal } from './engine.ts';
import type { Answers } from './modules.ts';
import type { Timers } from './timers.ts';
import { safeArea, screen, type Views } from './views.ts';

/**
 * Physical pixels, where `screen` counts in density-independent ones: 390 × 3 = 1170 wide, 844 × 3
 * = 2532 high, at 160 × 3 = 480 dpi. The spread has to come first, or it would put the unscaled
 * width and height back.
 */
const pixels = {
  ...screen,
  width: screen.width * screen.scale,
  height: screen.height * screen.scale,
  densityDpi: 160 * screen.scale,
};

/** The settings of an animation. In the list of operations, the animation's id stands two places before them. */
type Motion = { iterations?: number; frames?: number[]; toValue?: number };
type Entries = [key: string, value: string][];
type Done<Result = void> = (error: null, result?: Result) => void;

type Options = {
  device: Device;
  timers: Timers;
  views: Views;
  app: AppGlobal;
  tell: (event: string, value: unknown) => void;
};

/** Answers for the modules of React Native and its libraries. */
export function reactNativeModules({ device, timers, views, app, tell }: Options): Answers {
  const constants = (value: object) => ({ getConstants: () => value });
  const no = (take: (isOn: boolean) => void) => take(false);
  return {
    PlatformConstants: constants({
      isTesting: false,
      reactNativeVersion: { major: 0, minor: 88, patch: 2, prerelease: null },
      Version: 36,
      Release: '16',
      Model: 'Phone',
      uiMode: 'normal',
    }),
    DeviceInfo: constants({
      Dimensions: { windowPhysicalPixels: pixels, screenPhysicalPixels: pixels },
      isEdgeToEdge: true,
    }),
    RNCSafeAreaContext: constants({ initialWindowMetrics: safeArea }),
    SourceCode: constants({ scriptURL: 'assets://index.android.bundle' }),
    StatusBarManager: constants({ HEIGHT: safeArea.insets.top, DEFAULT_BACKGROUND_COLOR: 0 }),
    BlobModule: constants({ BLOB_URI_SCHEME: 'content', BLOB_URI_HOST: 'blobs' }),
    AppState: {
      // Looked up at the call, so an app that starts while the device is not open begins in the
      // background.
      getConstants: () => ({ initialAppState: device.isOpen ? 'active' : 'background' }),
      getCurrentAppState: (take: (state: object) => void) =>
        take({ app_state: device.isOpen ? 'active' : 'background' }),
    },
    Appearance: { getColorScheme: () => 'light' },
    AccessibilityInfo: {
      isReduceMotionEnabled: no,
      isTouchExplorationEnabled: no,
      isAccessibilityServiceEnabled: no,
      isInvertColorsEnabled: no,
      isHighTextContrastEnabled: no,
    },
    I18nManager: {
      // React Native reads this only once, so that a change takes effect at the next start.
      getConstants: () => ({
        isRTL: device.mirroring.isForced || (device.mirroring.isAllowed && device.locale.startsWith('ar')),
        doLeftAndRightSwapInRTL: true,
        localeIdentifier: device.locale,
      }),
      // Stored on the device, not in this table, so that the next start finds it. With mirroring
      // allowed, `ar_SY` gives a right-to-left layout and `en_GB` does not; `forceRTL` gives it
      // for every locale.
      allowRTL: (isAllowed: boolean) => {
        device.mirroring.isAllowed = isAllowed;
      },
      forceRTL: (isForced: boolean) => {
        device.mirroring.isForced = isForced;
      },
    },
    IntentAndroid: {
      getInitialURL: () => device.openedBy,
      canOpenURL: () => true,
    },

    RNCAsyncStorage: {
      // Keeps the order of the keys and pairs a missing one with null. An empty string that was
      // stored stays an empty string.
      multiGet: (keys: string[], done: Done<Entries | [string, null][]>) =>
        done(null, keys.map((key) => [key, device.settings.get(key) ?? null]) as Entries),
      multiSet: (entries: Entries, done: Done) => {
        for (const [key, value] of entries) device.settings.set(key, value);
        done(null);
      },
      multiRemove: (keys: string[], done: Done) => {
        for (const key of keys) device.settings.delete(key);
        done(null);
      },
      getAllKeys: (done: Done<string[]>) => done(null, [...device.settings.keys()]),
    },

    NativeMicrotasksCxx: { queueMicrotask: (act: () => void) => void Promise.resolve().then(act) },
    NativeIdleCallbacksCxx: {
      // `timers.add` without a delay waits 1 ms. It returns the id that `cancelIdleCallback`
      // needs.
      requestIdleCallback: (act: (deadline: object) => void) =>
        timers.add(() => act({ didTimeout: false, timeRemaining: () => 10 })),
      cancelIdleCallback: (id: number) => timers.remove(id),
    },
    NativePerformanceCxx: { now: () => timers.sinceStart(), timeOrigin: () => timers.now() - timers.sinceStart() },
    NativeDOMCxx: views.dom,

    // Only reports when each animation has ended. Endless ones have a negative count of iterations.
    NativeAnimatedModule: {
      // Operations and their arguments stand in one flat list, so each entry is read as if it were
      // a `Motion`. Numbers and strings have no `iterations`, fall back to -1 and set no timer. An
      // animation of 30 frames with 2 iterations reports its end after 30 × 2 × 16 = 960 ms. One
      // without frames comes to 0 ms, which `Timers` raises to 1.
      queueAndExecuteBatchedOperations: (operations: unknown[]) => {
        for (const [index, { iterations = -1, frames = [], toValue }] of (operations as Motion[]).entries()) {
          const result = { animationId: operations[index - 2], finished: true, value: toValue };
          const arrive = () => tell('onNativeAnimatedModuleAnimationFinished', result);
          if (iterations > 0) timers.add(arrive, frames.length * iterations * 16);
        }
      },
    },
    WorkletsModule: {
      installTurboModule: () => {
        app.__workletsModuleProxy = idleEngine();
        return true;
      },
    },
    ReanimatedModule: {
      installTurboModule: () => {
        app.__reanimatedModuleProxy = idleEngine();
        return true;
      },
    },
  };
}

/** Reanimated runs animations in a second JavaScript engine. This one accepts all work and does none of it. */
function idleEngine(): object {
  // Calls whose name starts with `create` return an object, because the caller may keep it as a
  // handle. Other calls return undefined.
  return new Proxy({}, { get: (_, name) => () => (String(name).startsWith('create') ? {} : undefined) });
}
