/*
 * Tells whether an account can be deleted and deletes it if so. Both routes take their verdict
 * from stateOf, which counts open orders, unsettled money and similar obligations in the world.
 * The deletion computes it afresh instead of relying on an earlier answer, since orders may have
 * arrived in between, and removes the account only after password and phrase have matched.
 */
import { Hono } from 'hono';
import { z } from 'zod';
import { cashWith } from '../cod/cash.ts';
import { availableFor } from '../finance/manualTenantPayouts.ts';
import { type Statement, statementsFrom, statementsOf } from '../finance/statements.ts';
import { invoicesOf, PAID } from '../finance/tenantBilling.routes.ts';
import { isOver } from '../orders/orders.ts';
import { paymentStatusOf } from '../payments/payments.ts';
import { caller, readBody, refuse, type SandboxEnv } from '../server/requests.ts';
import type { World } from '../server/world.ts';
import { type Account, PASSWORD } from './accounts.ts';

const request = z.strictObject({
  password: z.string(),
  confirmationPhrase: z.string(),
  locale: z.enum(['ar', 'en']),
  reason: z.string().min(1).optional(),
});
const phrases = { ar: 'حذف حسابي', en: 'DELETE MY ACCOUNT' };

/** Deletes an account, unless something such as an open order or unpaid money blocks it. */
export const accountDeletion = new Hono<SandboxEnv>()
  .get('/api/account/deletion', (c) => c.json(stateOf(caller(c).account, c.var.world)))
  .post('/api/account/deletion', async (c) => {
    const { world } = c.var;
    const { account } = caller(c);
    const { password, confirmationPhrase, locale } = await readBody(c, request);
    if (password !== (account.password ?? PASSWORD)) refuse(422, 'The password is wrong.', 'INVALID_PASSWORD');
    // The phrase must match exactly, capitals included, and in the language that the request
    // names.
    if (confirmationPhrase !== phrases[locale]) refuse(422, 'The phrase is another one.');
    const state = stateOf(account, world);
    // Answers directly instead of calling refuse, so that the client receives the list of blockers
    // with their counts.
    if (!state.eligible) return c.json({ code: 'ACCOUNT_DELETION_BLOCKED', ...state }, 409);
    // Compares objects and not ids, so caller has to hand out the stored account itself.
    // Applications and sessions go with it, as they point to the account by id; this also signs
    // out its other devices.
    world.accounts = world.accounts.filter((other) => other !== account);
    world.applications = world.applications.filter(({ accountId }) => accountId !== account.id);
    world.sessions = world.sessions.filter(({ accountId }) => accountId !== account.id);
    return c.json({ success: true });
  });

function stateOf({ role, customerId, driverId = '', merchantId = '', tenantId = '' }: Account, world: World) {
  const open = world.orders.filter((order) => !isOver(order));
  // Other roles can carry a tenantId too. Without this test, a store's account would be blocked by
  // the orders and invoices of its operator.
  const operatorId = role.startsWith('TENANT_') ? tenantId : '';
  // Counts statements, not money: with 50 due and 20 confirmed it adds one, and with 50 confirmed
  // none.
  const unsettled = (statements: Statement[]) => statements.filter(({ due, confirmed }) => confirmed < due).length;
  // The keys are the codes that the client receives. Where Number wraps a comparison, an open
  // balance adds one to the count, whatever its amount.
  const counts = {
    ACTIVE_CUSTOMER_ORDER: open.filter((order) => order.customerId === customerId).length,
    OPEN_CUSTOMER_DISPUTE: world.orders.filter(
      (order) => order.customerId === customerId && paymentStatusOf(order, world) === 'REFUND_PENDING',
    ).length,
    ACTIVE_DRIVER_MISSION: open.filter((order) => order.driverId === driverId).length,
    UNSETTLED_DRIVER_PAYOUT: unsettled(statementsOf(world, driverId)) + Number(cashWith(driverId, world) > 0),
    ACTIVE_DRIVER_PRESENCE: world.drivers.filter(({ id, isOnline }) => id === driverId && isOnline).length,
    ACTIVE_MERCHANT_ORDER: open.filter(({ storeId }) => storeId === merchantId).length,
    OPEN_MERCHANT_SETTLEMENT: unsettled(statementsOf(world, merchantId)),
    ACTIVE_MERCHANT_STORE: world.stores.filter(({ id, isOpen }) => id === merchantId && isOpen).length,
    ACTIVE_TENANT_ORDERS: open.filter((order) => order.tenantId === operatorId).length,
    ACTIVE_TENANT_MERCHANTS: world.stores.filter((store) => store.tenantId === operatorId && store.isListed).length,
    UNPAID_TENANT_INVOICES: invoicesOf(world, operatorId).filter(({ status }) => status !== PAID).length,
    UNSETTLED_TENANT_PAYOUTS:
      unsettled([...statementsFrom(world, operatorId, 'stores'), ...statementsFrom(world, operatorId, 'drivers')]) +
      Number(availableFor(world, operatorId) > 0),
    TENANT_ADMIN_REVIEW_REQUIRED: role.startsWith('TENANT_') && role !== 'TENANT_ADMIN' ? 1 : 0,
  };
  // Counts of zero drop out, so two open orders and an online driver give two blockers, with
  // counts 2 and 1. An empty list means that the account can go.
  const blockers = Object.entries(counts).flatMap(([code, count]) => (count > 0 ? { code, count } : []));
  return { eligible: blockers.length === 0, blockers };
}
