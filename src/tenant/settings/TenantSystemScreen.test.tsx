/*
 * Tests the settings form against the sandbox server: lost answers, saves in quick succession, a
 * colleague's changes, a refusal after leaving, and failed reads. Each test begins with open(),
 * which connects a sandbox, signs in and waits for the form. The stored settings it returns are
 * the server's own object, so a test changes them to play the colleague and reads them to see what
 * a save has really written.
 */
import { act, fireEvent, screen, waitFor } from '@testing-library/react-native';
import { router } from 'expo-router';
import { readAgainAfterMessage } from '@/core/queryCache';
import { place, press, renderRoutes, settle } from '@/testing/renderRoutes';
import { signIn } from '@/testing/signIn';
import { TENANT } from '../../../sandbox/accounts/tenant';
import { planFault } from '../../../sandbox/server/faults';
import { connectSandbox, holdBack } from '../../../sandbox/server/inTests';
import { TenantSystemScreen } from './TenantSystemScreen';

beforeEach(() => jest.useFakeTimers());
afterEach(() => jest.useRealTimers());

/**
 * No chip of the form stands for French. If it is still stored after a save, the form has not sent
 * or replaced a language that the user did not touch.
 */
async function open() {
  const { world } = connectSandbox();
  const stored = world.operatorSettings.get(TENANT.id);
  if (!stored) throw new Error('The organisation has no settings.');
  // French can be set only in the platform's own console, not in the app.
  stored.defaultLanguage = 'fr';

  await signIn('tenant');
  const routes = { '(tenant)/system': TenantSystemScreen, '(tenant)/index': place('home') };
  await renderRoutes(routes, { initialUrl: '/system' });
  // The field appears only after the settings have been read, so the tests can type at once.
  await waitFor(() => screen.getByLabelText('Invoice reply-to'));
  return { world, stored };
}

const replyTo = () => screen.getByLabelText('Invoice reply-to');

const save = () => press('Save');

test('an address is saved although its answer is lost, and nothing else changes with it', async () => {
  const { world, stored } = await open();
  // The spaces around the address are deliberate: both the field and the stored settings must have
  // it without them after the save.
  await fireEvent.changeText(replyTo(), ' bills@devid.example ');
  // The server carries out the change, but its answer gets lost. The form must find out that the
  // save succeeded and must not report a failure.
  planFault(world, { path: '/api/tenant/me', method: 'PATCH', kind: 'dropAnswer' });
  await save();
  await waitFor(() => screen.getByText('Settings saved.'));
  expect(replyTo().props.value).toBe('bills@devid.example');
  expect(stored).toMatchObject({ defaultLanguage: 'fr', defaultCurrency: 'SYP' });
  expect(stored.invoiceSettings.invoiceEmailReplyTo).toBe('bills@devid.example');
});

test('"saved" is said with the answer, goes with the next change, and that one needs no look at the first', async () => {
  const { world, stored } = await open();
  // Holds the reading that follows the first save until readAgain is called. The second save is
  // thus pressed while the form still has the old settings.
  const readAgain = holdBack(world, '/api/tenant/me', 'GET');
  await fireEvent.changeText(replyTo(), 'bills@devid.example');
  await save();
  await waitFor(() => screen.getByText('Settings saved.'));
  await fireEvent.changeText(replyTo(), 'accounts@devid.example');
  expect(screen.queryByText('Settings saved.')).toBeNull();
  // This save still names the version from before the first one.
  await fireEvent.press(screen.getByRole('button', { name: 'Save' }));
  readAgain();
  await waitFor(() => screen.getByText('Settings saved.'));
  expect(stored.invoiceSettings.invoiceEmailReplyTo).toBe('accounts@devid.example');
});

// Both cases expect the same. In the second, the form has already read the colleague's version
// before the save, and must still notice that the typing began from an older one.
test.each([
  ['', () => undefined],
  [' although the settings were read again meanwhile', () => readAgainAfterMessage(false)],
])('whoever was slower than a colleague keeps what was typed, and the colleague’s change%s', async (_, meanwhile) => {
  const { stored } = await open();
  await fireEvent.changeText(replyTo(), 'bills@devid.example');
  // The new updatedAt is what makes the coming save a conflict. The currency shows later whether
  // the colleague's change has survived.
  Object.assign(stored, { defaultCurrency: 'USD', updatedAt: '2030-01-01T00:00:00.000Z' });
  meanwhile();
  await settle();
  await save();
  await waitFor(() => screen.getByText(/^The settings were changed elsewhere/));
  expect(replyTo().props.value).toBe('bills@devid.example');

  // The same text is saved again without retyping. This time the save starts from the colleague's
  // version, so it goes through and leaves USD in place.
  await save();
  await waitFor(() => screen.getByText('Settings saved.'));
  expect(stored).toMatchObject({ defaultLanguage: 'fr', defaultCurrency: 'USD' });
  expect(stored.invoiceSettings.invoiceEmailReplyTo).toBe('bills@devid.example');
});

test('whoever has gone on before the settings are refused hears of it there', async () => {
  const { world } = await open();
  await fireEvent.changeText(replyTo(), 'bills@devid.example');
  // The save stays open until answerNow is called, which gives the user time to leave the screen.
  const answerNow = holdBack(world, '/api/tenant/me', 'PATCH');
  await save();
  await act(() => router.replace('/(tenant)'));
  screen.getByText('home');
  const person = world.accounts.find(({ email }) => email === 'tenant@devid.example');
  // Taking away the permission while the save is held makes the server refuse it. The message must
  // then appear on the home screen, under the title of the settings.
  Object.assign(person ?? {}, { permissions: ['view:orders'] });
  answerNow();
  await waitFor(() => screen.getByText('You do not have access to this action.'));
  expect(screen.getByText('Organisation settings')).toBeTruthy();
});

test('a failed read moves no field in which somebody is typing, and is told afterwards', async () => {
  const { world } = await open();
  // The fault has to outlast both readings below, the one during typing and the one after it.
  planFault(world, { path: '/api/tenant/me', kind: 'drop', next: 99 });
  await fireEvent(replyTo(), 'focus');
  await act(() => readAgainAfterMessage(false));
  await settle();
  // An error view with its button would push the focused field away, so the failure stays
  // unmentioned until the field has lost focus and another read has failed.
  expect(screen.queryByRole('button', { name: 'Retry' })).toBeNull();
  await fireEvent(replyTo(), 'blur');
  await act(() => readAgainAfterMessage(false));
  await settle();
  expect(screen.getByRole('button', { name: 'Retry' })).toBeTruthy();
});
