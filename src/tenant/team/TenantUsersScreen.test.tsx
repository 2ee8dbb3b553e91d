/*
 * Runs the team screen against a sandbox server inside the test, with fake timers. The tests act
 * through labels and buttons as a user would, and play the colleague or the bad line by changing
 * the server's `world` directly. Results are checked on both sides: in the texts on the screen and
 * in the accounts that the server holds.
 */
import { act, fireEvent, screen, waitFor } from '@testing-library/react-native';
import { queryClient } from '@/core/queryCache';
import { renderRoutes, settle } from '@/testing/renderRoutes';
import { signIn } from '@/testing/signIn';
import { planFault } from '../../../sandbox/server/faults';
import { connectSandbox, holdBack } from '../../../sandbox/server/inTests';
import type { World } from '../../../sandbox/server/world';
import { TenantUsersScreen } from './TenantUsersScreen';

// Delays are passed by advancing the clock, so waits of seconds cost no real time.
beforeEach(() => jest.useFakeTimers());
afterEach(() => jest.useRealTimers());

async function open() {
  const { world } = connectSandbox();
  await signIn('tenant');
  await renderRoutes({ '(tenant)/users': TenantUsersScreen }, { initialUrl: '/users' });
  await waitFor(() => screen.getByText('Maya Hariri'));
  // Returns a list instead of the first match, so an account created twice would show up as two
  // entries.
  return { world, account: (email: string) => world.accounts.filter((one) => one.email === email) };
}

/**
 * Takes the first button of that name. The invitation form comes before the members, so its chips
 * win over those of an open member form; tests that want the latter take the last match.
 */
async function press(name: string) {
  const [first] = screen.getAllByRole('button', { name });
  if (!first) throw new Error(`There is no button "${name}".`);
  await fireEvent.press(first);
  await settle();
}

const name = () => screen.getByLabelText('Name');

async function invite(email: string) {
  // The spaces are deliberate: they show whether the field still holds exactly what was typed.
  await fireEvent.changeText(name(), ' Sami ');
  await fireEvent.changeText(screen.getByLabelText('Email'), email);
  await press('Create invitation');
}

/** Invites on a line that dies behind the request. A little later, the list is read once more, and shows the colleague. */
async function inviteUnseen(world: World) {
  planFault(world, { path: '/api/tenant/users', method: 'POST', kind: 'dropAnswer' });
  // The reads fail too, so the app cannot find out that the invitation has arrived.
  planFault(world, { path: '/api/tenant/users', method: 'GET', kind: 'drop', next: 99 });
  await invite('sami@devid.example');
  // The form is kept, since as far as the app can tell nothing was created.
  expect(name().props.value).toBe(' Sami ');
  // Empties the array in place, which repairs the line for the server that uses it.
  world.faults.length = 0;
  await act(() => jest.advanceTimersByTimeAsync(5000));
  await settle();
  // The name field holds its text as a value, which this query does not look at, so the match
  // comes from the list.
  expect(screen.getByText('Sami')).toBeTruthy();
}

test('a colleague is invited once, however often it is tried on a dying line, with the chosen permissions', async () => {
  const { world, account } = await open();
  await press('Dispatcher');
  await press('Manage fleet');
  await inviteUnseen(world);
  // Sends the same invitation again. It now counts as a success and empties the form.
  await press('Create invitation');
  expect(name().props.value).toBe('');
  // An array must match in length as well, so this also shows that the second press created no
  // second account.
  expect(account('sami@devid.example')).toMatchObject([
    {
      role: 'TENANT_DISPATCHER',
      permissions: ['manage:orders', 'view:orders', 'manage:dispatch', 'manage:drivers'],
    },
  ]);
});

test('whoever corrects the name of a colleague who arrived unseen is not sent for another address', async () => {
  const { world } = await open();
  await inviteUnseen(world);
  await fireEvent.changeText(name(), 'Samir');
  // The address belongs to the account from the first attempt. The answer must say that this was
  // done already, not that the address is taken.
  await press('Create invitation');
  expect(screen.getByText(/^This had been done already/)).toBeTruthy();
});

test('an address that somebody else has is refused with a sentence, and the form stays as it is', async () => {
  await open();
  // This address is Maya's, who is already in the team.
  await invite('tenant2@devid.example');
  await waitFor(() => screen.getByText(/^There is an account with this email address/));
  expect(name().props.value).toBe(' Sami ');
});

test('a member gets another role with its usual permissions', async () => {
  const { world, account } = await open();
  await press('Edit access Maya Hariri');
  // While Maya's form is open, the role chips exist twice on the screen; the last ones are hers.
  const lastOf = (label: string) => screen.getAllByRole('button', { name: label }).at(-1);
  await fireEvent.press(lastOf('Finance Lead') ?? name());
  // The first save is refused, and the second one succeeds without choosing the role again, so the
  // draft has survived the failure.
  planFault(world, { path: '/api/tenant/users', method: 'PATCH', kind: 'refuse', status: 403 });
  await press('Save access');
  await waitFor(() => screen.getByText('You do not have access to this action.'));

  await press('Save access');
  await waitFor(() => expect(screen.queryByRole('button', { name: 'Save access' })).toBeNull());
  expect(account('tenant2@devid.example')).toMatchObject([
    { role: 'TENANT_FINANCE', permissions: ['view:orders', 'view:billing', 'manage:finance', 'view:reports'] },
  ]);
});

test('nobody gives back unseen what a colleague has just taken away', async () => {
  const { account } = await open();
  await press('Edit access Maya Hariri');
  const [maya] = account('tenant2@devid.example');
  // Changes the server's own record after the form was opened, so the app still works from the
  // older permissions.
  Object.assign(maya ?? {}, { permissions: ['view:orders'] });
  await press('Save access');
  await waitFor(() => screen.getByText(/^A colleague has changed this access/));
  expect(screen.getByText('Manage orders: Not allowed → Allowed')).toBeTruthy();
  // Viewing orders is allowed both in the draft and on the server, so it is not listed as
  // replaced.
  expect(screen.queryByText(/^View orders: /)).toBeNull();

  // This press comes too soon after the replaced values appeared and must not count, so the
  // server's list stays as the colleague left it. After two more seconds the same press saves.
  await press('Save access');
  expect(maya?.permissions).toEqual(['view:orders']);
  await act(() => jest.advanceTimersByTimeAsync(2000));
  await press('Save access');
  await waitFor(() => screen.getByText('Member access was updated.'));
  expect(maya?.permissions).toContain('manage:orders');
});

test('a permission that cannot be read is not lost to a change of the others', async () => {
  const { account } = await open();
  const [maya] = account('tenant2@devid.example');
  const known = maya?.permissions;
  await press('Edit access Maya Hariri');
  // One entry that is not a text makes the whole list unreadable, even though the other one is
  // fine.
  Object.assign(maya ?? {}, { permissions: ['view:orders', {}] });
  await act(() => queryClient.refetchQueries());
  await waitFor(() => screen.getByText(/^The permissions of this member could not be read/));
  expect(screen.queryByRole('button', { name: /^Save access|^Edit access Maya/ })).toBeNull();
  // With the old list restored, a retry brings back the form itself and not just the edit button,
  // because the edit was kept meanwhile.
  Object.assign(maya ?? {}, { permissions: known });
  await press('Retry');
  await waitFor(() => screen.getByRole('button', { name: 'Save access' }));
});

test('an answer about one member takes away nothing that is being chosen for another', async () => {
  const { world } = await open();
  await press('Edit access Maya Hariri');
  // Keeps the answer to Maya's save waiting until `answerNow` is called, so that another form can
  // be opened in between.
  const answerNow = holdBack(world, '/api/tenant/users', 'PATCH');
  await press('Save access');
  await press('Edit access رنا العلي');
  // Looked up anew at each use, because the chip is rendered again. The last match belongs to the
  // member form, not to the invitation.
  const choice = () => screen.getAllByRole('button', { name: 'Manage finance' }).at(-1) ?? name();
  await fireEvent.press(choice());
  answerNow();
  await waitFor(() => screen.getByText('Member access was updated.'));
  // The press had deselected this permission. If Maya's answer had reset or closed the form, the
  // chip would be selected or the button gone.
  expect(choice()).not.toBeSelected();
  expect(screen.getByRole('button', { name: 'Save access' })).toBeTruthy();
});

test('the only manager of a team cannot give it up, and another one has read first what that means', async () => {
  const { account } = await open();
  const [maya] = account('tenant2@devid.example');
  await press('Edit access رنا العلي');
  await fireEvent.press(screen.getAllByRole('button', { name: 'Dispatcher' }).at(-1) ?? name());
  // The signed-in user is changing their own access here, and at this point no other member
  // manages the team.
  await press('Save access');
  expect(screen.getByText(/^Nobody else can manage the team/)).toBeTruthy();
  await press('OK');

  // Makes Maya a second manager, so the same draft now leads to the warning instead of the
  // refusal.
  Object.assign(maya ?? {}, { role: 'TENANT_ADMIN', permissions: undefined });
  await act(() => queryClient.refetchQueries());
  // The dialog blocks touches while it fades out.
  await act(() => jest.advanceTimersByTimeAsync(1000));
  await press('Save access');
  expect(screen.getByText(/^You will no longer be able to manage the team/)).toBeTruthy();
  // The warning is only on view and not confirmed, so nothing may have been saved yet.
  expect(account('tenant@devid.example')).toMatchObject([{ role: 'TENANT_ADMIN' }]);
});
