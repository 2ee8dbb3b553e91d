/*
 * Renders the audit screen against the sandbox server and checks the texts a tenant sees for full,
 * partial, empty, malformed and refused answers. Most cases go through `open`, which replaces the
 * server's answer with a given body; the last one calls `roleLabel` directly.
 */
import { screen, waitFor } from '@testing-library/react-native';
import { renderRoutes, settle } from '@/testing/renderRoutes';
import { signIn } from '@/testing/signIn';
import { planFault } from '../../../sandbox/server/faults';
import { connectSandbox } from '../../../sandbox/server/inTests';
import { roleLabel } from './audit.copy';
import { TenantAuditScreen } from './TenantAuditScreen';

/**
 * The planned answer must be in place before the screen is rendered, because the request starts
 * with the first render. Without `body` the sandbox answers by its own rules for the account.
 */
async function open(body?: object, account = 'tenant') {
  const { world } = connectSandbox();
  await signIn('tenant', { account });
  if (body) planFault(world, { path: '/api/tenant/audit', kind: 'refuse', status: 200, body });
  await renderRoutes({ '(tenant)/audit': TenantAuditScreen }, { initialUrl: '/audit' });
  await settle();
}

test('each statement says who has changed it last, and what is due', async () => {
  await open({
    summary: { missingTrails: 0, surprises: 1200 },
    records: [
      {
        id: 'one',
        statementNumber: 'STMT-1',
        driverName: 'Omar Jaber',
        actorRole: 'tenant_admin',
        actor: 'Rana',
        timestamp: 'soon',
        status: 'WAITING_APPROVAL',
        severity: 'HIGH',
        totalOrders: 12,
        totalDueCents: 150_000,
      },
    ],
  });
  await waitFor(() => screen.getByText('STMT-1'));
  // 'Details' is the label of the unknown counter `surprises`, and the lower-case role
  // 'tenant_admin' still finds its label.
  for (const text of ['Incomplete histories', '1,200', 'Details', 'Omar Jaber · Tenant administrator', 'Orders: 12']) {
    expect(screen.getByText(text)).toBeTruthy();
  }
  // 150,000 cents are 1,500 in whole units; the pattern leaves the currency sign and the decimals
  // open.
  expect(screen.getByText(/^Total due: .*1,500/)).toBeTruthy();
});

test('a statement without a number and a counter without a value take nothing else away', async () => {
  // The null record is dropped while its neighbour stays, and a counter of null keeps its label.
  await open({ summary: { totalRecords: 2, missingTrails: null }, records: [null, { id: 'one', driverName: 'Omar' }] });
  for (const text of ['Total records', '2', 'Incomplete histories', /^Omar · /]) {
    expect(screen.getByText(text)).toBeTruthy();
  }
});

test('an answer without records is a failure, one with none of them is empty', async () => {
  await open({ summary: {} });
  expect(screen.getByText('Unable to load this page.')).toBeTruthy();
  await open({ summary: {}, records: [] });
  expect(screen.getByText('No information is available yet.')).toBeTruthy();
});

test('whoever may not see the statements is told so', async () => {
  await open(undefined, 'tenant2');
  expect(screen.getByText('You have no permission to see this.')).toBeTruthy();
});

test('a role that the app does not know is a user', () => {
  expect([roleLabel('TENANT_MANAGER', 'en'), roleLabel(undefined, 'ar')]).toEqual(['User', 'مستخدم']);
});
