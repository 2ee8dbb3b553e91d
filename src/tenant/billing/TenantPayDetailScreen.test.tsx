/*
 * Checks that the payment view still finds the amount due when an invoice has no currency and
 * gives its final total as text.
 */
import { screen } from '@testing-library/react-native';
import { renderRoutes } from '@/testing/renderRoutes';
import { signIn } from '@/testing/signIn';
import { planFault } from '../../../sandbox/server/faults';
import { connectSandbox } from '../../../sandbox/server/inTests';
import { TenantPayDetailScreen } from './TenantPayDetailScreen';

test('an operator reads what to pay also where the server writes the final total as text and names no currency', async () => {
  const { world } = connectSandbox();
  const body = { id: 7, status: 'OVERDUE', totalAmount: 1500, detailModel: { summary: { finalTotal: '1500.00' } } };
  // A planned refusal with status 200 reaches the app as an ordinary answer with this body.
  planFault(world, { path: '/api/tenant/billing/invoices/7', kind: 'refuse', status: 200, body });
  await signIn('tenant');
  await renderRoutes({ '(tenant)/pay/[id]': TenantPayDetailScreen }, { initialUrl: '/pay/7' });
  // The pattern leaves room for a currency sign before the number.
  screen.getByText(/^Amount due: .*1,500/);
  expect(screen.queryByText(/unavailable/)).toBeNull();
});
