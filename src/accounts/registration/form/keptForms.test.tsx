/*
 * Checks what becomes of a driver's form that was left on the phone. Each test begins with the
 * sandbox connected and a form kept for the driver. The first two open the sign-up screen and
 * answer the question about the found form; the last group signs in with different sessions and
 * looks at what is still stored.
 */
import { fireEvent, screen } from '@testing-library/react-native';
import { storage } from '@/platform/storage';
import { place, press, renderRoutes, settle } from '@/testing/renderRoutes';
import { testSession } from '@/testing/testSession';
import { connectSandbox } from '../../../../sandbox/server/inTests';
import { DriverRegistrationScreen } from '../driver/DriverRegistrationScreen';
import { forgetFormsOfOthers, keepForm, readForm } from './keptForms';

const kept = { firstName: 'Karam', phone: '0944 300 200', email: 'Karam@example.com ' };

/**
 * The role selection is a mere placeholder, so that leaving the sign-up has a route to go to.
 */
const open = () =>
  renderRoutes(
    { '(auth)/signup/driver': DriverRegistrationScreen, '(auth)/role-select': place('role selection') },
    { initialUrl: '/(auth)/signup/driver' },
  );

// Keeps the form anew before each test, so one that starts over or forgets it does not affect the
// next.
beforeEach(async () => {
  connectSandbox();
  await keepForm('driver', kept);
});

const password = 'a very long password';

/** Opens a draft under this email and password, as the first step of the form does. */
async function apply(email: string, secret: string) {
  // Name and phone are not typed here but have to come from the kept form. "Go on with it" must be
  // pressed first, as the fields are not on the page before that.
  await fireEvent.changeText(screen.getByLabelText('Email'), email);
  await fireEvent.changeText(screen.getByLabelText('Password'), secret);
  expect(screen.getByRole('button', { name: 'Next' })).toBeDisabled();
  await fireEvent.changeText(screen.getByLabelText('Confirm password'), secret);
  await press('Next');
}

test('nothing of a form shows before somebody says that it is theirs, and whoever did not type it starts over', async () => {
  await open();
  expect(screen.queryByDisplayValue('Karam')).toBeNull();
  await fireEvent.press(screen.getByRole('button', { name: 'Start over' }));
  expect(screen.getByLabelText('First name')).toHaveDisplayValue('');
  await settle();
  expect(await readForm('driver')).toBeUndefined();
});

test('whoever goes on with a form needs its password to get into the application', async () => {
  await open();
  await fireEvent.press(screen.getByRole('button', { name: 'Go on with it' }));
  expect(screen.getByLabelText('First name')).toHaveDisplayValue('Karam');
  await apply('karam@example.com', password);
  expect(screen.getByText('Service area')).toBeTruthy();
  await screen.unmount();

  // The draft of the first visit is on the sandbox by now. The same form and email with another
  // password must end in the error and stay on the first page.
  await open();
  await fireEvent.press(screen.getByRole('button', { name: 'Go on with it' }));
  await apply('karam@example.com', 'a stranger’s password');
  expect(screen.getByText(/^An account or application already exists/)).toBeTruthy();
  expect(screen.queryByText('Service area')).toBeNull();
});

/**
 * The one session that keeps the form. Two of the rows below change a single field of it, to show
 * that an unfinished application and the same email are both needed.
 */
const applicant = { role: 'driver', applicationOnly: true, email: 'karam@example.com' } as const;

test.each([
  ['the applicant, who may go on with the draft', applicant, true],
  ['the same person with a finished account', { ...applicant, applicationOnly: false }, false],
  ['another applicant', { ...applicant, email: 'rami@example.com' }, false],
  ['a customer', {}, false],
])('after a sign-in of %s, the form is still there: %3$s', async (_, session, isKept) => {
  await forgetFormsOfOthers(testSession(session));
  expect((await readForm('driver')) !== undefined).toBe(isKept);
  expect(await storage.read('@nolto_sy_sign_up:customer')).toBeNull();
});
