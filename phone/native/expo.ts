import { randomFillSync, randomUUID } from 'node:crypto';
import { getConfig } from 'expo/config';
import { projectRoot } from '../../scripts/expo.ts';
import type { Device, Message, Notice } from './device.ts';
import { filesOf } from './files.ts';
import type { Answers } from './modules.ts';

const { exp: config } = getConfig(projectRoot);
/** The app's configuration, as in a build with credentials for push messages. */
const manifest = JSON.stringify({ ...config, extra: { ...config.extra, devidAndroidPushConfigured: true } });

/** The event with which Android hands data to a background task. */
export const TASK_EVENT = 'TaskManager.executeTask';

type KeyOptions = { keychainService?: string };
const secretName = (key: string, { keychainService = 'key_v1' }: KeyOptions) => `${keychainService}-${key}`;

const allowed = () => ({ granted: true, canAskAgain: true, status: 'granted', expires: 'never' });
const allowedExactly = () => ({ ...allowed(), android: { accuracy: 'fine' } });

/** `receive` tells the app about a notification. */
export function expoModules(device: Device, receive: (notice: Notice) => void): Answers {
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
      getValueWithKeyAsync: (key: string, options: KeyOptions) => device.secrets.get(secretName(key, options)) ?? null,
      setValueWithKeyAsync: (value: string, key: string, options: KeyOptions) =>
        void device.secrets.set(secretName(key, options), value),
      deleteValueWithKeyAsync: (key: string, options: KeyOptions) =>
        void device.secrets.delete(secretName(key, options)),
    },
    ExpoAsset: { downloadAsync: () => 'file:///data/asset' },
    ExpoFontLoader: { getLoadedFonts: () => [] },
    FileSystem: filesOf(device.files),
    ExpoDocumentPicker: {
      getDocumentAsync: () => ({
        canceled: device.chosenFile === undefined,
        assets: device.chosenFile && [device.chosenFile],
      }),
    },
    ExponentImagePicker: {
      getCameraPermissionsAsync: allowed,
      launchCameraAsync: () => {
        const uri = `file:///cache/${randomUUID()}.jpg`;
        device.files.set(uri, new TextEncoder().encode('photo'));
        return { canceled: false, assets: [{ uri, width: 3, height: 4 }] };
      },
    },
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
    ExpoNotificationPermissionsModule: { getPermissionsAsync: allowed, requestPermissionsAsync: allowed },
    ExpoPushTokenManager: { getDevicePushTokenAsync: () => device.pushToken },
    ExpoNotificationScheduler: {
      scheduleNotificationAsync: (identifier: string, content: Message) => {
        receive(device.show(content, identifier));
        return identifier;
      },
    },
    ExpoNotificationsEmitter: {
      getLastNotificationResponse: () => device.tapped ?? null,
      clearLastNotificationResponse: () => {
        device.tapped = undefined;
      },
    },
    ExpoNotificationsHandlerModule: {
      handleNotificationAsync: (id: string, { shouldShowBanner }: { shouldShowBanner: boolean }) => {
        if (!shouldShowBanner) device.notices.delete(id);
      },
    },
    ExpoTaskManager: {
      EVENT_NAME: TASK_EVENT,
      isAvailableAsync: () => true,
      getRegisteredTasksAsync: () =>
        Array.from(device.locationTasks, ([taskName, options]) => ({ taskName, taskType: 'location', options })),
    },
  };
}
