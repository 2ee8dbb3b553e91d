import assert from 'node:assert/strict';
import { statementsOf, WEEK } from '../sandbox/finance/statements.ts';
import { unpaidInvoiceTotal } from '../sandbox/finance/tenantBilling.routes.ts';
import { move } from '../sandbox/orders/steps.ts';
import { planFault } from '../sandbox/server/faults.ts';
import { displayFinancialReference } from '../src/finance/financialReference.ts';
import { fillBasket } from './arrange.ts';
import type { Journeys, Phone } from './phone.ts';

/** The amount that stands beside or below a label, in pounds. */
async function amountOf({ page }: Phone, label: string): Promise<number> {
  const beside = page.getByText(label, { exact: true }).filter({ visible: true }).first();
  const text = await beside.locator('xpath=following::*[not(*)][contains(., "SYP")][1]').innerText();
  return Number(text.replace(/[^\d.-]/g, ''));
}

async function reads(phone: Phone, link: string, label: string): Promise<number> {
  await phone.start({ link });
  return amountOf(phone, label);
}

async function pay(customer: Phone): Promise<number> {
  fillBasket(customer);
  await customer.start({ link: '/checkout?paymentMethod=SHAM_CASH&shamCashMode=FULL_SHAM_CASH' });
  await customer.press('Review Sham Cash payment');
  await customer.press('I sent the transfer');
  await customer.sees('Transfer reported');
  await customer.letPass(10);
  await customer.page.waitForURL('**/order-tracking/*');
  return amountOf(customer, 'Total');
}

export const journeys: Journeys = {
  'a new order is on every screen that was open before it': async (customer) => {
    const operator = await customer.another();
    await Promise.all([customer.startSignedIn('customer'), operator.startSignedIn('tenant')]);
    await operator.openTab('Settings');
    await operator.press('Merchant Orders');
    await operator.sees(/^.?ORD-/);
    await operator.openTab('Home');

    await customer.openTab('Orders');
    await customer.control('Reorder').filter({ visible: true }).first().click();
    await customer.control(/^Continue to delivery/).waitFor();
    await customer.openTab('Home');
    await customer.press(/^Active basket, [1-9]/);
    await customer.press(/^Continue to delivery/);
    await customer.press('Continue to payment');
    await customer.press('Review cash-on-delivery order');
    await customer.press('Place cash-on-delivery order');
    await customer.page.waitForURL('**/order-tracking/*');
    const order = customer.server.world.orders.at(-1);
    assert(order);

    await customer.openTab('Orders');
    await customer.sees(new RegExp(`#${order.id.replace('ORD-', '')}`));
    await customer.openTab('Home');
    await customer.control('Your cart is empty, 0').waitFor();
    await operator.openTab('Settings');
    await operator.press('Merchant Orders');
    await operator.sees(new RegExp(displayFinancialReference(order.id, 'ORD')));
  },

  'customer, store, driver and operator see the same sums for one order': async (customer) => {
    const { world } = customer.server;
    // Without other orders, every sum that the four users see comes from this order.
    world.orders = [];
    world.manualTenantPayouts = [];
    const [store, driver, operator] = await Promise.all([1, 2, 3].map(() => customer.another()));
    assert(store && driver && operator);
    await Promise.all([
      customer.startSignedIn('customer'),
      store.startSignedIn('merchant'),
      driver.startSignedIn('driver'),
      operator.startSignedIn('tenant'),
    ]);
    const paid = await pay(customer);
    const [order] = world.orders;
    assert(order);
    for (const status of ['ACCEPTED', 'PREPARING', 'READY'] as const) move(world, order, status, 'MERCHANT');
    Object.assign(order, { driverId: 'driver-yousef', driverAcceptedAt: world.clock.text() });
    for (const status of ['ASSIGNED', 'PICKED_UP', 'ON_THE_WAY'] as const) move(world, order, status, 'DRIVER');
    move(world, order, 'DELIVERED_BY_DRIVER_PENDING_CUSTOMER_CONFIRMATION', 'DRIVER');
    await customer.letPass(5);
    await customer.press('Confirm receipt');
    await customer.sees('Rate your experience');

    const transaction = `/financial-transactions/transaction-${order.id}`;
    const [toStore, toDriver, toOperator] = [
      await reads(store, `/(merchant)${transaction}`, 'Net effect'),
      await reads(driver, `/(driver)${transaction}`, 'Net effect'),
      await reads(operator, `/(tenant)${transaction}`, 'Net effect'),
    ];
    assert(Math.min(toStore, toDriver, toOperator) > 0);
    assert.equal(toStore + toDriver + toOperator, paid);
    assert.equal(await reads(operator, '/(tenant)/financial-accounts', 'Receivables'), paid);
    const billed = () => unpaidInvoiceTotal(world, order.tenantId) / 100;
    assert.equal(await amountOf(operator, 'Payables'), toStore + toDriver + billed());

    await customer.letPass(WEEK / 1000);
    const [week] = statementsOf(world, 'store-yasmin');
    assert(week);
    await operator.start({ link: '/(tenant)/settlements' });
    await operator.openTab('Manual store payments');
    await operator.press(`Open financial details ${week.id}`);
    await operator.press('Prepare statement');
    await operator.press('Cash');
    assert.equal(await amountOf(operator, 'Outstanding'), toStore);
    await operator.field('Transfer amount (SYP)').fill(String(toStore));
    await operator.field('External transfer / cash handover reference').fill('HAND-1');
    await operator.press('Report transfer · awaiting receipt');
    await operator.sees('Reported; awaiting actual recipient receipt.');

    await store.start({ link: '/(merchant)/billing' });
    await store.press(`Open statement ${displayFinancialReference(week.id, 'ST')}`);
    planFault(world, { path: `/api/merchant/settlements/${week.id}/confirm`, kind: 'dropAnswer' });
    await store.press('Confirm receipt');
    await store.press('All of it');
    await store.press('OK');
    assert.equal(await reads(store, '/(merchant)/financial-accounts', 'Paid out'), toStore);

    await operator.start({ link: '/(tenant)/driver-payouts' });
    await operator.press(/^Mark paid · /);
    assert.equal(await amountOf(operator, 'Amount due'), toDriver);
    await operator.field('Bank transfer reference').fill('TR-1');
    await operator.page.getByRole('dialog').getByRole('button', { name: 'Mark paid', exact: true }).click();
    await operator.sees('Under verification');
    await driver.start({ link: '/(driver)/bills' });
    await driver.press('Confirm receipt');
    await driver.press('All of it');
    await driver.sees('Paid confirmed');

    assert.equal(await reads(operator, '/(tenant)/financial-accounts', 'Payables'), billed());
    // The operator has paid the store and the driver by hand, so the platform owes it all that the customer has paid.
    assert.equal(await amountOf(operator, 'Net'), paid - billed());
  },
};
