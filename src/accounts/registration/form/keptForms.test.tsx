import { fireEvent, screen } from '@testing-library/react-native';
import { storage } from '@/platform/storage';
import { place, renderRoutes, settle } from '@/testing/renderRoutes';
import { testSession } from '@/testing/testSession';
import { connectSandbox } from '../../../../sandbox/server/inTests';
import { DriverSignUpScreen } from '../driver/DriverSignUpScreen';
import { forgetFormsOfOthers, keepForm, readForm } from './keptForms';

const kept = { form: { firstName: 'Karam', email: 'Karam@example.com ' }, clientRequestId: 'first' };

const open = () =>
  renderRoutes(
    { '(auth)/signup/driver': DriverSignUpScreen, '(auth)/role-select': place('role selection') },
    { initialUrl: '/(auth)/signup/driver' },
  );

beforeEach(async () => {
  connectSandbox();
  await keepForm('driver', kept);
});

test('a form is there again, and whoever did not type it starts over', async () => {
  await open();
  expect(screen.getByLabelText('First name')).toHaveDisplayValue('Karam');
  await fireEvent.press(screen.getByRole('button', { name: 'Start over' }));
  await settle();
  expect(screen.getByLabelText('First name')).toHaveDisplayValue('');
  expect(screen.queryByRole('button', { name: 'Start over' })).toBeNull();
  expect(await readForm('driver')).toBeUndefined();
});

test('a form that somebody goes on with under another address is another application', async () => {
  await open();
  await fireEvent.changeText(screen.getByLabelText('Phone'), '0944 300 200');
  expect(await readForm('driver')).toMatchObject({ clientRequestId: 'first' });
  await fireEvent.changeText(screen.getByLabelText('Email'), 'rami@example.com');
  expect(await readForm('driver')).toMatchObject({
    form: { email: 'rami@example.com' },
    clientRequestId: expect.not.stringMatching('first'),
  });
});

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
