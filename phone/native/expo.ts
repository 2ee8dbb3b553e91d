/*
 * Answers the app's calls to Expo's native modules from the state of one `Device`. What has to
 * outlive the app, such as secrets, files and background tasks, is kept in the device, while two
 * flags inside `expoModules` last as long as one set of answers. Questions about permissions go
 * through `ask`, which takes the owner's answer from `device.reply`, and refusals reach the app as
 * a `NativeError` with a code.
 */
import { randomFillSync, randomUUID } from 'node:crypto';
import { basename } from 'node:path';
import { getConfig } from 'expo/config';
import { projectRoot } from '../../scripts/expo.ts';
import type { Device, Message, Notice } from './device.ts';
import { SharedObject } from './emitter.ts';
import { filesOf } from './files.ts';
import { type Answers, NativeError } from './modules.ts';
import type { Permission } from './permissions.ts';

/**
 * Read once, when the module loads. It also supplies the version, the package name and the fonts
 * below.
 */
const { exp: config } = getConfig(projectRoot);
/** The app's configuration, as in a build with credentials for push messages. */
const manifest = JSON.stringify({ ...config, extra: { ...config.extra, devidAndroidPushConfigured: true } });

type Font = string | { fontFamily: string };
type FontPlugin = [name: string, options: { android: { fonts: Font[] } }];
/**
 * A plugin listed as a plain string gives only its first letter as `name`, so only an entry with
 * options can match. Loading this module fails if `expo-font` has none. A font listed as a path is
 * known by its file name: `fonts/Sample-Bold.ttf` becomes `Sample-Bold`.
 */
const [, fontOptions] = (config.plugins ?? []).find(([name]) => name === 'expo-font') as FontPlugin;
/** The fonts that Android installs with the app, by the names under which texts find them. */
export const installedFonts = fontOptions.android.fonts.map((font) =>
  typeof font === 'string' ? basename(font, '.ttf') : font.fontFamily,
);

/** The event with which Android hands data to a background task. */
export const TASK_EVENT = 'TaskManager.executeTask';

type KeyOptions = { keychainService?: string };
/**
 * The service is part of the name, so one key under two services holds two secrets. Key `session`
 * without a service is stored as `key_v1-session`.
 */
const secretName = (key: string, { keychainService = 'key_v1' }: KeyOptions) => `${keychainService}-${key}`;

const NOTIFICATIONS = 'POST_NOTIFICATIONS';
const CAMERA = 'CAMERA';
const BACKGROUND = 'ACCESS_BACKGROUND_LOCATION';
/**
 * `positionPermission` relies on this order, with the precise permission first.
 */
const POSITION = ['ACCESS_FINE_LOCATION', 'ACCESS_COARSE_LOCATION'] as const;

/** A picture that is being changed. Its content stays as it is. */
class Picture extends SharedObject {
  private readonly files: Device['files'];
  private readonly from: string;

  constructor(files: Device['files'], from: string) {
    super();
    this.files = files;
    this.from = from;
  }
  async renderAsync(): Promise<Picture> {
    return this;
  }
  /**
   * Writes the unchanged bytes to a new address and leaves the source alone. A source that does
   * not exist gives an empty file, and the size is 3 by 4 whatever the picture.
   */
  async saveAsync(): Promise<object> {
    const uri = `file:///cache/ImageManipulator/${randomUUID()}.jpg`;
    this.files.set(uri, this.files.get(this.from) ?? new Uint8Array());
    return { uri, width: 3, height: 4 };
  }
}

type Outside = {
  device: Device;
  /** Tells the app about a notification. */
  receive: (notice: Notice) => void;
  /** Lays one of Android's own screens over the app until the owner has answered. */
  cover: <Answer>(answer: () => Answer) => Answer;
};

export function expoModules({ device, receive, cover }: Outside): Answers {
  const { permissions } = device;
  // Set once the app is ended behind the camera. From then on, these answers report a further
  // photo as cancelled.
  let isCameraOpen = false;
  let isAnswerLost = false;
  const ask = async (...asked: Permission[]) => {
    // Stays true after one `close`: later questions also wait forever, even if `device.reply` has
    // changed since.
    isAnswerLost ||= device.reply === 'close';
    // The package asks one question after the other, and waits for the answer to the last one.
    if (isAnswerLost) await new Promise(() => undefined);
    cover(() => permissions.ask(device.reply, ...asked));
  };
  // Builds the handler for a single permission, which reads the result only after the owner has
  // answered.
  const asking = (permission: Permission) => async () => {
    await ask(permission);
    return permissions.read(permission);
  };

  // Before the first question, no notification may be shown, and the package calls that "denied", too.
  const notificationPermission = () => {
    const answer = permissions.read(NOTIFICATIONS);
    return { ...answer, status: answer.granted ? 'granted' : 'denied' };
  };
  // An approximate position is enough for "granted".
  const positionPermission = () => {
    // Finds the first permission that is allowed: 0 means fine, 1 means coarse, and -1 finds no
    // name, so the accuracy becomes `none`.
    const accuracy = POSITION.map((one) => permissions.allowed.has(one)).indexOf(true);
    return {
      ...permissions.read('ACCESS_COARSE_LOCATION'),
      android: { accuracy: ['fine', 'coarse'][accuracy] ?? 'none' },
    };
  };
  // Checks the coarse permission, since an approximate position is enough. The caller picks the
  // code, because starting updates fails with another one than reading a position.
  const needPosition = (code: string) => {
    if (!permissions.allowed.has('ACCESS_COARSE_LOCATION')) throw new NativeError(code);
  };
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
      // Fills the caller's own array in place. `void` keeps the return value of Node's function
      // from reaching the app.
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
    ExpoFontLoader: { getLoadedFonts: () => installedFonts },
    FileSystem: filesOf(device.files),
    ExpoDocumentPicker: {
      getDocumentAsync: ({ copyToCacheDirectory }: { copyToCacheDirectory: boolean }) =>
        cover(() => {
          const { chosenFile: file } = device;
          if (!file) return { canceled: true, assets: null };
          // Without a copy, the app gets the address that the picker chose, not one in its cache.
          if (!copyToCacheDirectory) return { canceled: false, assets: [file] };
          const uri = `file:///cache/DocumentPicker/${randomUUID()}`;
          // The copy keeps the name, type and size of the chosen file and changes only its
          // address. A file without content in `device.files` becomes an empty one.
          device.files.set(uri, device.files.get(file.uri) ?? new Uint8Array());
          return { canceled: false, assets: [{ ...file, uri }] };
        }),
    },
    ExponentImagePicker: {
      getCameraPermissionsAsync: () => permissions.read(CAMERA),
      requestCameraPermissionsAsync: asking(CAMERA),
      launchCameraAsync: async () => {
        // Opening the camera asks for the permission by itself, so the app gets an error if the
        // owner refuses here.
        await ask(CAMERA);
        if (!permissions.allowed.has(CAMERA)) throw new NativeError('ERR_USER_REJECTED_PERMISSIONS');
        return cover(() => {
          // The package waits for a camera whose answer was lost, and opens no other one.
          if (isCameraOpen) return { canceled: true, assets: null };
          const uri = `file:///cache/ImagePicker/${randomUUID()}.jpeg`;
          device.files.set(uri, new TextEncoder().encode('photo'));
          if (device.endsAppBehindCamera) {
            isCameraOpen = true;
            // The photo is left with the device, which outlives the app, because the promise below
            // never settles and cannot deliver it.
            device.photoBehindCamera = uri;
            return new Promise(() => undefined);
          }
          return { canceled: false, assets: [{ uri, width: 3, height: 4, mimeType: 'image/jpeg' }] };
        });
      },
    },
    ExpoImageManipulator: { manipulate: (uri: string) => new Picture(device.files, uri) },
    ExpoLinking: { getLinkingURL: () => device.openedBy },
    ExpoNetwork: { getNetworkStateAsync: () => ({ isConnected: true, isInternetReachable: true, type: 'WIFI' }) },
    ExpoLocation: {
      getForegroundPermissionsAsync: positionPermission,
      requestForegroundPermissionsAsync: async () => {
        await ask(...POSITION);
        return positionPermission();
      },
      getBackgroundPermissionsAsync: () => permissions.read(BACKGROUND),
      requestBackgroundPermissionsAsync: asking(BACKGROUND),
      hasServicesEnabledAsync: () => true,
      getCurrentPositionAsync: () => {
        needPosition('ERR_LOCATION_UNAUTHORIZED');
        return device.reading();
      },
      reverseGeocodeAsync: () => {
        needPosition('ERR_LOCATION_UNAUTHORIZED');
        // The service answers with a list, here of one address.
        return device.address ? [device.address] : new Promise(() => undefined);
      },
      startLocationUpdatesAsync: (task: string, options: { foregroundService?: object }) => {
        needPosition('ERR_LOCATION_BACKGROUND_UNAUTHORIZED');
        // There are two ways to get positions. With a foreground service, the background
        // permission is not needed, but the app must be open at the start. Without one, the
        // permission is needed, and it does not matter whether the app is open.
        const hasService = Boolean(options.foregroundService);
        if (!hasService && !permissions.allowed.has(BACKGROUND))
          throw new NativeError('ERR_LOCATION_BACKGROUND_UNAUTHORIZED');
        if (hasService && !device.isOpen) throw new NativeError('ERR_FOREGROUND_SERVICE_START_NOT_ALLOWED');
        // Starting a task again under the same name replaces its options.
        device.locationTasks.set(task, options);
      },
      stopLocationUpdatesAsync: (task: string) => void device.locationTasks.delete(task),
      hasStartedLocationUpdatesAsync: (task: string) => device.locationTasks.has(task),
    },
    ExpoNotificationPermissionsModule: {
      getPermissionsAsync: notificationPermission,
      requestPermissionsAsync: async () => {
        await ask(NOTIFICATIONS);
        return notificationPermission();
      },
    },
    ExpoNotificationChannelManager: {
      setNotificationChannelAsync: (id: string, wanted: { importance: number }) => {
        // The existing channel is spread last and wins: if it has importance 3 and the app now
        // wants 5, it stays at 3. Only properties that it lacks are added.
        const channel = { ...wanted, ...device.channels.get(id) };
        device.channels.set(id, channel);
        return { id, ...channel };
      },
    },
    ExpoNotificationPresenter: {
      getPresentedNotificationsAsync: () => [...device.notices.values()],
      dismissNotificationAsync: (id: string) => void device.notices.delete(id),
      dismissAllNotificationsAsync: () => device.notices.clear(),
    },
    ExpoPushTokenManager: { getDevicePushTokenAsync: () => device.pushToken },
    ExpoNotificationScheduler: {
      scheduleNotificationAsync: (identifier: string, content: Message) => {
        // `show` returns the notice even when it is not put on view, for want of permission or
        // because too many are there, so the app hears of it either way.
        receive(device.show(content, identifier));
        return identifier;
      },
    },
    ExpoNotificationsEmitter: {
      getLastNotificationResponse: () => device.tapped ?? null,
      // Until this call, the same tap is returned each time the app asks.
      clearLastNotificationResponse: () => {
        device.tapped = undefined;
      },
    },
    ExpoNotificationsHandlerModule: {
      handleNotificationAsync: (id: string, { shouldShowBanner }: { shouldShowBanner: boolean }) => {
        // `show` has already put the notice on view, so a notice without a banner is taken away
        // again here.
        if (!shouldShowBanner) device.notices.delete(id);
      },
    },
    ExpoTaskManager: {
      EVENT_NAME: TASK_EVENT,
      isAvailableAsync: () => true,
      // Reads the tasks from the device, so those started before the app was ended are still
      // listed.
      getRegisteredTasksAsync: () =>
        Array.from(device.locationTasks, ([taskName, options]) => ({ taskName, taskType: 'location', options })),
    },
  };
}
