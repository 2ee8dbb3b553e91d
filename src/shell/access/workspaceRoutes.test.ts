/*
 * Compares the route files on disk with the names that each workspace's layout declares. The route
 * tree is built from the real src/routes folder, so adding, renaming or deleting a file there
 * without changing the layout's lists fails the test.
 */
import { join } from 'node:path';
import { getRoutes } from 'expo-router/build/getRoutes';
import { requireContext } from 'expo-router/build/testing-library/context-stubs';
import { customerHiddenRoutes, customerTabs } from '@/customer/CustomerLayout';
import { driverHiddenRoutes, driverTabs } from '@/driver/driverRoutes';
import { merchantHiddenRoutes, merchantTabs } from '@/merchant/workspace/merchantTabs';
import { tenantHiddenRoutes, tenantTabs } from '@/tenant/TenantLayout';

/**
 * The path starts at the working directory, so the tests have to run from the project's root.
 */
const routes = getRoutes(requireContext(join(process.cwd(), 'src/routes')));
const filesOf = (workspace: string) => routes?.children.find(({ route }) => route === workspace)?.children ?? [];

test.each([
  ['(customer)', customerTabs('en'), customerHiddenRoutes],
  ['(driver)', driverTabs('en'), driverHiddenRoutes],
  ['(merchant)', merchantTabs('en'), merchantHiddenRoutes],
  ['(tenant)', tenantTabs('en'), tenantHiddenRoutes],
])('the layout of %s names every route file, as a tab or as a hidden screen', (workspace, tabs, hidden) => {
  const files = filesOf(workspace).map(({ route }) => route);
  // Sorting leaves duplicates in place: a route listed both as a tab and as hidden fails too.
  expect(files.sort()).toEqual([...tabs.map(({ route }) => route), ...hidden].sort());
});
