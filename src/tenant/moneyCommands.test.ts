/*
 * Checks, for a signed-in tenant operator, that commands which move or record money tell the
 * operator whether they have arrived. Each row of the table pairs a title with a check built by
 * given from a hook and a function that prepares the command's input. The preparations work on the
 * shared signedIn.world: they first change its records where the case needs it, then read them
 * through the app's own queries with shown, and build the input from what was read. That order
 * matters, because a record changed after the read would be missing from the input. One body at
 * the end runs all rows.
 */
import { money } from '@/core/money';
import {
  planStep,
  preparationStep,
  reportStep,
  useSettlement,
  useSettlementStep,
} from '@/finance/manualSettlements/manualSettlements.queries';
import type {
  ManualTenantPayoutAction,
  ManualTenantPayoutPage,
} from '@/finance/manualTenantPayouts/manualTenantPayouts';
import {
  useManualTenantPayouts,
  useMutateTenantManualPayout,
} from '@/finance/manualTenantPayouts/manualTenantPayouts.queries';
import { useCentralGateway, usePreferCollectionModes } from '@/payments/gateway.queries';
import { emptyForm } from '@/payments/receivingAccounts/receivingAccounts';
import {
  useReceivingAccounts,
  useReviewReceivingAccount,
  useSaveReceivingAccount,
} from '@/payments/receivingAccounts/receivingAccounts.queries';
import { first, given, shown, signedIn, signInForEach } from '@/testing/lostCommands';
import { TENANT } from '../../sandbox/accounts/tenant';
import { noteStep, payoutTo } from '../../sandbox/finance/manualTenantPayouts';
import { settlementOf, statementsOf } from '../../sandbox/finance/statements';
import { invoicesOf } from '../../sandbox/finance/tenantBilling.routes';
import { useSaveInvoiceNotes, useTenantInvoiceDetails } from './billing/billing.queries';
import {
  useCreatePayout,
  useDeletePayout,
  useMarkPayoutPaid,
  useSavePayoutNotes,
  useTenantDriverPayouts,
} from './driverPay/driverPayouts.queries';
import { emptyStatementForm, noCorrection, requestOf, type StatementTerms, termsOf } from './driverPay/newStatement';

// Jest lifts this call above the imports, so the factory may not refer to the imported signedIn.
// It fetches the module with requireActual, and only when useAuth is called.
jest.mock('@/core/auth/AuthProvider', () => ({ useAuth: () => jest.requireActual('@/testing/lostCommands').signedIn }));

signInForEach('tenant');

/** A driver's statement of which nothing has been paid. */
const payable = async () => first((await shown(useTenantDriverPayouts)).payouts, ({ status }) => status === 'ISSUED');

/** The same statement, as it is paid by hand. */
const owed = () => first(statementsOf(signedIn.world, 'driver-yousef'), ({ stage }) => stage === 'ISSUED');
const useOwed = () => useSettlement('DRIVER', owed().id);
/**
 * Until the settlement has been read, the step hook gets null in its place.
 */
const useStep = () => useSettlementStep('DRIVER', owed().id, useOwed().data ?? null);

/**
 * Marks the statement as prepared before reading its settlement, so that the settlement handed to
 * the cases already shows it. Reports, plans and cancellations start from here; the case that does
 * the preparing itself does not.
 */
async function prepared() {
  settlementOf(signedIn.world, owed()).isPrepared = true;
  return { id: owed().id, settlement: await shown(useOwed) };
}

const byHand = { currency: 'SYP', method: 'CASH_HANDOVER' } as const;

/**
 * A function and not a constant, so that signedIn.world is consulted when a test runs and not
 * while the table is being built.
 */
const invoiceId = () => first(invoicesOf(signedIn.world, TENANT.id)).id;

const useAccounts = () => useReceivingAccounts(true);
/**
 * Serves both for adding and for changing an account: the input of a change carries the existing
 * account beside this form, that of an addition does not.
 */
const wallet = {
  ...emptyForm('SHAM_CASH'),
  displayName: 'Second wallet',
  accountHolderName: 'Rana',
  receivingAddress: '0944 555',
  reason: 'A new phone',
};

const usePayouts = () => useManualTenantPayouts(1);
/**
 * The cast tells the compiler that the page is there. It is undefined until the query has
 * answered, which is why the preparations for this hook await shown(usePayouts) before they
 * return.
 */
const useTakePayoutStep = () => useMutateTenantManualPayout(usePayouts().data as ManualTenantPayoutPage);

/** What an operator says about a payout that it has requested, and that the platform has sent unless it is canceled. */
const tellsOfPayout = (action: Exclude<ManualTenantPayoutAction['action'], 'REQUEST'>) =>
  given(useTakePayoutStep, async () => {
    const { receivingAccounts, manualTenantPayouts, clock } = signedIn.world;
    const payout = payoutTo(first(receivingAccounts), 25_000, clock.text(), 'tenant');
    // A request can be canceled while no transfer is reported. The other three actions answer a
    // transfer, so the payout needs this step first, taken by the platform and not by the tenant.
    if (action !== 'CANCEL_REQUEST') noteStep(payout, 'TRANSFER_REPORTED', clock.text(), { actorId: 'platform' });
    // Has to come before the read below, or the page would not hold the payout that the action
    // names.
    manualTenantPayouts.unshift(payout);
    await shown(usePayouts);
    const step = { action, payoutId: payout.id, reason: 'Seen in the wallet' };
    // Only a confirmation states an amount, the same 25,000 minor units as the payout above. For
    // the other actions this is false, and spreading false adds no field.
    const amount = action === 'CONFIRM_RECEIPT' && { actualAmountMinor: '25000' };
    return { formId: 'form', action: { ...step, ...amount } as ManualTenantPayoutAction };
  });

test.each([
  [
    'issues a statement',
    given(
      useCreatePayout,
      () => {
        // The form starts from a fixed day and gets the one field that the case adds, the driver.
        // The cast leaves out the other results that termsOf can have, so these values must stay
        // valid terms.
        const terms = termsOf({ ...emptyStatementForm('2020-01-31'), driverId: 'driver-yousef' }) as StatementTerms;
        // Zero serves both as the amount given to requestOf and as the amount due in the preview,
        // so the two agree on a statement without orders.
        const nothing = money(0n, 'SYP');
        const preview = { totalOrders: 0, due: nothing, lines: [], overlaps: [] };
        return { request: requestOf(terms, noCorrection, nothing, 'ISSUED'), terms, preview, form: 'form' };
      },
      '/api/tenant/driver-payouts/generate',
    ),
  ],
  [
    'pays a driver',
    given(useMarkPayoutPaid, async () => {
      // The amount is what the statement says is due, in minor units and written as text, since a
      // bigint cannot be put into JSON.
      const { id, due } = await payable();
      return { id, paymentReference: 'TR-55', amountMinor: due?.minor.toString() };
    }),
  ],
  ['deletes a statement', given(useDeletePayout, async () => ({ id: (await payable()).id }))],
  [
    'notes something on a statement',
    given(useSavePayoutNotes, async () => ({ id: (await payable()).id, notes: 'Ok' })),
  ],
  ['prepares a statement for payments by hand', given(useStep, () => preparationStep('DRIVER', owed().id))],
  [
    'reports a transfer',
    given(useStep, async () => {
      // The allocation must name the statement whose settlement was prepared, so both come from
      // the same call.
      const { id, settlement } = await prepared();
      const report = {
        ...byHand,
        allocations: [{ statementId: id, amountMinor: '100' }],
        receivingAccountId: null,
        paymentReference: 'R-1',
        proofReference: undefined,
        occurredAt: undefined,
        handoverLocation: undefined,
      };
      return reportStep('DRIVER', report, 'form', settlement);
    }),
  ],
  [
    'plans a transfer',
    given(useStep, async () => {
      const { id: statementId } = await prepared();
      // Far in the future, so that the plan does not fall into the past as the years go by.
      const scheduledAt = '2099-01-01T15:00:00.000Z';
      const plan = { ...byHand, statementId, frequency: 'ON_DEMAND', amountMinor: '100', scheduledAt } as const;
      return planStep({ ...plan, action: 'CREATE', sourceKind: 'DRIVER', reason: 'After the weekend' }, 'form');
    }),
  ],
  [
    'cancels a plan',
    given(useStep, async () => {
      // The sample settlement must already have a schedule, because this case cancels one and
      // creates none.
      const { settlement } = await prepared();
      return planStep({ action: 'CANCEL', scheduleId: first(settlement.schedules).id, reason: 'After the weekend' });
    }),
  ],
  [
    'requests a payout',
    given(useTakePayoutStep, async () => {
      // Id, time of change and currency are taken from one account as it was just read, so the
      // request names the state of the account that the operator saw.
      const { id, updatedAt, currencyCode } = first((await shown(usePayouts)).receivingAccounts);
      const to = { receivingAccountId: id, expectedAccountUpdatedAt: updatedAt, currencyCode };
      return { formId: 'form', action: { action: 'REQUEST', amountMinor: '25000000', ...to } };
    }),
  ],
  ['cancels the request of a payout', tellsOfPayout('CANCEL_REQUEST')],
  ['confirms a payout', tellsOfPayout('CONFIRM_RECEIPT')],
  ['rejects a payout', tellsOfPayout('REJECT_RECEIPT')],
  ['disputes a payout', tellsOfPayout('DISPUTE_RECEIPT')],
  [
    'adds a receiving account',
    given(
      () => useSaveReceivingAccount({ review: true, accounts: useAccounts().data?.accounts ?? [] }),
      async () => {
        // The hook above falls back to an empty list until the accounts are read. Waiting here
        // lets the command work with the real list.
        await shown(useAccounts);
        return { formId: 'form', form: wallet };
      },
    ),
  ],
  [
    'changes a receiving account',
    given(
      () => useSaveReceivingAccount({ review: true, accounts: [] }),
      async () => ({ formId: 'form', form: wallet, account: first((await shown(useAccounts)).accounts) }),
    ),
  ],
  [
    'approves the account of a store',
    given(useReviewReceivingAccount, async () => ({
      formId: 'form',
      account: first((await shown(useAccounts)).accounts, ({ canVerify }) => canVerify),
      action: 'VERIFY',
      reason: 'Seen the contract',
    })),
  ],
  [
    'notes how an invoice was paid',
    given(
      () => useSaveInvoiceNotes(invoiceId()),
      async () => ({
        invoice: await shown(() => useTenantInvoiceDetails(invoiceId())),
        notes: { paymentReference: 'TRX-77', tenantNote: '' },
      }),
    ),
  ],
  [
    'chooses how customers may pay',
    given(usePreferCollectionModes, async () => {
      // Sends along when the policy last changed, as it was read, or null if there is no policy
      // yet.
      const { collectionPolicy } = await shown(useCentralGateway);
      return { selectedModes: ['FULL_SHAM_CASH'], policyUpdatedAt: collectionPolicy?.policyUpdatedAt ?? null };
    }),
  ],
])('an operator who %s learns whether it has arrived', (_, isTold) => isTold());
