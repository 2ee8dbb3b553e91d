import type { PushMessage, PushPermissionSnapshot } from '@/platform/push';

type Permission = PushPermissionSnapshot & { status: string };

/**
 * What the package answers. On Android 13 or later, `asks` is the state before the first question, and after one refusal.
 * `refused` also follows a question that was closed with "back", although Android would ask again.
 */
export const notificationPermission = {
  granted: { granted: true, canAskAgain: true, status: 'granted' },
  asks: { granted: false, canAskAgain: true, status: 'denied' },
  refused: { granted: false, canAskAgain: false, status: 'denied' },
} satisfies Record<string, Permission>;

type Listener = (value: never) => void;

/**
 * A stand-in for the notifications of a phone: `jest.mock('expo-notifications', () => phoneNotifications.package)`. A
 * test calls `phone.receive` and `phone.tap`; `phone.shown` holds the notifications that are on view.
 */
function createPhone() {
  const listeners = { token: new Set<Listener>(), received: new Set<Listener>(), tap: new Set<Listener>() };
  const add = (kind: keyof typeof listeners) => (listener: Listener) => {
    listeners[kind].add(listener);
    return { remove: () => listeners[kind].delete(listener) };
  };
  const tell = (kind: keyof typeof listeners, value: unknown) => {
    for (const listener of [...listeners[kind]]) listener(value as never);
  };
  const asNotification = ({ id, data }: PushMessage) => ({ request: { identifier: id, content: { data } } });

  type Shown = PushMessage & { title?: string; body?: string };
  type Handler = { handleNotification: (notification: object) => Promise<{ shouldShowBanner: boolean }> };
  /** Until the app decides, everything is shown. */
  let handler: Handler = { handleNotification: async () => ({ shouldShowBanner: true }) };
  let last: object | null = null;
  let count = 0;

  const phone = {
    permission: notificationPermission.asks as Permission,
    /** The permission after the user has answered the phone's question. */
    answer: notificationPermission.granted as Permission,
    questions: 0,
    /** How loud the user lets the channels be, as far as they have changed it. */
    importance: undefined as number | undefined,
    token: 'token-1',
    shown: [] as Shown[],

    /** The push service replaces the phone's token by itself, as it does now and then. */
    renewToken(): void {
      phone.token += '-renewed';
      tell('token', { data: phone.token });
    },
    /** Delivers a message while the app is open. */
    async receive(message: Shown): Promise<void> {
      tell('received', asNotification(message));
      const { shouldShowBanner } = await handler.handleNotification(asNotification(message));
      if (shouldShowBanner) phone.shown.push(message);
    },
    tap(message: PushMessage): void {
      last = { notification: asNotification(message) };
      tell('tap', last);
    },
  };

  const module = {
    AndroidImportance: { LOW: 4, DEFAULT: 5, HIGH: 6 },
    AndroidNotificationVisibility: { PRIVATE: 2 },
    getPermissionsAsync: async () => phone.permission,
    requestPermissionsAsync: async () => {
      phone.questions += 1;
      phone.permission = phone.answer;
      return phone.permission;
    },
    setNotificationChannelAsync: async (id: string, channel: { importance: number }) => ({
      ...channel,
      id,
      importance: phone.importance ?? channel.importance,
    }),
    getDevicePushTokenAsync: async () => ({ type: 'android', data: phone.token }),
    unregisterForNotificationsAsync: async () => {
      count += 1;
      phone.token = `token-${count + 1}`;
    },
    addPushTokenListener: add('token'),
    addNotificationReceivedListener: add('received'),
    addNotificationResponseReceivedListener: add('tap'),
    setNotificationHandler: (next: Handler) => {
      handler = next;
    },
    getLastNotificationResponse: () => last,
    clearLastNotificationResponse: () => {
      last = null;
    },
    scheduleNotificationAsync: async ({ content }: { content: Shown }) => {
      count += 1;
      const id = `own-${count}`;
      await phone.receive({ ...content, id });
      return id;
    },
    getPresentedNotificationsAsync: async () =>
      phone.shown.map((message, date) => ({ ...asNotification(message), date })),
    dismissNotificationAsync: async (id: string) => {
      phone.shown = phone.shown.filter((message) => message.id !== id);
    },
    dismissAllNotificationsAsync: async () => {
      phone.shown = [];
    },
    setBadgeCountAsync: async () => true,
  };
  return { phone, module };
}

export const { phone, module: phoneNotifications } = createPhone();
