/*
 * Runs the read and the update of the team together against the sandbox server and follows one
 * member through two changes. The first deactivates her while a fault is planned for the request,
 * the second changes only her access.
 */
import { act, waitFor } from '@testing-library/react-native';
import { queryClient } from '@/core/queryCache';
import type { MobileSession } from '@/core/session/record';
import { renderReads } from '@/testing/renderReads';
import { signIn } from '@/testing/signIn';
import { planFault } from '../../../sandbox/server/faults';
import { connectSandbox } from '../../../sandbox/server/inTests';
import { defaultAccess } from './team';
import { useTenantUsers, useUpdateTenantUser } from './team.queries';

/**
 * Jest moves `jest.mock` to the top and lets its factory use outer variables only if their names
 * begin with `mock`. The value is read when `useAuth` is called, after the test has set it.
 */
let mockAuth: { user: MobileSession | null };
jest.mock('@/core/auth/AuthProvider', () => ({ useAuth: () => mockAuth }));

afterEach(() => queryClient.clear());

test('a member who has left cannot work any more, and stays so when only the access is changed', async () => {
  const { world } = connectSandbox();
  mockAuth = { user: await signIn('tenant') };
  const { result } = await renderReads(() => ({
    members: useTenantUsers().data?.users,
    update: useUpdateTenantUser().mutateAsync,
  }));
  await waitFor(() => expect(result.current.members).toBeDefined());
  // Looked up anew on each call, since `result.current` changes with each render and a member kept
  // from before would show the old state.
  const maya = () => result.current.members?.find(({ name }) => name === 'Maya Hariri');
  const id = maya()?.id ?? '';

  planFault(world, { path: '/api/tenant/users', method: 'PATCH', kind: 'dropAnswer' });
  await act(() => result.current.update({ id, ...defaultAccess('TENANT_DISPATCHER'), isActive: false }));
  await waitFor(() => expect(maya()?.isActive).toBe(false));

  // Without `isActive` here, `hasAccess` compares the member's state with itself, so only role and
  // permissions decide whether the change has arrived.
  await act(() => result.current.update({ id, ...defaultAccess('TENANT_FINANCE') }));
  await waitFor(() => expect(maya()).toMatchObject({ role: 'TENANT_FINANCE', isActive: false }));
});
