/*
 * Tries to delete an account while an order is active, then without a connection, and at last with
 * success although the answer is lost. The server's data is changed between the attempts, and the
 * screen has to follow. At the end the account must be gone from the server and signing in must
 * fail.
 */
import assert from 'node:assert/strict';
import { PASSWORD } from '../sandbox/accounts/accounts.ts';
import { planFault } from '../sandbox/server/faults.ts';
import { newOrderOf } from './arrange.ts';
import type { Journeys } from './phone.ts';

export const journeys: Journeys = {
  'a customer deletes the account after the last order, and can no longer sign in': async (phone) => {
    const { world } = phone.server;
    await phone.startSignedIn('customer', 'en', 'customer-new');
    await phone.start({ link: '/legal' });
    await phone.press('Delete account permanently');
    const remove = phone.control('Delete my account permanently');
    const confirm = async () => {
      await phone.field('Current password').fill(PASSWORD);
      await phone.field('Type the confirmation phrase').fill('DELETE MY ACCOUNT');
      // `check` leaves a ticked box ticked, so this can run again on a form that is already filled
      // in.
      await phone.page.getByRole('checkbox').check();
      await remove.click();
    };

    await remove.waitFor();

    // The customer has placed an order on another phone meanwhile.
    const order = newOrderOf(phone, 'customer-layla');
    // Gives the order to the customer of this account, which blocks the deletion. Giving it back
    // below lifts the block.
    order.customerId = 'customer-rima';
    await confirm();
    await phone.sees('An active order must be completed or cancelled. (1)');
    await remove.waitFor({ state: 'hidden' });

    order.customerId = 'customer-layla';
    await phone.lookAway();
    // The button returns after the app has been left and opened again, without a new visit to the
    // page.
    await remove.waitFor();
    planFault(world, { path: '/api/account/deletion', method: 'POST', kind: 'drop' });
    await confirm();
    await phone.sees('Your account has not been deleted: no answer came, and the account still exists. Try again.');

    planFault(world, { path: '/api/account/deletion', method: 'POST', kind: 'dropAnswer' });
    // The form is still filled in after the failed attempt, so one press is enough. This time the
    // server deletes the account and just the answer is lost.
    await remove.click();
    await phone.sees('Your account has been deleted and this device has been signed out.');
    await phone.press('OK');
    await phone.sees('Choose Your Role');
    assert(!world.accounts.some(({ id }) => id === 'customer-new'));
    await phone.signIn('customer', { account: 'customer-new' });
    await phone.sees('Unable to sign in. Check your credentials and try again.');
  },
};
