import { AppState, type AppStateStatus } from 'react-native';

type Unsubscribe = () => void;

/** The app comes into view before its code runs, at most this long. */
const CODE_STARTS_AFTER_MS = 5_000;

let inViewSince = Date.now() - CODE_STARTS_AFTER_MS;
let openSystemScreens = 0;
let leftForSystemScreen = false;
const returnListeners = new Set<() => void>();
let watching: { remove: () => void } | undefined;

function onStateChange(state: AppStateStatus): void {
  if (state !== 'active') {
    if (openSystemScreens > 0) leftForSystemScreen = true;
    return;
  }
  inViewSince = Date.now();
  // The user did not leave the app: it was in the background only because of its own permission dialog, camera, picker
  // or share sheet.
  const cameFromSystemScreen = leftForSystemScreen;
  leftForSystemScreen = false;
  if (cameFromSystemScreen) return;
  for (const listener of [...returnListeners]) listener();
}

export const foreground = {
  /** Also true while the device has not reported a state yet. */
  isActive: (): boolean => AppState.currentState == null || AppState.currentState === 'active',

  /** Since when the app is in view without a break. This is known only while `onReturn` has a listener. */
  inViewSince: (): number => inViewSince,

  /**
   * Calls the listener when the user returns to the app, but not when a system screen closes that the app itself had
   * opened.
   */
  onReturn(listener: () => void): Unsubscribe {
    returnListeners.add(listener);
    watching ??= AppState.addEventListener('change', onStateChange);
    return () => {
      returnListeners.delete(listener);
      if (returnListeners.size === 0) {
        watching?.remove();
        watching = undefined;
      }
    };
  },

  /**
   * Wraps every permission dialog, camera, picker and share sheet, so that `onReturn` can tell them from leaving the
   * app.
   */
  async duringSystemScreen<Result>(open: () => Promise<Result>): Promise<Result> {
    openSystemScreens += 1;
    try {
      return await open();
    } finally {
      openSystemScreens -= 1;
    }
  },

  /** Whether a system screen that the app has opened has not given its answer yet. */
  isBehindSystemScreen: (): boolean => openSystemScreens > 0,

  /** Opens another app or the settings. Resolves when the user is back, or after the given time. */
  untilBackFrom(leave: () => Promise<unknown>, longestMs: number): Promise<void> {
    return new Promise((resolve) => {
      let hasLeft = !foreground.isActive();
      const end = () => {
        clearTimeout(timer);
        changes.remove();
        resolve();
      };
      const timer = setTimeout(end, longestMs);
      const changes = AppState.addEventListener('change', (state) => {
        if (state !== 'active') hasLeft = true;
        else if (hasLeft) end();
      });
      leave().catch(end);
    });
  },
};
