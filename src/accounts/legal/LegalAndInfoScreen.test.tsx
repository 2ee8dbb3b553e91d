/*
 * Runs the legal hub against the sandbox server with real routes, where each destination is a
 * placeholder showing its own name. The tests press a card and look for that name, which proves
 * where the press led.
 */
import { act, fireEvent, screen } from '@testing-library/react-native';
import { useAuth } from '@/core/auth/AuthProvider';
import { place, renderRoutes } from '@/testing/renderRoutes';
import { PASSWORD } from '../../../sandbox/accounts/accounts';
import { connectSandbox } from '../../../sandbox/server/inTests';
import { LegalAndInfoScreen } from './LegalAndInfoScreen';

/**
 * Hooks work only inside a component, so Hub hands the login function out to the tests here.
 */
let login: ReturnType<typeof useAuth>['login'];

function Hub() {
  ({ login } = useAuth());
  return <LegalAndInfoScreen />;
}

const routes = {
  'legal/index': Hub,
  'legal/[document]': place('document'),
  '(driver)/driver-support': place('driver support'),
  '(auth)/login': place('sign-in'),
  'support/tickets': place('support cases'),
};

test.each([
  { who: 'a visitor', portal: undefined, leadsTo: 'sign-in' },
  { who: 'a driver', portal: 'driver', leadsTo: 'driver support' },
  { who: 'a support agent', portal: 'support', leadsTo: 'support cases' },
])('support is where $who finds it', async ({ portal, leadsTo }) => {
  connectSandbox();
  await renderRoutes(routes, { initialUrl: '/legal' });
  // Logging in has to follow the rendering, which sets `login`. Waiting inside act lets the screen
  // take up the new user before the press; the visitor's row skips this.
  if (portal) await act(async () => void (await login(`${portal}@devid.example`, PASSWORD, portal)));
  await fireEvent.press(screen.getByRole('button', { name: 'Contact Support' }));
  expect(screen.getByText(leadsTo)).toBeTruthy();
});

test('the legal centre speaks Arabic', async () => {
  connectSandbox();
  await renderRoutes(routes, { initialUrl: '/legal', language: 'ar' });
  // Asks for any digit after the label, so a new app version does not break the test.
  expect(screen.getByText(/^إصدار التطبيق \d/)).toBeTruthy();
  await fireEvent.press(screen.getByRole('button', { name: 'سياسة الخصوصية' }));
  expect(screen.getByText('document')).toBeTruthy();
});
