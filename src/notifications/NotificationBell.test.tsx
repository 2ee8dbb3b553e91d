/*
 * Checks what the bell says and draws for different answers of the server, and that it leads to
 * the centre for a role without a count. Both tests sign in first and then render the routes from
 * their home.
 */
import { act, screen } from '@testing-library/react-native';
import SuperadminHome from '@/routes/superadmin/index';
import { place, press, renderRoutes, settle } from '@/testing/renderRoutes';
import { signIn } from '@/testing/signIn';
import { planFault } from '../../sandbox/server/faults';
import { connectSandbox } from '../../sandbox/server/inTests';
import { NotificationBell } from './NotificationBell';

// The badge is capped above 99 but the label keeps the exact number. A fraction or a string is no
// count, so the label then has no number either.
test.each([
  [0, 'Notifications, 0 unread', null],
  [99, 'Notifications, 99 unread', '99'],
  [100, 'Notifications, 100 unread', '99+'],
  [1.5, 'Notifications', null],
  ['3', 'Notifications', null],
])('a count of %j is told as "%s" and drawn as %s', async (count, label, badge) => {
  const { world } = connectSandbox();
  // Planned before the sign-in, so that the first read of the count already gets this body.
  planFault(world, { path: '/api/driver/notifications', kind: 'refuse', status: 200, body: { count }, next: 9 });
  await signIn('driver');
  await renderRoutes({ '(driver)/index': () => <NotificationBell role="driver" /> }, { initialUrl: '/' });
  await act(() => jest.advanceTimersByTimeAsync(2_000));
  await settle();
  expect(screen.getByRole('button', { name: label })).toBeOnTheScreen();
  // `inOwnDirection` wraps the badge in the isolate marks U+2066 and U+2069, so 99 is found as a
  // marked text. For null, `&&` keeps the null.
  expect(screen.queryByText(/\d/)?.props.children ?? null).toBe(badge && `\u2066${badge}\u2069`);
});

test('who has no count of their own finds the centre from their home all the same', async () => {
  connectSandbox();
  await signIn('superadmin');
  await renderRoutes(
    { 'superadmin/index': SuperadminHome, 'superadmin/notifications': place('centre') },
    { initialUrl: '/superadmin' },
  );
  await press('Notifications');
  expect(screen.getByText('centre')).toBeOnTheScreen();
});
