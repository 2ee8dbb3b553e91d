import { randomFillSync, randomUUID } from 'node:crypto';
import { getConfig } from 'expo/config';
import { projectRoot } from '../../scripts/expo.ts';
import type { Device } from './device.ts';
import type { Answers } from './modules.ts';

const { exp: config } = getConfig(projectRoot);
/** As in a build that has the credentials of its push service. */
const manifest = JSON.stringify({ ...config, extra: { ...config.extra, devidAndroidPushConfigured: true } });

type Listener = (...values: unknown[]) => void;

/** The base of everything that Expo's native side gives to the app. */
export class EventEmitter {
  // Not a field: the app copies its modules field by field.
  readonly #listeners = new Map<string, Set<Listener>>();

  addListener(event: string, listener: Listener): { remove: () => void } {
    const listeners = this.#listeners.get(event) ?? new Set();
    this.#listeners.set(event, listeners.add(listener));
    return { remove: () => listeners.delete(listener) };
  }
  removeListener(event: string, listener: Listener): void {
    this.#listeners.get(event)?.delete(listener);
  }
  removeAllListeners(event: string): void {
    this.#listeners.delete(event);
  }
  emit(event: string, ...values: unknown[]): void {
    for (const listener of [...(this.#listeners.get(event) ?? [])]) listener(...values);
  }
  listenerCount(event: string): number {
    return this.#listeners.get(event)?.size ?? 0;
  }
}
export class SharedObject extends EventEmitter {
  release(): void {}
}

const allowed = () => ({ granted: true, canAskAgain: true, status: 'granted', expires: 'never' });
const allowedExactly = () => ({ ...allowed(), android: { accuracy: 'fine' } });

export function expoModules(device: Device): Answers {
  return {
    ExponentConstants: {
      manifest,
      executionEnvironment: 'bare',
      statusBarHeight: 24,
      systemFonts: [],
      debugMode: false,
    },
    ExpoApplication: {
      nativeBuildVersion: '1',
      nativeApplicationVersion: config.version,
      applicationId: config.android?.package,
    },
    ExpoCrypto: {
      randomUUID,
      getRandomValues: (values: Uint8Array) => void randomFillSync(values),
    },
    ExpoSecureStore: {
      getValueWithKeyAsync: (key: string) => device.secrets.get(key),
      setValueWithKeyAsync: (value: string, key: string) => void device.secrets.set(key, value),
      deleteValueWithKeyAsync: (key: string) => void device.secrets.delete(key),
    },
    ExpoAsset: { downloadAsync: () => 'file:///data/asset' },
    ExpoFontLoader: { getLoadedFonts: () => [] },
    ExpoLinking: { getLinkingURL: () => device.openedBy },
    ExpoNetwork: { getNetworkStateAsync: () => ({ isConnected: true, isInternetReachable: true, type: 'WIFI' }) },
    ExpoLocation: {
      getForegroundPermissionsAsync: allowedExactly,
      requestForegroundPermissionsAsync: allowedExactly,
      getBackgroundPermissionsAsync: allowed,
      requestBackgroundPermissionsAsync: allowed,
      hasServicesEnabledAsync: () => true,
      getCurrentPositionAsync: () => device.reading(),
      startLocationUpdatesAsync: (task: string, options: object) => void device.locationTasks.set(task, options),
      stopLocationUpdatesAsync: (task: string) => void device.locationTasks.delete(task),
      hasStartedLocationUpdatesAsync: (task: string) => device.locationTasks.has(task),
    },
    ExpoTaskManager: {
      EVENT_NAME: 'TaskManager.executeTask',
      isAvailableAsync: () => true,
      getRegisteredTasksAsync: () =>
        Array.from(device.locationTasks, ([taskName, options]) => ({ taskName, taskType: 'location', options })),
    },
  };
}
