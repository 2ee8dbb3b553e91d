/*
 * Lets an operator ask for its balance at the platform, follow the payouts and answer the
 * transfers. A request is checked against `availableFor` and added to the payouts in the world,
 * where it lowers that same balance at once. Later actions append a step with `noteStep`, and the
 * last step decides which action is possible next. The preview compares the balance with unpaid
 * invoices and changes nothing.
 */
import { Hono } from 'hono';
import { z } from 'zod';
import type { ManualTenantPayoutPageAnswer } from '../../src/finance/manualTenantPayouts/manualTenantPayouts.ts';
import { usableAccountsOf } from '../payments/receivingAccounts.ts';
import { caller, readBody, refuse, type SandboxEnv } from '../server/requests.ts';
import { tenantIdOf, urlOf, viewerOf } from '../server/viewer.ts';
import { availableFor, noteStep, payoutTo, snapshotOf } from './manualTenantPayouts.ts';
import { invoicesOf, PAID } from './tenantBilling.routes.ts';

const amountMinor = z.string().regex(/^[1-9][0-9]{0,17}$/);
const idempotencyKey = z.string().regex(/^[A-Za-z0-9_.:-]{16,160}$/);
const answer = { payoutId: z.string(), idempotencyKey, reason: z.string().trim().min(8).max(500) };
const action = z.discriminatedUnion('action', [
  z.strictObject({
    action: z.literal('REQUEST'),
    amountMinor,
    currencyCode: z.enum(['SYP', 'USD']),
    idempotencyKey,
    receivingAccountId: z.string(),
    expectedAccountUpdatedAt: z.iso.datetime(),
  }),
  z.strictObject({ action: z.literal('CONFIRM_RECEIPT'), actualAmountMinor: amountMinor, ...answer }),
  z.strictObject({ action: z.enum(['CANCEL_REQUEST', 'REJECT_RECEIPT', 'DISPUTE_RECEIPT']), ...answer }),
]);

const steps = {
  CONFIRM_RECEIPT: 'RECEIPT_CONFIRMED',
  REJECT_RECEIPT: 'RECEIPT_REJECTED',
  DISPUTE_RECEIPT: 'RECEIPT_DISPUTED',
  CANCEL_REQUEST: 'REQUEST_CANCELED',
} as const;

/** Routes with which an operator requests payouts from the platform and confirms them. */
export const manualTenantPayouts = new Hono<SandboxEnv>()
  .get('/api/finance/v2/tenant-manual-payouts', (c) => {
    const tenantId = tenantIdOf(c, 'view:billing');
    const { world } = c.var;
    // Pages count from 1, and a missing page, 0 or unreadable text gives the first. Page 2 with a
    // size of 20 shows the payouts at indexes 20 to 39.
    const page = Number(c.req.query('page')) || 1;
    const pageSize = Number(c.req.query('pageSize')) || 20;
    const own = world.manualTenantPayouts.filter((payout) => payout.tenantId === tenantId);
    return c.json({
      total: own.length,
      page,
      pageSize,
      providerVerified: false,
      balances: [
        { currencyCode: 'SYP', availableMinor: String(availableFor(world, tenantId)) },
        { currencyCode: 'USD', availableMinor: '0' },
      ],
      receivingAccounts: usableAccountsOf(world, tenantId).map((account) => {
        const { id, method, currency: currencyCode, updatedAt } = account;
        return { ...snapshotOf(account), id, method, currencyCode, updatedAt };
      }),
      items: own
        .slice((page - 1) * pageSize, page * pageSize)
        .map(({ tenantId: _, ...payout }) => ({ ...payout, amountMinor: String(payout.amountMinor) })),
    } satisfies ManualTenantPayoutPageAnswer);
  })

  .post('/api/finance/v2/tenant-manual-payouts', async (c) => {
    const tenantId = tenantIdOf(c, 'manage:finance');
    const { world } = c.var;
    const body = await readBody(c, action);
    const { account: member } = caller(c);
    const now = world.clock.text();
    if (body.action === 'REQUEST') {
      const account =
        usableAccountsOf(world, tenantId).find(({ id }) => id === body.receivingAccountId) ??
        refuse(422, 'No money can be sent to this account.');
      // The client sends back the time of the account version it has shown. If the account was
      // edited since, the money could go to details that the operator has not seen.
      if (account.updatedAt !== body.expectedAccountUpdatedAt) refuse(409, 'The account has changed meanwhile.');
      // Only pounds have a balance. For USD the available amount is 0, and as an amount is at
      // least 1, each such request is refused.
      const available = body.currencyCode === 'SYP' ? availableFor(world, tenantId) : 0;
      const amount = Number(body.amountMinor);
      if (account.currency !== body.currencyCode || amount > available) refuse(422, 'There is less to pay out.');
      // Put in front, because the list is shown newest first. As REQUESTED it counts as held, so
      // the next request finds that much less available.
      world.manualTenantPayouts.unshift(payoutTo(account, amount, now, member.id));
      return c.json({ success: true }, 201);
    }
    const payout =
      world.manualTenantPayouts.find((one) => one.id === body.payoutId && one.tenantId === tenantId) ??
      refuse(404, 'There is no such payout.');
    // A request can be cancelled only before the transfer, and a receipt answered only right after
    // it. The last event is compared instead of the status, because a rejected or disputed payout
    // is still IN_TRANSFER and could otherwise be answered twice.
    const answered = body.action === 'CANCEL_REQUEST' ? 'REQUESTED' : 'TRANSFER_REPORTED';
    if (payout.events.at(-1)?.action !== answered) refuse(409, 'This payout has gone on meanwhile.');
    if (body.action === 'CONFIRM_RECEIPT' && Number(body.actualAmountMinor) !== payout.amountMinor) {
      refuse(422, 'Another amount was sent.');
    }
    // After a rejection or dispute the amount stays in transfer until `manualTenantPayoutsDue`
    // takes it back. A confirmation also sets `paidAt`.
    noteStep(payout, steps[body.action], now, { actorId: member.id, reason: body.reason });
    return c.json({ success: true });
  })

  .get('/api/finance/v2/tenant-manual-payouts/:id/proof', (c) => {
    const tenantId = tenantIdOf(c, 'view:billing');
    const payout = c.var.world.manualTenantPayouts.find((one) => one.id === c.req.param('id'));
    const event = payout?.events.find(({ id }) => id === c.req.query('eventId'));
    // A payout of another operator gets the same answer as one that does not exist.
    if (payout?.tenantId !== tenantId || !event?.proofReference) return refuse(404, 'There is no such proof.');
    return c.json({ url: urlOf(event.proofReference, viewerOf(c)) });
  })

  .get('/api/finance/v2/manual-netting-preview', (c) => {
    const tenantId = tenantIdOf(c, 'view:billing');
    const { world } = c.var;
    const currency = c.req.query('currency') === 'USD' ? 'USD' : 'SYP';
    const owed = currency === 'SYP' ? availableFor(world, tenantId) : 0;
    const unpaid = invoicesOf(world, tenantId).filter((one) => one.status !== PAID && one.currency === currency);
    const owes = unpaid.reduce((sum, { totalAmountCents }) => sum + totalAmountCents, 0);
    const asOf = world.clock.text();
    // The comparable amount is the smaller of both debts and never below 0: 500 against 300 gives
    // 300, while a balance of -50 gives 0 and is marked as an anomaly.
    return c.json({
      preview: {
        platformOwesTenantMinor: String(owed),
        tenantOwesPlatformMinor: String(owes),
        currency,
        asOf,
        maximumComparableMinor: String(Math.max(0, Math.min(owed, owes))),
        balanceAnomaly: owed < 0,
        checksum: `${currency}-${owed}-${owes}`,
      },
    });
  });
