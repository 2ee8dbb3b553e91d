import { screen } from '@testing-library/react-native';
import { renderRoutes, settle } from '@/testing/renderRoutes';
import { signIn } from '@/testing/signIn';
import type { Membership } from '../../../sandbox/driver/memberships.routes';
import { connectSandbox } from '../../../sandbox/server/inTests';
import { useDriverMission } from '../missions.queries';
import { DriverSettlementCard } from './DriverSettlementCard';

let orderId = '';

function Mission() {
  const { data } = useDriverMission(orderId);
  return data && <DriverSettlementCard order={data} />;
}

test.each<[Partial<Membership>, RegExp | undefined, boolean]>([
  [{ mode: 'DIRECT_TO_DRIVER' }, /^Delivery earnings for this store/, true],
  [{ mode: 'MERCHANT_MANAGED' }, /^The store settles your compensation directly/, false],
  [{ status: 'REVOKED' }, undefined, false],
])('a driver whose membership is %j reads how the store pays him', async (changes, text, hasAmount) => {
  const { world } = connectSandbox();
  const order = world.orders.find(({ driverId }) => driverId === 'driver-yousef');
  const [membership] = world.memberships;
  if (!order || !membership) throw new Error('The driver has no order of a store.');
  world.memberships = [{ ...membership, storeId: order.storeId, status: 'ACTIVE', ...changes }];

  orderId = order.id;
  await signIn('driver');
  await renderRoutes({ '(driver)/index': Mission }, { initialUrl: '/(driver)' });
  await settle();

  if (text) expect(screen.getByText(text)).toBeTruthy();
  else expect(screen.queryByText(/./)).toBeNull();
  expect(screen.queryByText(/SYP/) !== null).toBe(hasAmount);
});
