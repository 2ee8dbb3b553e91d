import { isRunningInExpoGo } from 'expo';
import { applicationId } from 'expo-application';
import Constants from 'expo-constants';
import { Linking } from 'react-native';
import { foreground } from './foreground';

/** A notification of the phone, which has given it the id. */
export type PushMessage = { id: string; data: Record<string, unknown> };

/**
 * `canAskAgain` is true before the first question and after one refusal. It is false after a second one and where Android
 * never asks, before Android 13, but also after a question that was closed with "back", although Android would ask again.
 */
export type PushPermissionSnapshot = { granted: boolean; canAskAgain: boolean };

export type PushChannel = {
  id: string;
  name: string;
  /** The name of a sound file that is part of the build. */
  sound: string;
  vibrationPattern: number[];
  lightColor: string;
};

/** A channel for silent notifications that show what is going on. */
export type QuietPushChannel = { id: string; name: string; description: string };

/** The phone's notifications, as far as the app uses them. */
export type PushDevice = {
  readPermission: () => Promise<PushPermissionSnapshot>;
  askPermission: () => Promise<PushPermissionSnapshot>;
  /** Resolves to whether the user has silenced the channel, as Android offers it beside each of its notifications. */
  setChannel: (channel: PushChannel) => Promise<boolean>;
  setQuietChannel: (channel: QuietPushChannel) => Promise<void>;

  /** The token with which the push service reaches this phone. */
  readToken: () => Promise<string>;
  onToken: (listener: (token: string) => void) => void;
  unregister: () => Promise<void>;

  /** Decides whether the phone shows a message that arrives while the app is open. Until then, it shows none. */
  decideShowing: (isShown: (message: PushMessage) => boolean) => void;
  onReceived: (listener: (message: PushMessage) => void) => void;
  onTap: (listener: (message: PushMessage) => void) => void;
  /** The notification that was tapped last, also when that started the app. */
  lastTap: () => PushMessage | null;
  forgetLastTap: () => void;

  /** Resolves to the id of the notification. */
  show: (message: { title: string; body: string; data: PushMessage['data'] }, channel: PushChannel) => Promise<string>;
  /** Ids of the messages on view, the latest first. */
  readShown: () => Promise<string[]>;
  dismiss: (id: string) => Promise<void>;
  dismissAll: () => Promise<void>;
  clearBadge: () => Promise<void>;
};

/** False in builds without credentials for the push service, where using it would crash the app. */
export function supportsNativeNotifications(): boolean {
  return !isRunningInExpoGo() && Constants.expoConfig?.extra?.devidAndroidPushConfigured === true;
}

let loading: Promise<PushDevice | undefined> | undefined;

/** Undefined where notifications are not supported, or failed to load this time. */
export function loadNativeNotifications(): Promise<PushDevice | undefined> {
  if (!supportsNativeNotifications()) return Promise.resolve(undefined);
  loading ??= load().catch(() => {
    loading = undefined;
    return undefined;
  });
  return loading;
}

/** Opens the list of the app's notifications, where also a silenced channel stands. */
export async function openMobilePushSettings(): Promise<void> {
  const app = { key: 'android.provider.extra.APP_PACKAGE', value: String(applicationId) };
  try {
    await Linking.sendIntent('android.settings.APP_NOTIFICATION_SETTINGS', [app]);
  } catch {
    await Linking.openSettings();
  }
}

/** Opens the notification settings. Resolves when the user is back, or after the given time. */
export function visitMobilePushSettings(longestMs: number): Promise<void> {
  return foreground.untilBackFrom(openMobilePushSettings, longestMs);
}

/**
 * Id of a notification that is no message, such as the one that stays while a driver shares his position. Messages have
 * the number 0 on Android.
 */
const OF_ANDROID = /^expo-notifications:.*\bid=(?!0$)/;

async function load(): Promise<PushDevice> {
  const phone = await import('expo-notifications');
  type Notification = import('expo-notifications').Notification;

  const messageOf = ({ request: { identifier, content } }: Notification): PushMessage => ({
    id: identifier,
    data: content.data ?? {},
  });
  const snapshotOf = ({ granted, canAskAgain }: PushPermissionSnapshot) => ({ granted, canAskAgain });

  let isShown = (_message: PushMessage) => false;
  // By itself, the package shows every message.
  phone.setNotificationHandler({
    handleNotification: async (notification) => {
      const shown = isShown(messageOf(notification));
      return { shouldShowBanner: shown, shouldShowList: shown, shouldPlaySound: shown, shouldSetBadge: shown };
    },
  });

  return {
    readPermission: async () => snapshotOf(await phone.getPermissionsAsync()),
    askPermission: async () => snapshotOf(await foreground.duringSystemScreen(() => phone.requestPermissionsAsync())),
    setChannel: async ({ id, ...channel }) => {
      const chosen = await phone.setNotificationChannelAsync(id, {
        ...channel,
        importance: phone.AndroidImportance.HIGH,
        lockscreenVisibility: phone.AndroidNotificationVisibility.PRIVATE,
      });
      return chosen !== null && chosen.importance < phone.AndroidImportance.DEFAULT;
    },
    setQuietChannel: async ({ id, ...channel }) => {
      await phone.setNotificationChannelAsync(id, {
        ...channel,
        importance: phone.AndroidImportance.LOW,
        lockscreenVisibility: phone.AndroidNotificationVisibility.PRIVATE,
        showBadge: false,
        enableLights: false,
        enableVibrate: false,
        vibrationPattern: [0],
        sound: null,
      });
    },

    readToken: async () => String((await phone.getDevicePushTokenAsync()).data),
    onToken: (listener) => {
      phone.addPushTokenListener(({ data }) => listener(String(data)));
    },
    unregister: () => phone.unregisterForNotificationsAsync(),

    decideShowing: (decide) => {
      isShown = decide;
    },
    onReceived: (listener) => {
      phone.addNotificationReceivedListener((notification) => listener(messageOf(notification)));
    },
    onTap: (listener) => {
      phone.addNotificationResponseReceivedListener(({ notification }) => listener(messageOf(notification)));
    },
    lastTap: () => {
      const response = phone.getLastNotificationResponse();
      return response && messageOf(response.notification);
    },
    forgetLastTap: () => phone.clearLastNotificationResponse(),

    show: (message, channel) =>
      phone.scheduleNotificationAsync({
        content: { ...message, sound: channel.sound },
        trigger: { channelId: channel.id },
      }),
    readShown: async () => {
      const shown = (await phone.getPresentedNotificationsAsync()).sort((one, other) => other.date - one.date);
      return shown.map(({ request }) => request.identifier).filter((id) => !OF_ANDROID.test(id));
    },
    dismiss: (id) => phone.dismissNotificationAsync(id),
    dismissAll: () => phone.dismissAllNotificationsAsync(),
    clearBadge: async () => {
      await phone.setBadgeCountAsync(0);
    },
  };
}
