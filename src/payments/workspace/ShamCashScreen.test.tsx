import { act, fireEvent, screen } from '@testing-library/react-native';
import { router, useLocalSearchParams } from 'expo-router';
import { readAgainAfterMessage } from '@/core/queryCache';
import { place, press, renderRoutes, settle } from '@/testing/renderRoutes';
import { signIn } from '@/testing/signIn';
import { PerVisit } from '@/ui/workspace/PerVisit';
import { allPayments, policyOf } from '../../../sandbox/payments/gateway';
import { planFault } from '../../../sandbox/server/faults';
import { connectSandbox } from '../../../sandbox/server/inTests';
import type { World } from '../../../sandbox/server/world';
import { CustomerShamCashScreen, RecipientShamCashScreen } from './ShamCashScreen';

const PATH = '/api/finance/v2/sham-cash';

const TenantScreen = () => <RecipientShamCashScreen role="tenant" />;

/** As the customer's tabs show it: other parameters are another visit. */
const CustomerScreen = () => (
  <PerVisit parameters={useLocalSearchParams()}>
    <CustomerShamCashScreen />
  </PerVisit>
);

let world: World;
beforeEach(() => {
  ({ world } = connectSandbox());
});

async function open(link = '/sham-cash') {
  const screens = {
    index: place('the home'),
    '(customer)/sham-cash': CustomerScreen,
    '(customer)/central-payment/[collectionId]': place('the payment'),
  };
  await renderRoutes(screens, { initialUrl: link });
  await settle();
}

const rows = () => screen.getAllByRole('button', { name: 'View payment' });

test('the payments of an order lead to each of them, and no filter of it stays behind', async () => {
  await signIn('customer', { locale: 'en' });
  const own = allPayments(world).filter(({ customerId }) => customerId === 'customer-layla');
  const [{ id, orders } = { id: '', orders: [] }] = own;
  await open(`/sham-cash?orderId=${orders[0]?.order.id.toLowerCase()}`);
  expect(rows()).toHaveLength(1);
  await press('View payment');
  expect(screen).toHavePathname(`/central-payment/${id}`);

  await act(() => router.dismissTo('/'));
  await settle();
  await act(() => router.push('/sham-cash'));
  await settle();
  expect(rows()).toHaveLength(10);
  await press('Next');
  expect(rows()).toHaveLength(own.length - 10);

  await act(() => router.setParams({ orderId: orders[0]?.order.id }));
  expect(rows()).toHaveLength(1);
  await fireEvent.press(screen.getByRole('tab', { name: 'Refund history' }));
  expect(screen.getByText(/^Refund requests, confirmed refunds/)).toBeTruthy();
  await fireEvent.press(screen.getByRole('tab', { name: 'Payment history' }));
  expect(rows()).toHaveLength(10);
});

test('the choice of an operator outlasts every read, and replaces that of a colleague only knowingly', async () => {
  await signIn('tenant', { locale: 'en' });
  await renderRoutes({ index: TenantScreen }, { initialUrl: '/' });
  await settle();
  await press(/^Preferred collection modes/);
  await press('Products and delivery electronically');
  const hearMessage = async () => {
    await act(() => readAgainAfterMessage(false));
    await settle();
  };
  planFault(world, { path: PATH, kind: 'drop' });
  await hearMessage();
  expect(screen.getByText('Financial records are unavailable')).toBeTruthy();

  const { policies } = world.gateway;
  const policy = policyOf(world.gateway, 'tenant-damascus');
  const theirs = ['SHAM_CASH_PRODUCTS_CASH_DELIVERY' as const];
  policies.set('tenant-damascus', { ...policy, selectedModes: theirs, updatedAt: world.clock.text() });
  await hearMessage();
  const selected = () => policies.get('tenant-damascus')?.selectedModes;
  await press('Save preferences');
  expect(screen.getByText(/^The preference could not be saved/)).toBeTruthy();
  expect(selected()).toEqual(theirs);
  await press('Save preferences');
  expect(selected()).toEqual(['FULL_SHAM_CASH']);
});

test('a preference whose answer is lost is shown as saved', async () => {
  await signIn('tenant', { locale: 'en' });
  await renderRoutes({ index: TenantScreen }, { initialUrl: '/' });
  await settle();
  await press(/^Preferred collection modes/);
  await press('Products and delivery electronically');
  planFault(world, { path: PATH, method: 'POST', kind: 'dropAnswer' });
  await press('Save preferences');
  expect(screen.getByText(/^Preference saved/)).toBeTruthy();
  expect(world.gateway.policies.get('tenant-damascus')?.selectedModes).toEqual(['FULL_SHAM_CASH']);
});
