/*
 * Renders the tracking route against the sandbox with one lost order left, to check that neither
 * its card nor an empty group uses wording that does not fit.
 */
import { fireEvent, screen } from '@testing-library/react-native';
import { renderRoutes, settle } from '@/testing/renderRoutes';
import { signIn } from '@/testing/signIn';
import { isLost } from '../../../sandbox/orders/orders';
import { connectSandbox } from '../../../sandbox/server/inTests';
import { MerchantTrackingScreen } from './MerchantTrackingScreen';

test('an order that was lost waits for no driver, and a group without orders does not say that there are none', async () => {
  const { world } = connectSandbox();
  // One order stays, so that the group pressed below is empty although the store does have an
  // order.
  world.orders = world.orders.filter((order) => order.storeId === 'store-yasmin' && isLost(order)).slice(0, 1);
  await signIn('merchant');
  await renderRoutes({ '(merchant)/tracking': MerchantTrackingScreen }, { initialUrl: '/tracking' });
  await settle();
  expect(screen.getByRole('button', { name: 'View order' })).toBeTruthy();
  expect(screen.queryByText('No driver assigned yet')).toBeNull();
  expect(screen.queryByText('Proof not available yet')).toBeNull();

  // The read still holds one order while the list has no rows, which is the case that tells the
  // two empty texts apart.
  await fireEvent.press(screen.getByRole('button', { name: 'Waiting for driver' }));
  expect(screen.getByText('No orders have this status right now')).toBeTruthy();
  expect(screen.queryByText('No orders to track right now')).toBeNull();
});
