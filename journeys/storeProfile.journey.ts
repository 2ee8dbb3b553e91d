import assert from 'node:assert/strict';
import { PASSWORD } from '../sandbox/accounts/accounts.ts';
import { planFault } from '../sandbox/server/faults.ts';
import type { Journeys } from './phone.ts';

export const journeys: Journeys = {
  'a store gets a new name and a logo, closes for the day, and its customers see it': async (tablet) => {
    const { world } = tablet.server;
    await tablet.startSignedIn('merchant');
    await tablet.openTab('Profile');
    await tablet.openTab('Store');
    await tablet.field('Store name').fill('Yasmin & Sons');

    await tablet.attachPictures('Update logo');
    await tablet.sees(/^Image prepared successfully/);
    // The user leaves the app for ten minutes, for example to ask for the house number.
    await tablet.lookAway(() => tablet.letPass(600));
    assert.equal(await tablet.field('Store name').inputValue(), 'Yasmin & Sons');
    await tablet.press('Save store settings');
    await tablet.sees('Store settings saved.');

    planFault(world, { path: '/api/merchant/store', method: 'PATCH', kind: 'dropAnswer' });
    await tablet.page.getByRole('switch', { name: 'Store availability' }).click();
    await tablet.sees(/^Customers see the store as closed/);

    const customer = await tablet.another();
    await customer.startSignedIn('customer');
    await customer.start({ link: '/store/store-yasmin' });
    await customer.sees('Yasmin & Sons');
    await customer.sees('Closed');
  },

  'a merchant changes the password, and signs in with the new one': async (phone) => {
    await phone.startSignedIn('merchant');
    await phone.openTab('Profile');
    await phone.field('Responsible name').fill('Samer');
    await phone.field('Current password (for email or password changes)').fill('not mine');
    await phone.field('New password').fill('orchard-2026');
    await phone.field('Confirm password').fill('orchard-2026');
    await phone.press('Save account details');
    await phone.sees('The current password is wrong.');
    await phone.field('Current password (for email or password changes)').fill(PASSWORD);
    await phone.press('Save account details');
    await phone.sees('Merchant account details updated.');

    await phone.openTab('Manage');
    await phone.press('Log Out');
    await phone.page.getByRole('dialog').getByRole('button', { name: 'Sign out' }).click();
    await phone.signIn('merchant', { password: 'orchard-2026' });
    await phone.sees('Samer');
  },
};
