/*
 * Checks that an admin and a manager are offered the entry for a new store, while a dispatcher and
 * a finance user get one entry fewer.
 */
import { testSession } from '@/testing/testSession';
import { tenantMenus } from './tenantMenus';

test.each([
  ['TENANT_ADMIN', true],
  ['tenant_manager', true],
  ['TENANT_DISPATCHER', false],
  ['TENANT_FINANCE', false],
])('%s is led to the form for a new store: %s', (backendRole, isLed) => {
  // The entries of all menus are counted together, so adding one for every role changes both
  // totals below.
  const entries = tenantMenus('en', testSession({ role: 'tenant', backendRole })).flatMap((menu) => menu.entries);
  expect(entries.some(({ label }) => label === 'Create merchant')).toBe(isLed);
  expect(entries).toHaveLength(isLed ? 30 : 29);
});
