import { AppState, type AppStateStatus } from 'react-native';
import type { MobileRole, MobileSession } from '@/core/session/record';
import { displayFinancialReference } from '@/finance/financialReference';
import { network } from '@/platform/network';
import type { PushMessage } from '@/platform/push';
import { storage } from '@/platform/storage';
import { deviceWork } from '@/shell/start/deviceWork';
import { answers } from '@/testing/answers';
import { notificationPermission, phone, phoneNotifications } from '@/testing/phoneNotifications';
import { signIn } from '@/testing/signIn';
import { planFault } from '../../../sandbox/server/faults';
import { connectSandbox, holdBack } from '../../../sandbox/server/inTests';
import type { Sandbox } from '../../../sandbox/server/sandbox';
import { subscribeToMobileNotificationRefresh } from './inboxRefresh';
import { observeMobilePushRoute } from './observedRoute';
import { ringForNews } from './readInbox';
import { deactivateMobilePushToken } from './registration';
import { getMobilePushRegistrationState } from './registrationState';

jest.mock('expo-notifications', () => require('@/testing/phoneNotifications').phoneNotifications);
jest.mock('expo-constants', () => ({ expoConfig: { extra: { devidAndroidPushConfigured: true } } }));
jest.mock('expo', () => ({ ...jest.requireActual('expo'), isRunningInExpoGo: () => false }));
const mockPush = jest.fn();
jest.mock('expo-router', () => ({ router: { push: (target: unknown) => mockPush(target) } }));

const TOKENS = '/api/notifications/device-tokens';
const MINUTE = 60_000;
/** All tests use the same messages. A new day for each test keeps them from looking like old ones. */
let today = Date.now();

/** All listeners for the state of the app. Some are never removed. */
const appStateListeners = new Set<(state: AppStateStatus) => void>();
jest.spyOn(AppState, 'addEventListener').mockImplementation((_, listener) => {
  appStateListeners.add(listener as never);
  return { remove: () => appStateListeners.delete(listener as never) };
});

let sandbox: Sandbox;
let bound: MobileSession | undefined;
let unbind = () => {};

beforeEach(async () => {
  today += 1440 * MINUTE;
  jest.useFakeTimers({ now: today });
  sandbox = connectSandbox();
  AppState.currentState = 'active';
  phone.permission = notificationPermission.granted;
  phone.shown = [];
  phoneNotifications.clearLastNotificationResponse();
  observeMobilePushRoute(['(merchant)']);
});

afterEach(async () => {
  if (bound) await signOut(bound);
  jest.useRealTimers();
  for (const key of ['fcm_device_token', 'fcm_device_token_pending', 'last_push_response']) {
    await storage.remove(`@nolto_sy_${key}`);
  }
});

/** Moves the clock, and waits until the server has answered all requests. */
async function pass(milliseconds = 0): Promise<void> {
  await jest.advanceTimersByTimeAsync(milliseconds);
  await answers();
}

async function open(session: MobileSession, language: 'ar' | 'en' = 'ar', isInOwnArea = true): Promise<void> {
  unbind();
  bound = session;
  unbind = deviceWork.subscribeToMobilePush(session, language, isInOwnArea);
  await pass();
}

async function signInAs(role: MobileRole): Promise<MobileSession> {
  const session = await signIn(role);
  sandbox.world.received = [];
  return session;
}

async function signOut(session: MobileSession): Promise<void> {
  unbind();
  const over = deactivateMobilePushToken(session).catch(() => undefined);
  await pass();
  await over;
}

function comeBack(): void {
  for (const state of ['background', 'active'] satisfies AppStateStatus[]) {
    for (const listener of appStateListeners) listener(state);
  }
}

const sent = () =>
  sandbox.world.received.filter(({ path }) => path === TOKENS).map(({ method, status }) => `${method} ${status}`);
const devices = () =>
  [...sandbox.world.devices].map(([token, { accountId, language }]) => [token, accountId, language]);

describe('the phone is registered', () => {
  test('once, and anew in another language', async () => {
    const session = await signInAs('merchant');
    await open(session);
    expect(devices()).toEqual([[phone.token, 'merchant', 'ar']]);
    expect(getMobilePushRegistrationState(session)).toEqual({ status: 'registered' });
    await open(session);
    comeBack();
    await pass(5 * MINUTE);
    expect(sent()).toEqual(['POST 200']);
    await open(session, 'en');
    expect(devices()).toEqual([[phone.token, 'merchant', 'en']]);
  });

  test('for the next person after the last one has signed out, also when the server had forgotten the phone', async () => {
    const merchant = await signInAs('merchant');
    await open(merchant);
    sandbox.world.devices.clear();
    await signOut(merchant);
    expect(sent()).toEqual(['POST 200', 'DELETE 404']);
    await open(await signInAs('driver'));
    expect(devices()).toEqual([[phone.token, 'driver', 'ar']]);
    expect(sent()).toEqual(['POST 200']);
  });

  test('under a new token when the server still holds the old one for somebody else', async () => {
    const { token } = phone;
    const merchant = await signInAs('merchant');
    await open(merchant);
    unbind();
    const driver = await signInAs('driver');
    await open(driver);
    expect(phone.token).not.toBe(token);
    expect(devices()).toContainEqual([phone.token, 'driver', 'ar']);
    expect(getMobilePushRegistrationState(driver)).toEqual({ status: 'registered' });
  });

  test('under the token that the push service gives it while the server is answering', async () => {
    const answer = holdBack(sandbox.world, TOKENS);
    await open(await signInAs('merchant'));
    phone.renewToken();
    answer();
    await pass();
    expect(devices()).toEqual([[phone.token, 'merchant', 'ar']]);
  });

  test('not for somebody who has signed out while the server was answering', async () => {
    const session = await signInAs('merchant');
    planFault(sandbox.world, { path: TOKENS, kind: 'slow', delayMs: 300 });
    await open(session);
    await signOut(session);
    expect(devices()).toEqual([]);

    // Nor while the code for notifications was being loaded.
    deviceWork.subscribeToMobilePush(session, 'ar', true)();
    await pass();
    expect(devices()).toEqual([]);
  });

  test('a little later when the server fails, and not again by itself when it refuses', async () => {
    const session = await signInAs('merchant');
    planFault(sandbox.world, { path: TOKENS, kind: 'refuse', status: 503 });
    await open(session);
    expect(getMobilePushRegistrationState(session)).toMatchObject({
      status: 'retrying',
      stage: 'backend-registration',
    });
    await pass(5000);
    expect(getMobilePushRegistrationState(session)).toEqual({ status: 'registered' });

    planFault(sandbox.world, { path: TOKENS, kind: 'refuse', status: 422 });
    await open(session, 'en');
    await pass(5 * MINUTE);
    expect(getMobilePushRegistrationState(session)).toMatchObject({ status: 'configuration-error' });
    expect(sent()).toEqual(['POST 503', 'POST 200', 'POST 422']);
  });

  test('no longer once the network is back for whoever has signed out without it', async () => {
    const session = await signInAs('merchant');
    await open(session);
    const { token } = phone;
    const onNetwork = jest.spyOn(network, 'onChange');
    jest.spyOn(phoneNotifications, 'unregisterForNotificationsAsync').mockRejectedValueOnce(new Error('No network'));
    planFault(sandbox.world, { path: TOKENS, kind: 'drop' });
    await signOut(session);
    expect(phone.token).toBe(token);
    for (const [tell] of onNetwork.mock.calls) tell(true);
    await pass();
    expect(phone.token).not.toBe(token);
  });

  test('no longer once the person has taken the permission away', async () => {
    const session = await signInAs('merchant');
    await open(session);
    phone.permission = notificationPermission.refused;
    comeBack();
    await pass();
    expect(devices()).toEqual([]);
    expect(getMobilePushRegistrationState(session)).toEqual({ status: 'permission-denied', canAskAgain: false });
  });

  test('no longer without the permission, also when the server hears of it late', async () => {
    const session = await signInAs('merchant');
    await open(session);
    phone.permission = notificationPermission.refused;
    planFault(sandbox.world, { path: TOKENS, kind: 'drop' });
    comeBack();
    await pass();
    expect(devices()).toHaveLength(1);
    expect(getMobilePushRegistrationState(session)).toEqual({ status: 'permission-denied', canAskAgain: false });
    await pass(5_000);
    expect(devices()).toEqual([]);

    phone.permission = notificationPermission.granted;
    planFault(sandbox.world, { path: TOKENS, kind: 'drop' });
    comeBack();
    await pass();
    expect(getMobilePushRegistrationState(session)).toMatchObject({ status: 'retrying' });
  });
});

let count = 0;

/** The newest notification of an account, as a message of the push service. */
async function message(role: MobileRole = 'merchant'): Promise<PushMessage> {
  const inbox = await sandbox.app.request(`/api/${role}/notifications`, { headers: headersOf(role) });
  const [{ id }] = await inbox.json();
  count += 1;
  return { id: `push-${count}`, data: { notificationId: id } };
}

function headersOf(role: MobileRole): Record<string, string> {
  const session = sandbox.world.sessions.findLast(({ accountId }) => accountId === role);
  return { authorization: `Bearer ${[...(session?.accessTokens.keys() ?? [])].at(-1)}` };
}

describe('a message that arrives while the app is open', () => {
  test('is shown once, in the words of the server, and what it is about is read again', async () => {
    const session = await signInAs('merchant');
    await open(session);
    const refresh = jest.fn();
    const end = subscribeToMobileNotificationRefresh(session, refresh);
    const push = await message();
    await phone.receive({ ...push, title: 'From anywhere' });
    await pass();
    await phone.receive({ ...push, id: 'again' });
    await pass();
    expect(phone.shown).toHaveLength(1);
    expect(phone.shown[0]?.title).not.toBe('From anywhere');
    expect(phone.shown[0]?.title).toBeTruthy();
    expect(refresh).toHaveBeenCalledTimes(1);
    // The proof counts once, so the same notification cannot be shown again.
    const [own] = phone.shown;
    if (own) await phone.receive(own);
    expect(phone.shown).toHaveLength(1);
    end();
  });

  test('reads as in the inbox: in the language of the app, and with the reference that support knows', async () => {
    await open(await signInAs('merchant'));
    const { support, clock } = sandbox.world;
    Object.assign(support.tickets.find(({ id }) => id === 'ticket-2003') ?? {}, {
      subject: 'Ticket #9f1c status is now RESOLVED.',
      resolutions: [{ at: clock.text(), byRole: 'TENANT_ADMIN' }],
    });
    await phone.receive(await message());
    await pass();
    const reference = displayFinancialReference('ticket-2003');
    expect(phone.shown[0]?.body).toBe(`أصبحت التذكرة \u2066#${reference}\u2069 محلولة.`);
  });

  test('is shown although the person comes back to the app at that moment', async () => {
    const session = await signInAs('merchant');
    await open(session);
    const push = await message();
    void phone.receive(push);
    unbind();
    await open(session);
    await pass(2000);
    expect(phone.shown).toHaveLength(1);
  });

  test('is kept while the session is confirmed or the network is away, and shown once', async () => {
    const session = await signInAs('merchant');
    await open(session);
    const push = await message();
    unbind();
    await phone.receive(push);
    await pass(MINUTE);
    planFault(sandbox.world, { path: '/api/merchant/notifications', kind: 'drop', next: 4 });
    await open(session);
    expect(phone.shown).toEqual([]);
    for (let second = 0; second < 60; second += 1) await pass(1000);
    comeBack();
    await pass();
    expect(phone.shown).toHaveLength(1);
  });

  test('rings from the inbox while its push message is late, but not again for what Android has shown meanwhile', async () => {
    const session = await signInAs('merchant');
    await open(session);
    const order = sandbox.world.orders.find(({ storeId }) => storeId === 'store-yasmin');
    if (!order) throw new Error('The store has no order.');
    const read = async () => {
      const inbox = await sandbox.app.request('/api/merchant/notifications', { headers: headersOf('merchant') });
      ringForNews(await inbox.json());
      await pass();
    };
    const arrive = (id: string) => {
      const at = sandbox.world.clock.text();
      sandbox.world.orders.push({
        ...order,
        id,
        steps: [{ status: 'PENDING_STORE_CONFIRMATION', at, by: 'CUSTOMER' }],
      });
    };
    arrive('while-away');
    await pass(2_000);
    comeBack();
    await pass();
    await read();
    expect(phone.shown).toEqual([]);

    await pass(2_000);
    arrive('late');
    await read();
    await read();
    expect(phone.shown).toHaveLength(1);
    await phone.receive(await message());
    await pass();
    expect(phone.shown).toHaveLength(1);

    // The store's owner has read it at home.
    await pass(2_000);
    arrive('read-at-home');
    const { data } = await message();
    sandbox.world.readNotifications.set(String(data.notificationId), sandbox.world.clock.text());
    await read();
    expect(phone.shown).toHaveLength(2);

    // Android shows what comes while the app is not in view, and the answer to an earlier request may name it, too.
    arrive('just-left');
    AppState.currentState = 'background';
    await read();
    expect(phone.shown).toHaveLength(2);
  });

  test.each([
    ['merchant', 1],
    ['customer', 0],
  ] as const)('that a %s has read on another phone is shown %i times', async (role, times) => {
    await open(await signInAs(role));
    const push = await message(role);
    sandbox.world.readNotifications.set(String(push.data.notificationId), sandbox.world.clock.text());
    await phone.receive(push);
    await pass();
    expect(phone.shown).toHaveLength(times);
  });

  test('leaves room for the next ones, as Android drops the message after the fiftieth', async () => {
    await open(await signInAs('merchant'));
    const notice = 'expo-notifications://foreign_notifications?id=481756';
    const older = Array.from(
      { length: 49 },
      (_, place) => `expo-notifications://foreign_notifications?tag=${place}&id=0`,
    );
    phone.shown = [notice, ...older].map((id) => ({ id, data: {} }));
    comeBack();
    await pass();
    expect(phone.shown.map(({ id }) => id)).toEqual([notice, ...older.slice(-8)]);
    await phone.receive(await message());
    await pass();
    expect(phone.shown).toHaveLength(9);
    expect(phone.shown.at(-1)?.title).toBeTruthy();
  });

  test('is not shown to somebody else', async () => {
    await signInAs('merchant');
    const push = await message();
    await open(await signInAs('driver'));
    await phone.receive(push);
    await pass();
    expect(phone.shown).toEqual([]);
  });
});

describe('a tapped message', () => {
  const opened = () => mockPush.mock.calls.map(([target]) => target);
  const target = ({ data }: PushMessage) => ({ pathname: '/(merchant)/notifications', params: data });
  const arrive = ({ data }: PushMessage) =>
    observeMobilePushRoute(['(merchant)', 'notifications'], data as Record<string, string>);

  test('that opened the app leads to its notification, and not again after a restart', async () => {
    const session = await signInAs('merchant');
    const push = await message();
    phone.tap(push);
    await open(session);
    expect(opened()).toEqual([target(push)]);
    arrive(push);
    await open(session);
    comeBack();
    await pass(10_000);
    expect(opened()).toHaveLength(1);
  });

  test('waits until the person is back on their own screens', async () => {
    const session = await signInAs('merchant');
    await open(session, 'ar', false);
    const push = await message();
    phone.tap(push);
    await pass(10_000);
    expect(opened()).toEqual([]);
    await open(session);
    expect(opened()).toEqual([target(push)]);
  });

  test.each([502, 429])('is looked up again when the server answers with %i', async (status) => {
    await open(await signInAs('merchant'));
    // The app also looks for taps of its own accord when it is opened, and a little later.
    await pass(2000);
    const push = await message();
    planFault(sandbox.world, { path: '/api/merchant/notifications', kind: 'refuse', status });
    phone.tap(push);
    await pass();
    await pass(2000);
    expect(opened()).toEqual([target(push)]);
  });

  test.each([
    ['notification', { type: 'ORDER' }, '/(merchant)/notifications', { notificationId: '17' }],
    [
      'payment',
      { type: 'sham_cash.payment_verified', data: { gatewayMode: 'live', collectionId: 7 } },
      '/(customer)/central-payment/[collectionId]',
      { collectionId: '7' },
    ],
  ])('leads to its %s also if the server numbers these', async (_, about, pathname, params) => {
    const role = pathname.includes('merchant') ? 'merchant' : 'customer';
    await open(await signInAs(role));
    const body = { id: 17, recipientType: role.toUpperCase(), ...about };
    planFault(sandbox.world, { path: `/api/${role}/notifications/17`, kind: 'refuse', status: 200, body });
    phone.tap({ id: 'push-17', data: { notificationId: '17' } });
    await pass();
    expect(opened()).toEqual([{ pathname, params }]);
  });

  test('waits for the network', async () => {
    await open(await signInAs('merchant'));
    const push = await message();
    planFault(sandbox.world, { path: '/api/merchant/notifications', kind: 'drop', next: 4 });
    phone.tap(push);
    for (let second = 0; second < 20; second += 1) await pass(1000);
    expect(opened()).toEqual([]);
    for (let second = 0; second < 20; second += 1) await pass(1000);
    expect(opened()[0]).toEqual(target(push));
  });

  test('waits for its person to sign in, and leads nobody else anywhere', async () => {
    const merchant = await signInAs('merchant');
    const push = await message();
    await signOut(merchant);
    phone.tap(push);
    const driver = await signInAs('driver');
    await open(driver);
    await pass(10_000);
    expect(opened()).toEqual([]);
    await signOut(driver);
    await open(await signInAs('merchant'));
    expect(opened()).toEqual([target(push)]);
  });

  test('is opened up to three times while its screen does not appear', async () => {
    await open(await signInAs('merchant'));
    const push = await message();
    phone.tap(push);
    await pass();
    observeMobilePushRoute(['(merchant)', 'notifications'], { notificationId: 'another' });
    for (let time = 0; time < 5; time += 1) await pass(3500);
    comeBack();
    await pass(3500);
    expect(opened()).toHaveLength(3);
  });
});
