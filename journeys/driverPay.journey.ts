import assert from 'node:assert/strict';
import { planFault } from '../sandbox/server/faults.ts';
import type { Journeys, Phone } from './phone.ts';

/** Makes sure that the driver has a delivery that is not paid yet, whatever day of the week it is. */
function deliverToday({ server }: Phone): void {
  const { orders, clock } = server.world;
  const order = orders.findLast(
    ({ driverId, steps }) => driverId === 'driver-yousef' && steps.at(-1)?.status === 'DELIVERED',
  );
  assert(order);
  for (const step of order.steps) step.at = clock.text();
}

export const journeys: Journeys = {
  'an operator issues what a driver is paid although the answer is lost, corrects it, and the driver confirms': async (
    phone,
  ) => {
    const { world } = phone.server;
    deliverToday(phone);
    await phone.startSignedIn('tenant');
    await phone.press(/^Driver payouts/);
    await phone.press('New statement');
    await phone.press(/^Choose driver/);
    await phone.press(/يوسف درويش/);
    await phone.press('Generate preview');
    await phone.field('Manual adjustment').fill('٥٠٠٠٠');
    await phone.field('Adjustment reason').fill('Holiday');

    // The read before the command still works. Then the server issues the statement, but its answer gets lost, and
    // reading the list fails as well.
    for (const method of ['GET', 'POST']) {
      planFault(world, { path: '/api/tenant/driver-payouts', method, kind: 'slow', delayMs: 0 });
    }
    planFault(world, { path: '/api/tenant/driver-payouts', method: 'POST', kind: 'dropAnswer' });
    planFault(world, { path: '/api/tenant/driver-payouts', method: 'GET', kind: 'drop' });
    await phone.press('Issue');
    await phone.sees(/^Not confirmed/);

    // The amount was ten times too high. The corrected form must show the statement that exists, and not issue a second
    // one.
    await phone.field('Manual adjustment').fill('5000');
    await phone.press('Issue');
    await phone.sees(/^This had been done already/);
    await phone.press('OK');
    const [wrong, ...seconds] = world.madeStatements;
    assert(wrong && seconds.length === 0);

    await phone.field('Search driver or statement...').fill(wrong.id.slice(-8));
    await phone.press(/^Delete · /);
    await phone.page.getByRole('dialog').getByRole('button', { name: 'Delete', exact: true }).click();
    await phone.page.getByRole('dialog').first().waitFor({ state: 'detached' });
    assert.equal(world.madeStatements.length, 0);
    await phone.press('New statement');
    await phone.press('Generate preview');
    // It belonged to the statement that had been issued.
    assert.equal(await phone.field('Manual adjustment').inputValue(), '');
    await phone.field('Manual adjustment').fill('5000');
    await phone.field('Adjustment reason').fill('Holiday');
    await phone.press('Issue');
    await phone.page.getByRole('dialog').first().waitFor({ state: 'detached' });
    const [made, ...others] = world.madeStatements;
    assert(made && others.length === 0);
    assert.deepEqual(
      made.extras.map(({ amountMinor }) => amountMinor),
      [500_000],
    );

    await phone.field('Search driver or statement...').fill(made.id.slice(-8));
    await phone.press(/^Mark paid · /);
    await phone.field('Bank transfer reference').fill('TR-7781');
    const dialog = phone.page.getByRole('dialog').last();
    const due = await dialog.getByText(/SYP/).first().innerText();
    await dialog.getByRole('button', { name: 'Mark paid', exact: true }).click();
    await phone.page.getByRole('dialog').first().waitFor({ state: 'detached' });
    await phone.sees('Under verification');

    const driver = await phone.another();
    await driver.startSignedIn('driver', 'en');
    await driver.start({ link: '/bills' });
    await driver.sees(due);
    await driver.control('Confirm receipt').first().click();
    await driver.press('All of it');
    await phone.press('Refresh');
    await phone.sees('Paid');
  },
};
