/*
 * Tests the screen for a store's drivers against a sandbox server connected within the test. Each
 * test starts with a newly connected world, plans a fault in it where needed, and works the screen
 * through its labels. Requests and memberships are read back from that world, so both the screen
 * and the server's side can be checked. A fault has to be planned before the press or the opening
 * that should meet it.
 */
import { act, fireEvent, screen, waitFor } from '@testing-library/react-native';
import { queryClient } from '@/core/queryCache';
import { renderRoutes, settle } from '@/testing/renderRoutes';
import { signIn } from '@/testing/signIn';
import { planFault } from '../../../sandbox/server/faults';
import { connectSandbox } from '../../../sandbox/server/inTests';
import type { World } from '../../../sandbox/server/world';
import { StoreDriversScreen } from './StoreDriversScreen';

const path = '/api/merchant/own-drivers';
/**
 * Replaced before each test, so the helpers read it when they are called and must not keep a copy.
 */
let world: World;

beforeEach(() => {
  world = connectSandbox().world;
});

async function open() {
  // Signing in comes first, because the screen reads the merchant's team as soon as it is drawn.
  await signIn('merchant');
  await renderRoutes({ '(merchant)/own-drivers': StoreDriversScreen }, { initialUrl: '/own-drivers' });
  await settle();
}

async function press(name: string | RegExp) {
  // A label can occur more than once, for instance on a button and again in a dialog above it. The
  // last match in the tree is the one pressed.
  const [control] = screen.getAllByLabelText(name).slice(-1);
  // getAllByLabelText already throws when nothing matches; the condition is there for the type of
  // the destructured element.
  if (control) await fireEvent.press(control);
  await settle();
}

async function fill(values: Record<string, string>) {
  // getByLabelText throws on a missing or doubled label, so a misspelt key does not pass
  // unnoticed.
  for (const [label, value] of Object.entries(values)) {
    await fireEvent.changeText(screen.getByLabelText(label), value);
  }
}

/**
 * Contains outer spaces and Arabic digits. The stored membership has to read 'Omar Jaber' and
 * 0944000009 all the same.
 */
const omar = { 'Full name': ' Omar Jaber ', Phone: ' ٠٩٤٤٠٠٠٠٠٩', Email: 'driver2@devid.example ' };
const sent = (method: string) => world.received.filter((one) => one.path === path && one.method === method).length;
/**
 * Compares with the trimmed address, so an email stored with its trailing space would not be
 * found.
 */
const invited = () => world.memberships.filter(({ email }) => email === 'driver2@devid.example');

test('a driver is invited once, although the answer is lost, and the next form is empty', async () => {
  await open();
  await press('Add new driver');
  // The email lacks its ending here, and that alone must keep the button disabled, as name and
  // phone are already filled in.
  await fill({ ...omar, Email: 'driver2@devid' });
  expect(screen.getByRole('button', { name: 'Send invitation' })).toBeDisabled();
  await fill(omar);
  await press('Managed by merchant');
  // The invitation is stored but its answer is lost. The screen can then say no more than 'Saved',
  // since nothing is known about the email.
  planFault(world, { path, method: 'POST', kind: 'dropAnswer' });
  await press('Send invitation');
  expect(screen.getByText('Saved')).toBeTruthy();
  expect(invited()).toMatchObject([{ name: 'Omar Jaber', phone: '0944000009', mode: 'MERCHANT_MANAGED' }]);
  expect(sent('POST')).toBe(1);
  await press('OK');
  expect(screen.getByLabelText('Omar Jaber · View driver details')).toBeTruthy();
  await press('Add new driver');
  expect(screen.getByLabelText('Full name')).toHaveProp('value', '');
  // 'Managed by merchant' belonged to the form that was sent. The new form has no choice yet and
  // shows the store's terms.
  expect(screen.getByRole('radio', { name: 'Directly to driver' })).toBeChecked();
});

test('a driver is invited on the terms on view, also when a colleague changes those of the store meanwhile', async () => {
  const store = { driverSettlement: 'MERCHANT_MANAGED' } as const;
  await open();
  await press('Add new driver');
  await fill(omar);
  // Changes the store directly in the world, past the screen. The invalidation that follows brings
  // the new terms to the client while the sheet is open.
  Object.assign(world.stores.find(({ id }) => id === 'store-yasmin') ?? {}, store);
  await act(() => queryClient.invalidateQueries());
  await settle();
  expect(screen.getByRole('radio', { name: 'Directly to driver' })).toBeChecked();
  await press('Send invitation');
  expect(invited()).toMatchObject([{ mode: 'DIRECT_TO_DRIVER' }]);

  // The next form begins with the new terms, and keeps what is chosen instead.
  await press('OK');
  await press('Add new driver');
  expect(screen.getByRole('radio', { name: 'Managed by merchant' })).toBeChecked();
  await press('Directly to driver');
  // Closing does not discard the form, so the choice is still there when the sheet opens again.
  await press('Close');
  await press('Add new driver');
  expect(screen.getByRole('radio', { name: 'Directly to driver' })).toBeChecked();
});

test('a store whose server lists no drivers can invite the first one', async () => {
  // Answers with status 200 and an empty body, so there is no list of drivers in it.
  planFault(world, { path, kind: 'refuse', status: 200, body: {} });
  await open();
  await press('Add new driver');
  await fill(omar);
  await press('Send invitation');
  expect(invited()).toHaveLength(1);
});

test('a refused invitation stays typed, and goes out with the next press', async () => {
  await open();
  await press('Add new driver');
  await fill(omar);
  // Meets the first sending only; the second press below gets through.
  planFault(world, { path, method: 'POST', kind: 'refuse', status: 422 });
  await press('Send invitation');
  expect(screen.getByText('Unable to complete this action. Please try again.')).toBeTruthy();
  // The outer spaces are still there, because trimming works on a copy of the values.
  expect(screen.getByLabelText('Full name')).toHaveProp('value', ' Omar Jaber ');
  await press('Send invitation');
  expect(screen.getByText('Invitation sent')).toBeTruthy();
  expect(invited()).toHaveLength(1);
});

test('a store hears that its invitation stands, but that the email has not gone out', async () => {
  await open();
  await press(/^مجد الدين قصاب/);
  // The answer confirms the invitation without a word about the email, which the screen has to
  // report as not delivered.
  planFault(world, { path, method: 'POST', kind: 'refuse', status: 200, body: { success: true } });
  await press('Send invitation');
  expect(screen.getByText(/^Invitation saved, but email delivery failed/)).toBeTruthy();
});

test('a membership ends after a question, and by one request', async () => {
  await open();
  await press(/^يوسف درويش/);
  await press('End membership');
  // In the list and in the question.
  expect(screen.getAllByText('يوسف درويش')).toHaveLength(2);
  await press('Cancel');
  // The dialog may take a moment to go. Cancel also brings back the driver's sheet, which the next
  // line checks.
  await waitFor(() => expect(screen.queryByText(/^New store orders will no longer/)).toBeNull());
  expect(screen.getByText('Driver profile')).toBeTruthy();
  await press('End membership');
  const [confirm] = screen.getAllByLabelText('End membership').slice(-1);
  if (!confirm) throw new Error('Nobody was asked.');
  // Two presses without settling in between, like a quick double tap. Only one PATCH may result.
  await fireEvent.press(confirm);
  await fireEvent.press(confirm);
  await settle();
  expect(await screen.findByText('Saved')).toBeTruthy();
  expect(sent('PATCH')).toBe(1);
  expect(world.memberships.find(({ id }) => id === 'membership-store-yasmin')?.status).toBe('REVOKED');
});

test("the store's way of paying applies to all drivers without an agreement of their own", async () => {
  await open();
  await press(/^How should delivery fees/);
  expect(screen.getByRole('button', { name: 'Save settlement mode' })).toBeDisabled();
  await press('Managed by merchant');
  await press('Save settlement mode');
  await press('OK');
  expect(screen.getByLabelText(/^How should .* Managed by merchant$/)).toBeTruthy();
  // This driver has no agreement of his own, so the store's new terms must show in his details.
  await press(/^نزار الشامي/);
  expect(screen.getAllByText('Driver compensation is settled by the merchant.').length).toBeGreaterThan(0);
});

test('a team that could not be read is never told as empty', async () => {
  planFault(world, { path, kind: 'drop' });
  await open();
  expect(screen.getByText('Unable to load drivers')).toBeTruthy();
  expect(screen.queryByText('Build your delivery team')).toBeNull();
  // The planned drop has been used up by now, so the retry reaches the server.
  await press('Retry');
  expect(screen.getByText('2 active relationships')).toBeTruthy();
});
