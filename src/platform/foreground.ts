import { AppState, type AppStateStatus } from 'react-native';

type Unsubscribe = () => void;

let openSystemScreens = 0;
let leftForSystemScreen = false;
const returnListeners = new Set<() => void>();
let watching: { remove: () => void } | undefined;

function onStateChange(state: AppStateStatus): void {
  if (state !== 'active') {
    if (openSystemScreens > 0) leftForSystemScreen = true;
    return;
  }
  // The person never left: the app had only shown a permission question, the camera, a picker or the share sheet.
  const cameFromSystemScreen = leftForSystemScreen;
  leftForSystemScreen = false;
  if (cameFromSystemScreen) return;
  for (const listener of [...returnListeners]) listener();
}

export const foreground = {
  /** True also while the device has not reported any state yet. */
  isActive: (): boolean => AppState.currentState == null || AppState.currentState === 'active',

  /** Calls the listener when a person comes back to the app, not when one of the app's own system screens closes. */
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

  /** Every permission question, camera, picker and share sheet is opened through this. */
  async duringSystemScreen<Result>(open: () => Promise<Result>): Promise<Result> {
    openSystemScreens += 1;
    try {
      return await open();
    } finally {
      openSystemScreens -= 1;
    }
  },

  /** Leads out of the app and ends when the person is back, or after the longest time that they may take. */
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
