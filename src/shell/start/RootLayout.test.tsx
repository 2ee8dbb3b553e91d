/*
 * Runs the real routes against the sandbox server, from the launch cover to the sign-out.
 * `startApp` signs in, renders the router and lets time pass. The cases then compare the route and
 * the screen at chosen moments, so their waits depend on the times in `RootLayout`.
 */
import { act, fireEvent, screen } from '@testing-library/react-native';
import { router } from 'expo-router';
import { renderRouter } from 'expo-router/testing-library';
import { I18nManager } from 'react-native';
import type { MobileRole } from '@/core/session/record';
import { sessionCalls } from '@/core/session/sessionCalls';
import { foreground } from '@/platform/foreground';
import { restartApp } from '@/platform/restartApp';
import { signIn } from '@/testing/signIn';
import { planFault } from '../../../sandbox/server/faults';
import { connectSandbox, holdBack } from '../../../sandbox/server/inTests';
import type { World } from '../../../sandbox/server/world';

// Never settles, so code that awaits the restart goes no further, as if the app had ended.
jest.mock('@/platform/restartApp', () => ({ restartApp: jest.fn(() => new Promise(() => undefined)) }));

// The first case loads the code of the whole app, which takes long.
jest.setTimeout(60_000);

const WORKSPACES = ['/(customer)', '/(driver)', '/(merchant)', '/support', '/(tenant)', '/superadmin'] as const;

let world: World;

beforeEach(() => {
  ({ world } = connectSandbox());
  // The right direction for Arabic, so that only the case that changes it restarts the app for
  // that reason.
  I18nManager.isRTL = true;
  // The router warns about every protected screen that it does not open.
  jest.spyOn(console, 'warn').mockImplementation(() => undefined);
});

// The session must not reach the next case. A case without one, or with a failing server, may make
// this reject.
afterEach(() => sessionCalls.logout().catch(() => undefined));

async function pass(milliseconds: number) {
  await act(() => jest.advanceTimersByTimeAsync(milliseconds));
}

/**
 * `portal` is the role to sign in with when the account is not named after it. The default wait of
 * 3000 ms outlasts the cover's 1800 ms.
 */
async function startApp(account: string, portal = account, wait = 3000) {
  if (account !== 'nobody') await signIn(portal as MobileRole, { account });
  const app = await renderRouter('src/routes', { initialUrl: '/' });
  await pass(wait);
  // Segments keep the groups in brackets, which tell the workspaces apart.
  return { route: () => `/${app.getSegments().join('/')}` };
}

test.each([
  { account: 'nobody', start: '/(auth)/role-select' },
  { account: 'customer', start: '/(customer)' },
  { account: 'driver', start: '/(driver)' },
  { account: 'merchant', start: '/(merchant)' },
  { account: 'tenant', start: '/(tenant)' },
  { account: 'support', start: '/support' },
  { account: 'superadmin', start: '/superadmin' },
  { account: 'merchant-applicant', portal: 'merchant', start: '/(auth)/pending' },
  { account: 'customer-suspended', portal: 'customer', start: '/(auth)/role-select' },
])('$account starts at $start and gets into no other workspace', async ({ account, portal, start }) => {
  const { route } = await startApp(account, portal);
  expect(route()).toBe(start);

  // The list includes the account's own workspace, which must not move it either.
  for (const workspace of WORKSPACES) {
    await act(() => router.push(workspace));
    await pass(500);
    expect(route()).toBe(start);
  }

  // A page open to everyone shows that navigation works, so the refusals above come from the
  // protection of the routes.
  await act(() => router.push('/legal'));
  expect(route()).toBe('/legal');
  await act(() => router.push('/'));
  await pass(500);
  expect(route()).toBe(start);
});

const cover = () => screen.queryAllByLabelText('NOLTO Devid application loading');

test('the home is loaded behind the launch cover', async () => {
  // At 1500 ms the cover is still up, and 400 ms later its 1800 ms are over. In between, the home
  // is mounted but hidden, so text queries skip it.
  const { route } = await startApp('merchant', 'merchant', 1500);
  expect(cover()).toHaveLength(1);
  expect(route()).toBe('/(merchant)');
  expect(screen.queryByText('نظرة على متجرك')).toBeNull();
  await pass(400);
  expect(cover()).toHaveLength(0);
  expect(screen.getByText('نظرة على متجرك')).toBeTruthy();
});

test('a phone with the wrong text direction restarts the app behind its first launch cover', async () => {
  I18nManager.isRTL = false;
  await startApp('nobody', 'customer', 500);
  expect(restartApp).toHaveBeenCalledTimes(1);
});

test('an app that has come back without the answer to its question restarts, but not while the session is renewed', async () => {
  const { promise: answer, resolve: giveAnswer } = Promise.withResolvers<void>();
  // Has to begin before the app starts, because `LostAnswer` looks only at its first render
  // whether a system screen is open.
  const asked = foreground.duringSystemScreen(() => answer);
  const renew = holdBack(world, '/api/auth/refresh');
  await startApp('driver');
  expect(restartApp).not.toHaveBeenCalled();
  renew();
  await pass(3000);
  expect(restartApp).toHaveBeenCalledTimes(1);
  // Ends the system screen, so that it does not stay open for later cases.
  giveAnswer();
  await asked;
});

test.each([
  { account: 'support', tab: 'الملف الشخصي', screen: 'the workspace that is on view', server: 'hears of it' },
  { account: 'driver-applicant', portal: 'driver', screen: 'the application', server: 'cannot be reached' },
])('a sign-out closes $screen when the server $server', async ({ account, portal, tab, server }) => {
  const { route } = await startApp(account, portal);
  if (tab) await fireEvent.press(screen.getByLabelText(tab));
  await pass(500);
  // Planned before the button is pressed, so that the fault is in place when the logout request
  // goes out.
  if (server === 'cannot be reached') planFault(world, { path: '/api/auth/logout', kind: 'drop', next: 9 });
  await fireEvent.press(screen.getByRole('button', { name: 'تسجيل الخروج' }));
  await pass(500);
  // The question has a button with the same name as the one that opened it, and the second match
  // is the one that confirms.
  const [, confirm] = screen.getAllByRole('button', { name: 'تسجيل الخروج' });
  if (!confirm) throw new Error('The app did not ask back.');
  await fireEvent.press(confirm);
  await pass(500);
  expect(route()).toBe('/(auth)/role-select');
  // Nothing of the closed workspace may be reachable by going back.
  expect(router.canGoBack()).toBe(false);
});

test('the app keeps its state when the time for loading fonts ends behind it', async () => {
  await startApp('nobody');
  await fireEvent.press(screen.getByRole('radio', { name: 'سائق' }));
  // The 3000 ms of the start and these 1000 pass the font limit of 3500. Mounting the app anew at
  // that moment would lose the chosen role.
  await pass(1000);
  expect(screen.getByRole('radio', { name: 'سائق', checked: true })).toBeTruthy();
});
