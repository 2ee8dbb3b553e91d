/*
 * Takes a customer through saving and completing a delivery address. The sandbox's world is
 * changed directly to set the scene, the screens do the rest, and the outcome is checked in the
 * world or on the store's page. Each journey signs in first, arranges its data, and only then
 * starts the app again at the link it needs.
 */
import assert from 'node:assert/strict';
import { planFault } from '../sandbox/server/faults.ts';
import { fillBasket } from './arrange.ts';
import type { Journeys } from './phone.ts';

export const journeys: Journeys = {
  'the connection breaks while a new address is saved, and the address is stored once': async (phone) => {
    await phone.startSignedIn('customer');
    const { world } = phone.server;
    fillBasket(phone);
    // The set holds the address objects themselves, so `added` gives just those that joined the
    // world later.
    const before = new Set(world.addresses);
    const added = () => world.addresses.filter((address) => !before.has(address));

    await phone.start({ link: '/delivery-address?next=payment' });
    await phone.press('Add delivery address');
    await phone.press('Choose governorate and city or village');
    await phone.field('Search places').fill('Damascus');
    await phone.press(/^Damascus · City/);
    await phone.press('Choose Damascus');
    await phone.press('Select delivery area');
    await phone.field('Search areas').fill('Malki');
    await phone.press('Malki');
    await phone.field('Street').fill('Nizar Qabani Street');

    planFault(world, { path: '/api/customer/addresses', method: 'POST', kind: 'dropAnswer' });
    // The server stores the address, but its answer is lost. As reads fail too, the app cannot
    // find out whether the address arrived, and has to say that the saving is not confirmed.
    planFault(world, { path: '/api/customer', method: 'GET', kind: 'drop', next: 99 });
    await phone.press('Save and continue');
    await phone.page.getByText(/^Not confirmed/).waitFor();
    await phone.press('OK');
    // Ends the failing reads, however many of the 99 are left, so that the second press can
    // succeed.
    world.faults.length = 0;
    await phone.press('Save and continue');
    await phone.sees('Delivery address saved.');
    await phone.page.getByRole('dialog').getByRole('button', { name: 'Continue to payment' }).click();
    await phone.page.waitForURL('**/payment');

    await phone.start({ link: '/delivery-address?next=payment' });
    await phone.press('Edit delivery address');
    await phone.field('Street').fill('Nizar Qabbani Street');
    await phone.press('Save and continue');
    await phone.sees('Delivery address saved.');
    // One entry with the corrected spelling proves two things: the repeated save made no second
    // address, and the edit changed the first one.
    assert.deepEqual(
      added().map(({ street }) => street),
      ['Nizar Qabbani Street'],
    );

    await phone.start({ link: '/checkout?paymentMethod=COD' });
    await phone.page.getByText(/Nizar Qabbani Street/).waitFor();
  },

  'on a small phone, the notice about a missing delivery area leads to that field, and ends once it is chosen': async (
    phone,
  ) => {
    await phone.startSignedIn('customer', 'ar');
    const home = phone.server.world.addresses.find(({ id }) => id === 'layla-home');
    assert(home?.geography);
    const { governorateId, placeId } = home.geography;
    // `geography` is replaced as a whole, so only the governorate and the place remain of it and
    // the delivery area is gone.
    Object.assign(home, { latitude: null, longitude: null, geography: { governorateId, placeId } });

    await phone.start({ link: '/store/store-yasmin' });
    await phone.page.setViewportSize({ width: 360, height: 640 });
    await phone.press(/^لا منطقة توصيل في عنوانك/);
    const area = await phone.control('اختر منطقة التوصيل').boundingBox();
    const save = await phone.control('حفظ والمتابعة').boundingBox();
    // The whole field must lie above the save button. With the field at 300 and 48 high, its lower
    // edge is 348, which passes if the button begins at 560. An element that is not visible has no
    // box, and fails too.
    assert(area && save && area.y > 0 && area.y + area.height < save.y);

    await phone.press('اختر منطقة التوصيل');
    await phone.press('المزة');
    await phone.press('حفظ والمتابعة');
    await phone.press('العنوان المحفوظ');
    await phone.control(/^أضف إلى السلة: شيش طاووق/).waitFor();
    // `count` does not wait, so it may only be asked after a product's button shows that the store
    // has loaded.
    assert.equal(await phone.page.getByText('لا منطقة توصيل في عنوانك').count(), 0);
  },
};
