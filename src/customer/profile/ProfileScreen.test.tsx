/*
 * Runs the profile page inside the whole app, against a sandbox server, and checks the address
 * card and the ways a sign-out can go. Each test signs in and opens the page with `openProfile`,
 * then reads the current route through the function it gets back. Faults and held answers are
 * planned on `sandbox.world`, and have to be in place before the request they are meant for.
 */
import { act, fireEvent, screen } from '@testing-library/react-native';
import { router } from 'expo-router';
import { renderRouter } from 'expo-router/testing-library';
import { sessionCalls } from '@/core/session/sessionCalls';
import { layoutDirection } from '@/platform/layoutDirection';
import { storage } from '@/platform/storage';
import { settle } from '@/testing/renderRoutes';
import { signIn } from '@/testing/signIn';
import { type Fault, planFault } from '../../../sandbox/server/faults';
import { connectSandbox, holdBack } from '../../../sandbox/server/inTests';
import type { Sandbox } from '../../../sandbox/server/sandbox';

let sandbox: Sandbox;

beforeEach(async () => {
  sandbox = connectSandbox();
  jest.spyOn(console, 'warn').mockImplementation(() => undefined);
  // Direction and language are fixed before the app is rendered, since the tests look for buttons
  // and texts by their English names.
  jest.spyOn(layoutDirection, 'isRightToLeft').mockReturnValue(false);
  await storage.write('@nolto_sy_language', 'en');
});

// Ends the session for the next test. This request can fail too, for instance where a test has
// made the logout path drop requests, and that must not fail the test.
afterEach(() => sessionCalls.logout().catch(() => undefined));

/** Skips the app's own timers. */
async function pass() {
  // Work under way is settled first, so that the timers it starts are there to be advanced, and
  // what those timers set off is settled after. The three seconds pass on Jest's fake clock.
  await settle();
  await act(() => jest.advanceTimersByTimeAsync(3000));
  await settle();
}

/**
 * Signs in before rendering, so that the app starts with a session. `route` is a function because
 * the route changes during a test. It joins the segments, which keep the group names, as in
 * '/(auth)/role-select'.
 */
async function openProfile(account = 'customer') {
  await signIn('customer', { account });
  const app = await renderRouter('src/routes', { initialUrl: '/profile' });
  await pass();
  await pass();
  return { route: () => `/${app.getSegments().join('/')}` };
}

/**
 * Two presses are needed: 'Log Out' on the page asks first, and 'Sign out' confirms.
 */
async function signOut() {
  await fireEvent.press(screen.getByRole('button', { name: 'Log Out' }));
  await pass();
  await fireEvent.press(screen.getByRole('button', { name: 'Sign out' }));
  await pass();
}

/**
 * A place may lack its name in either language. `area` has no English one, so the card has to fall
 * back to the Arabic.
 */
const name = (ar: string | null, en: string | null) => ({ ar, en });
const place = name('المزة', 'Mazzeh');
const area = name('الفيلات', null);
const street = name(null, 'Orchard Street');

function answerWith(deliveryAddress: string, names: object): Partial<Fault> {
  const geography = { governorateId: 'damascus', placeId: 'mazzeh', names };
  return { status: 200, body: { success: true, deliveryAddress, address: { geography } } };
}

// The names are given as street, area, place but expected as place, area, street: the card sets
// the order, from the widest to the narrowest. Where the last column is undefined, no line of
// places may appear.
test.each([
  [
    'the address and its places',
    answerWith('Orchard Street 3', { street, area, place }),
    'Orchard Street 3',
    'Mazzeh · الفيلات · Orchard Street',
  ],
  ['one place alone', answerWith('Orchard Street 3', { area }), 'Orchard Street 3', 'الفيلات'],
  ['the way to a first address', answerWith('', {}), 'Add a delivery address', undefined],
  ['that the address could not be read', { status: 500 }, 'Unable to load the address', undefined],
])('the address card shows %s', async (_, answer, address, places) => {
  planFault(sandbox.world, { path: '/api/customer/location', kind: 'refuse', next: 9, ...answer });
  const { route } = await openProfile();
  // `filter(Boolean)` drops the missing line of places. The same lines are checked twice: joined
  // by '. ' as the button's accessible name, and with nothing between them as its visible text. A
  // first address gives 'Saved delivery address. Add a delivery address. Manage addresses'.
  const lines = ['Saved delivery address', address, places, 'Manage addresses'].filter(Boolean);
  const card = screen.getByRole('button', { name: lines.join('. ') });
  expect(card).toHaveTextContent(lines.join(''));
  await fireEvent.press(card);
  await pass();
  expect(route()).toMatch(/delivery-address|not-found/);
});

test('a sign-out opens the role selection at once, and its late end changes nothing', async () => {
  const { route } = await openProfile();
  // The answer to the logout is held until `letGo` is called, so the role selection below can only
  // have opened without waiting for it.
  const letGo = holdBack(sandbox.world, '/api/auth/logout');
  await signOut();
  expect(route()).toBe('/(auth)/role-select');

  // The customer moves on before the answer comes. If the late end of the sign-out navigated
  // again, the last check would find another route than the login.
  await act(() => router.push('/(auth)/login'));
  letGo();
  await pass();
  // Makes sure that the logout did reach the server, and that no request came after it.
  expect(sandbox.world.received.at(-1)?.path).toBe('/api/auth/logout');
  expect(route()).toBe('/(auth)/login');
});

test('a sign-out that the server does not hear of says so, and the customer is signed out', async () => {
  const { route } = await openProfile();
  // Planned after the page has opened and before the sign-out, the only step here that calls this
  // path.
  planFault(sandbox.world, { path: '/api/auth/logout', kind: 'drop', next: 9 });
  await signOut();
  expect(route()).toBe('/(auth)/role-select');
  expect(screen.getByText('Something went wrong')).toBeTruthy();
});
