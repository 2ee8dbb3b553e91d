import assert from 'node:assert/strict';
import { planFault } from '../sandbox/server/faults.ts';
import type { Journeys, Phone } from './phone.ts';

async function openSecurity(phone: Phone): Promise<void> {
  await phone.press(/^Explore your financial workspace/);
  await phone.press('Security');
  await phone.sees('Financial holds');
}

const pressInSheet = (phone: Phone, name: string) =>
  phone.page.getByRole('dialog').getByRole('button', { name, exact: true }).click();

export const journeys: Journeys = {
  'a new secret stays visible when a read fails, and only a second superadmin can release a hold': async (phone) => {
    const { world } = phone.server;
    await phone.startSignedIn('superadmin');
    await openSecurity(phone);
    await phone.press('Rotate service credential');
    planFault(world, { path: '/api/superadmin/finance/v2/sham-cash', method: 'GET', kind: 'drop', next: 9 });
    await pressInSheet(phone, 'Rotate service credential');
    await phone.press('Reveal one-time secret');
    await phone.control(/^Copy secret: nsc_.{24,}/).waitFor();
    assert.equal(world.gateway.credentials.filter(({ revokedAt }) => !revokedAt).length, 1);
    await pressInSheet(phone, 'Close');
    world.faults.length = 0;
    await phone.press('Retry');

    await phone.press('Place financial hold');
    await phone.press(/^Record type/);
    await phone.press('Order');
    await phone.field('Existing record reference').fill(world.orders[0]?.id ?? '');
    await phone.field('Review reason (up to 160 characters)').fill('Asked twice');
    await phone.page.getByRole('dialog').getByRole('button', { name: 'Place financial hold' }).dblclick();
    await phone.sees('An independent authorized operator must release a hold you created.');
    assert.equal(world.gateway.holds.length, 1);
    assert(await phone.control('Review hold release').isDisabled());

    const colleague = await phone.another();
    await colleague.startSignedIn('superadmin', 'en', 'superadmin2');
    await openSecurity(colleague);
    await colleague.press('Review hold release');
    await colleague.field('Review reason (up to 160 characters)').fill('Checked');
    await pressInSheet(colleague, 'Review hold release');
    await colleague.sees('No active financial holds.');
    assert.equal(world.gateway.holds.length, 0);
  },
};
