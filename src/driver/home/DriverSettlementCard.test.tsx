/*
 * Checks the settlement card with an order read from the sandbox server, so the way from
 * `ownDeliveries` there to the settlement on screen is covered too.
 */
import { screen } from '@testing-library/react-native';
import { renderRoutes, settle } from '@/testing/renderRoutes';
import { signIn } from '@/testing/signIn';
import type { OwnDelivery } from '../../../sandbox/orders/orders';
import { connectSandbox } from '../../../sandbox/server/inTests';
import { useDriverMission } from '../missions.queries';
import { DriverSettlementCard } from './DriverSettlementCard';

/**
 * `Mission` is rendered as a route and gets no props, so the id reaches it through this variable,
 * which has to be set before rendering.
 */
let orderId = '';

function Mission() {
  const { data } = useDriverMission(orderId);
  return data && <DriverSettlementCard order={data} />;
}

// The columns are the mode, the text expected and whether an amount appears. Without a mode
// nothing is drawn.
test.each<[OwnDelivery['mode'] | undefined, RegExp | undefined, boolean]>([
  ['DIRECT_TO_DRIVER', /^Delivery earnings for this store/, true],
  ['MERCHANT_MANAGED', /^The store settles your compensation directly/, false],
  [undefined, undefined, false],
])('a driver who has got an order under the mode %p reads how the store pays', async (mode, text, hasAmount) => {
  const { world } = connectSandbox();
  const order = world.orders.find(({ driverId }) => driverId === 'driver-yousef');
  if (!order) throw new Error('The driver has no order.');
  const own = { membershipId: 'membership', driverId: 'driver-yousef', assignedAt: order.updatedAt };
  order.ownDeliveries = mode && [{ ...own, mode }];

  orderId = order.id;
  await signIn('driver');
  await renderRoutes({ '(driver)/index': Mission }, { initialUrl: '/(driver)' });
  await settle();

  // `/./` matches any text that is not empty, so the screen must be blank.
  if (text) expect(screen.getByText(text)).toBeTruthy();
  else expect(screen.queryByText(/./)).toBeNull();
  expect(screen.queryByText(/SYP/) !== null).toBe(hasAmount);
});
