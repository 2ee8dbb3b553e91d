import type { PushMessage, PushPermissionSnapshot } from '@/platform/push';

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
  let handler: { handleNotification: (notification: object) => Promise<{ shouldShowBanner: boolean }> } | null = null;
  let last: object | null = null;
  let count = 0;

  const phone = {
    permission: { granted: true, canAskAgain: true, status: 'granted' } as PushPermissionSnapshot,
    /** The permission after the user has answered the phone's question. */
    answer: { granted: true, canAskAgain: true, status: 'granted' } as PushPermissionSnapshot,
    questions: 0,
    token: 'token-1',
    shown: [] as Shown[],

    /** Delivers a message while the app is open. */
    async receive(message: Shown): Promise<void> {
      tell('received', asNotification(message));
      const { shouldShowBanner } = (await handler?.handleNotification(asNotification(message))) ?? {};
      if (shouldShowBanner) phone.shown.push(message);
    },
    tap(message: PushMessage): void {
      last = { notification: asNotification(message) };
      tell('tap', last);
    },
  };

  const module = {
    AndroidImportance: { LOW: 4, HIGH: 6 },
    AndroidNotificationVisibility: { PRIVATE: 2 },
    getPermissionsAsync: async () => phone.permission,
    requestPermissionsAsync: async () => {
      phone.questions += 1;
      phone.permission = phone.answer;
      return phone.permission;
    },
    setNotificationChannelAsync: async () => null,
    getDevicePushTokenAsync: async () => ({ type: 'android', data: phone.token }),
    unregisterForNotificationsAsync: async () => {
      count += 1;
      phone.token = `token-${count + 1}`;
    },
    addPushTokenListener: add('token'),
    addNotificationReceivedListener: add('received'),
    addNotificationResponseReceivedListener: add('tap'),
    setNotificationHandler: (next: typeof handler) => {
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
