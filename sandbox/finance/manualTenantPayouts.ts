import type { ManualTenantPayoutPageAnswer } from '../../src/finance/manualTenantPayouts/manualTenantPayouts.ts';
import { TENANT } from '../accounts/tenant.ts';
import { type Order, shares } from '../orders/orders.ts';
import { cashDueOf } from '../payments/payments.ts';
import type { ReceivingAccount } from '../payments/receivingAccounts.ts';
import { DAY, type Due, MINUTE, timeText } from '../server/clock.ts';
import { onePagePdf } from '../server/pdf.ts';
import type { World } from '../server/world.ts';
import { statementsFrom, sumOf, walletMoneyOf } from './statements.ts';
import { deliveredFor } from './tenantFinance.routes.ts';

type Record = ManualTenantPayoutPageAnswer['items'][number];
type Action = Record['events'][number]['action'];

/** A payout that the platform owes an operator and transfers by hand. */
export type ManualTenantPayout = Omit<Record, 'amountMinor'> & { tenantId: string; amountMinor: number };

const statusAfter = {
  REQUESTED: 'REQUESTED',
  TRANSFER_REPORTED: 'IN_TRANSFER',
  RECEIPT_CONFIRMED: 'PAID',
  // The amount stays reserved until the platform has looked into the complaint.
  RECEIPT_REJECTED: 'IN_TRANSFER',
  RECEIPT_DISPUTED: 'IN_TRANSFER',
  REQUEST_CANCELED: 'CANCELED',
  TRANSFER_RETURNED: 'RETURNED',
} satisfies { [Each in Action]: Record['status'] };

type Evidence = { actorId: string; reference?: string; proofReference?: string; reason?: string };

export function noteStep(payout: ManualTenantPayout, action: Action, occurredAt: string, evidence: Evidence): void {
  const { actorId, reference = null, proofReference = null, reason = null } = evidence;
  payout.status = statusAfter[action];
  if (payout.status === 'PAID') payout.paidAt = occurredAt;
  payout.events.push({
    id: `${payout.id}-${payout.events.length + 1}`,
    action,
    status: payout.status,
    actorId,
    occurredAt,
    reference,
    proofReference,
    reason,
    providerVerified: false,
  });
}

export function payoutTo(
  account: ReceivingAccount,
  amountMinor: number,
  requestedAt: string,
  actorId: string,
): ManualTenantPayout {
  const { tenantId, method, currency } = account;
  const payout: ManualTenantPayout = {
    id: `payout-${crypto.randomUUID()}`,
    tenantId,
    amountMinor,
    currencyCode: currency,
    method,
    status: 'REQUESTED',
    requestedAt,
    paidAt: null,
    providerVerified: false,
    events: [],
    receivingAccount: snapshotOf(account),
  };
  noteStep(payout, 'REQUESTED', requestedAt, { actorId });
  return payout;
}

/** The receiving account as it is now. The payout keeps this copy, whatever is changed in the account later. */
export function snapshotOf({ displayName, method, details }: ReceivingAccount) {
  const { receivingAddress, accountHolderName, bankName = null, iban = null } = details;
  return {
    displayName,
    accountHolderName,
    receivingAddress,
    bankName,
    iban,
    bankAccountNumber: method === 'BANK_TRANSFER' ? receivingAddress : null,
    verification: 'MANUALLY_VERIFIED' as const,
    providerVerified: false as const,
  };
}

/** One payout of the last weeks, already confirmed, so that the list is not empty at the start. */
export function createManualTenantPayouts(accounts: ReceivingAccount[], now: number): ManualTenantPayout[] {
  const account = accounts.find(({ owner }) => owner.id === TENANT.id);
  if (!account) return [];
  const payout = payoutTo(account, 250_000_00, timeText(now - 20 * DAY), 'tenant');
  const byPlatform = { actorId: 'platform', reference: 'PLT-20417' };
  noteStep(payout, 'TRANSFER_REPORTED', timeText(now - 19 * DAY), byPlatform);
  noteStep(payout, 'RECEIPT_CONFIRMED', timeText(now - 18 * DAY), { actorId: 'tenant', reason: 'وصل المبلغ كاملاً' });
  return [payout];
}

/**
 * The operator's money at the platform, by state: its share of the orders that were paid by wallet, and what it has paid
 * to stores and drivers in the platform's place. Cash is not part of it, because the operator has it already. Every screen
 * takes these figures from here, so that they agree.
 */
export function operatorAccount(world: World, tenantId: string, orders: Order[]) {
  const inPounds = world.manualTenantPayouts.filter((one) => one.tenantId === tenantId && one.currencyCode === 'SYP');
  const at = (...statuses: Record['status'][]) =>
    inPounds.reduce((sum, { status, amountMinor }) => sum + (statuses.includes(status) ? amountMinor : 0), 0);
  const byWallet = orders.filter(({ paymentMethod }) => paymentMethod === 'SHAM_CASH');
  const statements = [...statementsFrom(world, tenantId, 'stores'), ...statementsFrom(world, tenantId, 'drivers')];
  const earned = statements.reduce(
    (sum, statement) => sum + walletMoneyOf(statement).dueToOperator,
    sumOf(byWallet, (order) => shares(order).tenant - cashDueOf(order, world)),
  );
  const held = at('REQUESTED', 'PROCESSING');
  const inTransfer = at('IN_TRANSFER');
  const paid = at('PAID');
  return { earned, held, inTransfer, paid, available: earned - held - inTransfer - paid };
}

export const availableFor = (world: World, tenantId: string) =>
  operatorAccount(world, tenantId, deliveredFor(world, tenantId)).available;

const TRANSFER_AFTER = 2 * MINUTE;
const RETURN_AFTER = 5 * MINUTE;

/**
 * The platform's next steps: it transfers requested payouts, and takes back those that the operator has not received or
 * has disputed.
 */
export function manualTenantPayoutsDue(world: World): Due[] {
  return world.manualTenantPayouts.flatMap((payout) => {
    const last = payout.events.at(-1);
    const since = Date.parse(last?.occurredAt ?? '');
    if (last?.action === 'REQUESTED') {
      const act = () => noteStep(payout, 'TRANSFER_REPORTED', world.clock.text(), transferOf(payout, world));
      return { at: since + TRANSFER_AFTER / world.pace, act };
    }
    if (payout.status !== 'IN_TRANSFER' || last?.action === 'TRANSFER_REPORTED') return [];
    const byPlatform = { actorId: 'platform', reason: 'The transfer came back.' };
    const act = () => noteStep(payout, 'TRANSFER_RETURNED', world.clock.text(), byPlatform);
    return { at: since + RETURN_AFTER / world.pace, act };
  });
}

function transferOf(payout: ManualTenantPayout, { files }: World): Evidence {
  const reference = `PLT-${payout.id.slice(-6).toUpperCase()}`;
  const proofReference = `/media/upload/${crypto.randomUUID()}`;
  files.set(proofReference, { type: 'application/pdf', bytes: new TextEncoder().encode(onePagePdf(reference)) });
  return { actorId: 'platform', reference, proofReference };
}
