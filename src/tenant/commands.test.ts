import { first, given, shown, signedIn, signInForEach } from '@/testing/lostCommands';
import { useDeletePayout, useSavePayoutNotes, useTenantDriverPayouts } from './driverPay/driverPayouts.queries';
import { defaultAccess } from './team/team';
import { useCreateTenantUser, useTenantUsers, useUpdateTenantUser } from './team/team.queries';

jest.mock('@/core/auth/AuthProvider', () => ({ useAuth: () => jest.requireActual('@/testing/lostCommands').signedIn }));

signInForEach('tenant');

/** A statement of which nothing has been paid. */
const payable = async () => first((await shown(useTenantDriverPayouts)).payouts, ({ status }) => status === 'ISSUED');

test.each([
  [
    'invites a colleague',
    given(useCreateTenantUser, () => ({ name: 'Rim', email: 'rim@devid.example', ...defaultAccess('TENANT_FINANCE') })),
  ],
  [
    'changes the rights of a colleague',
    given(useUpdateTenantUser, async () => {
      const { users } = await shown(useTenantUsers);
      return { id: first(users, ({ id }) => id !== signedIn.user.id).id, ...defaultAccess('TENANT_FINANCE') };
    }),
  ],
  ['deletes a statement', given(useDeletePayout, async () => ({ id: (await payable()).id }))],
  [
    'notes something on a statement',
    given(useSavePayoutNotes, async () => ({ id: (await payable()).id, notes: 'Ok' })),
  ],
])('an operator who %s learns whether it has arrived', (_, isTold) => isTold());
