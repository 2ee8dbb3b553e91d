/*
 * Runs one test per row of a table in which a store sends a command about its catalogue,
 * promotions, drivers, profile, orders, tickets, operators, statements, receiving accounts or
 * payouts. A row pairs the end of the test's title with `given`, which takes the hook that sends
 * the command and a function that prepares its argument. Small helpers read current records by
 * handing query hooks to `shown`, or reach into `signedIn.world`, the simulated state. Several
 * rows prepare a command whose result resembles something already stored, so that a lookalike
 * alone does not prove that the command has arrived.
 */
import { useFinancialV2Overview } from '@/finance/accounts/financialOverview.queries';
import { awaitedReports, minorText } from '@/finance/manualSettlements/manualSettlements';
import { receiptStep, useSettlement, useSettlementStep } from '@/finance/manualSettlements/manualSettlements.queries';
import {
  useCancelPayout,
  useDisconnectAccount,
  useRequestPayout,
  useSetPrimaryAccount,
} from '@/finance/payouts/payouts.queries';
import { useConfirmMerchantStatement, useMerchantFinance } from '@/finance/statements/roleFinance.queries';
import { useRelationshipCommands } from '@/network/relationships/relationships.queries';
import { switchMerchantWorkspace } from '@/network/workspace/merchantWorkspace.queries';
import { emptyForm } from '@/payments/receivingAccounts/receivingAccounts';
import {
  useReceivingAccounts,
  useReviewReceivingAccount,
  useSaveReceivingAccount,
} from '@/payments/receivingAccounts/receivingAccounts.queries';
import { first, given, shown, signedIn, signInForEach } from '@/testing/lostCommands';
import { statementsOf } from '../../sandbox/finance/statements';
import {
  useCategoryCommand,
  useMerchantCategories,
  useMerchantProducts,
  useProductCommand,
  useSavePreparationTime,
} from './catalogue/catalogue.queries';
import { preparationTimePresets } from './catalogue/preparationTime';
import { inputOf } from './catalogue/productCommands';
import { useMerchantOrders } from './orders/merchantOrders.queries';
import { useMerchantUpdateOrderStatus } from './orders/orderStatus.queries';
import { useChangeTeam, useInviteDriver, useOwnTeam } from './ownDrivers/ownDrivers.queries';
import { useSaveAccount, useSaveStore, useStoreProfile } from './profile/profile.queries';
import { inputOf as inputOfPromotion } from './promotions/promotionForm';
import { useMerchantPromotions, usePromotionCommand } from './promotions/promotions.queries';
import {
  useCreateMerchantTicket,
  useDeleteMerchantTicket,
  useMerchantTickets,
  useUpdateMerchantTicket,
} from './support/merchantTickets.queries';

// Jest moves this call above the imports, so the factory fetches `signedIn` with `requireActual`
// instead of using the imported name.
jest.mock('@/core/auth/AuthProvider', () => ({ useAuth: () => jest.requireActual('@/testing/lostCommands').signedIn }));
// Automatic payouts are off in this market, so the test switches them on.
jest.mock('@/core/market', () => ({
  ...jest.requireActual('@/core/market'),
  // Replaces only this check with one that cannot throw. The rest of the market module stays real.
  assertDevidPaymentRequest: () => undefined,
}));

// The helpers below are functions, not constants, because the table is built while the module
// loads, and they need the records of the test that is running.
signInForEach('merchant');

/** A new picture, of which the upload has answered only the path. The server lists it with its own address. */
const PICTURE = '/media/upload/new';

const product = async () => first(await shown(useMerchantProducts));
const category = async () => first(await shown(useMerchantCategories));

const promotion = async () => first((await shown(useMerchantPromotions)).promotions);
/**
 * Used both to create and to replace a promotion. The name and picture come after the spread, so
 * they override the stored ones, while the other fields stay as they are.
 */
const lunch = async () => ({ ...inputOfPromotion(await promotion()), name: 'Lunch', imageUrl: PICTURE });

const ticket = async () => first(await shown(useMerchantTickets), ({ status }) => status === 'NEW');

/**
 * This hook returns the sending function itself, so it is wrapped in an object with `mutateAsync`,
 * the shape in which a mutation hook offers it. The next two are adapted likewise.
 */
const useOrderStep = () => ({ mutateAsync: useMerchantUpdateOrderStatus() });
const useRequestOperators = () => ({ mutateAsync: useRelationshipCommands('merchant').request });
/**
 * Switching is a plain function and not a hook. The user is bound here, which leaves the
 * operator's id as the command's argument.
 */
const useSwitchOperator = () => ({
  mutateAsync: (tenantId: string) => switchMerchantWorkspace(signedIn.user, tenantId),
});

const useAccounts = () => useReceivingAccounts(false);
/**
 * Until the accounts have loaded, the save command is given an empty list. `review` is false here
 * as in `useAccounts`, so both work from the same reading.
 */
const useSaveReceiver = () => useSaveReceivingAccount({ review: false, accounts: useAccounts().data?.accounts ?? [] });
const receiver = async () => first((await shown(useAccounts)).accounts);

/** The latest statement for which the operator has sent money. */
const paid = () => first(statementsOf(signedIn.world, 'store-yasmin'), ({ transfers }) => transfers.length > 0).id;
/**
 * This hook and the next work out the statement's id anew on each call. They concern the same
 * statement as long as the first one with a transfer stays the same.
 */
const usePaid = () => useSettlement('MERCHANT', paid());
const useReceipt = () => useSettlementStep('MERCHANT', paid(), usePaid().data ?? null);

const payouts = async () => (await shown(useFinancialV2Overview)).financialV2;
const connected = { providerAccountId: 'payout-account-1' };
/** A payout that the store has requested before. */
function requested() {
  const request = { id: 'earlier', amountMinor: '100000', currencyCode: 'SYP', isCanceled: false };
  // Written straight into the world, not through a payout command, so the payout is there before
  // the tested command is sent. The stored entry is a copy with a time; the caller gets the object
  // without one.
  first(signedIn.world.payoutAccounts).requests.push({ ...request, requestedAt: signedIn.world.clock.text() });
  return request;
}

// The first item of a row fills the `%s` of the title. The second is called as the test, and its
// result is returned so that Jest waits for the promise.
test.each([
  [
    'adds a dish under the name of another one',
    given(useProductCommand, async () => ({ kind: 'create', form: 'new', input: inputOf(await product()) })),
  ],
  [
    'gives a dish a new picture',
    given(useProductCommand, async () => {
      const seen = await product();
      // The new picture goes first and the old ones stay: [a, b] becomes [PICTURE, a, b]. This
      // keeps the rule of `readProductForm` that `imageUrl` equals the first entry of `imageUrls`.
      // A product without a list gets the new picture alone.
      const imageUrls = [PICTURE, ...(seen.imageUrls ?? [])];
      return { kind: 'change', seen, input: { ...inputOf(seen), imageUrl: PICTURE, imageUrls } };
    }),
  ],
  ['deletes a dish', given(useProductCommand, async () => ({ kind: 'delete', seen: await product() }))],
  ['adds a category', given(useCategoryCommand, () => ({ kind: 'create', form: 'new', name: 'Soups' }))],
  [
    'renames a category',
    given(useCategoryCommand, async () => ({ kind: 'rename', seen: await category(), name: 'Soups' })),
  ],
  ['archives a category', given(useCategoryCommand, async () => ({ kind: 'archive', seen: await category() }))],
  ['changes its preparation time', given(useSavePreparationTime, () => preparationTimePresets[6])],

  ['adds a promotion', given(usePromotionCommand, async () => ({ kind: 'create', form: 'new', input: await lunch() }))],
  [
    'changes a promotion',
    given(usePromotionCommand, async () => ({ kind: 'replace', seen: await promotion(), input: await lunch() })),
  ],
  [
    'turns a promotion off or on',
    given(usePromotionCommand, async () => {
      const seen = await promotion();
      // The opposite of the stored value, whichever that is, so the command has something to
      // change and its result can be told from the state before.
      return { kind: 'switch', seen, isActive: !seen.isActive };
    }),
  ],
  ['deletes a promotion', given(usePromotionCommand, async () => ({ kind: 'delete', seen: await promotion() }))],

  [
    'invites a driver who has left it',
    given(useInviteDriver, async () => {
      const { drivers: known } = await shown(useOwnTeam);
      const { name, phone, email } = first(known, ({ status }) => status === 'REVOKED');
      // The team already lists this driver under the same name, phone and email. A match on those
      // would hold even if the invitation had been lost.
      return { known, invitation: { name, phone, email, driverDeliverySettlementMode: 'MERCHANT_MANAGED' } };
    }),
  ],
  [
    'pays its drivers in another way',
    given(useChangeTeam, () => ({ action: 'settlement', driverDeliverySettlementMode: 'MERCHANT_MANAGED' })),
  ],
  [
    'parts with a driver',
    given(useChangeTeam, async () => {
      const { drivers } = await shown(useOwnTeam);
      // Limited to an active driver, as the team also lists revoked ones, for whom there would be
      // nothing left to end.
      return { action: 'revoke', id: first(drivers, ({ status }) => status === 'ACTIVE').id };
    }),
  ],

  ['closes', given(useSaveStore, async () => ({ stored: await shown(useStoreProfile), changes: { isOpen: false } }))],
  [
    'gets a new logo',
    given(useSaveStore, async () => ({ stored: await shown(useStoreProfile), changes: { logoUrl: PICTURE } })),
  ],
  ['changes its account', given(useSaveAccount, () => ({ phone: '0944000009' }))],
  [
    'turns an order down',
    given(useOrderStep, async () => {
      const { id } = first(await shown(useMerchantOrders), ({ status }) => status === 'PENDING_STORE_CONFIRMATION');
      return { orderId: id, status: 'REJECTED' };
    }),
  ],

  [
    'asks its operator the same once more',
    given(useCreateMerchantTicket, async () => {
      const { subject, description } = await ticket();
      // Subject and description repeat a ticket that is still new, so the two are alike in what
      // the store wrote. `as const` keeps the category and priority as literal types instead of
      // plain strings.
      const again = { subject, description, category: 'BILLING', priority: 'medium' } as const;
      return { ticket: again, form: 'new', operator: 'tenant-damascus' };
    }),
  ],
  [
    'adds a note to a ticket',
    given(useUpdateMerchantTicket, async () => {
      const seen = await ticket();
      const { subject, description } = seen;
      // Subject and description are sent back unchanged, so the note is the only thing by which
      // the update can be recognised.
      return { seen, update: { subject, description, updateNote: 'It is about Friday.' } };
    }),
  ],
  ['deletes a ticket', given(useDeleteMerchantTicket, ticket)],

  ['asks another operator', given(useRequestOperators, () => ['tenant-homs'])],
  [
    'turns to another operator',
    given(useSwitchOperator, () => {
      const link = { id: 'second', storeId: 'store-yasmin', tenantId: 'tenant-homs', status: 'ACTIVE' } as const;
      // The link to the second operator must be in the world before the switch, which is a choice
      // between operators and not a request for a new one.
      signedIn.world.relationships.push(link);
      return link.tenantId;
    }),
  ],

  [
    'has received the money of a statement',
    given(useConfirmMerchantStatement, async () => {
      const { statements } = await shown(useMerchantFinance);
      // Compared by its beginning, so a status that continues after `MARKED_PAID` is accepted too.
      return first(statements, ({ rawStatus }) => rawStatus.startsWith('MARKED_PAID')).id;
    }),
  ],
  [
    'answers that a transfer has not arrived',
    given(useReceipt, async () => {
      const { transfers, currency } = await shown(usePaid);
      // The default turns a missing account id into null. The report's own id is renamed because
      // the step expects it as `reportId`.
      const { id: reportId, total, receivingAccountId = null } = first(awaitedReports(transfers));
      // The amount repeats the report's total as a text of minor units, in the statement's
      // currency. A report without a total gives an empty text.
      const amount = { actualCurrency: currency, actualTotalMinor: total ? minorText(total) : '' };
      const answer = { action: 'REJECT', reason: 'Nothing has come', ...amount } as const;
      return receiptStep('MERCHANT', { reportId, receivingAccountId, ...answer });
    }),
  ],
  [
    'adds a receiving account under the name of another one',
    given(useSaveReceiver, async () => {
      const { displayName } = await receiver();
      const typed = { displayName, accountHolderName: 'Samer', receivingAddress: '0944 555' };
      // No `account` is passed, unlike in the next row, which makes this a new account. Only its
      // display name is taken from the stored one.
      return { formId: 'new', form: { ...emptyForm('SHAM_CASH'), ...typed } };
    }),
  ],
  [
    'changes a receiving account',
    given(useSaveReceiver, async () => {
      const typed = { displayName: 'Wallet', accountHolderName: 'Samer', receivingAddress: '0944 555' };
      const form = { ...emptyForm('SHAM_CASH'), ...typed, reason: 'A new phone' };
      // `account` names the record to change. The typed values are laid over an empty form, so
      // fields not typed here have that form's defaults and not the stored values.
      return { formId: 'change', form, account: await receiver() };
    }),
  ],
  [
    'gives up a receiving account',
    given(useReviewReceivingAccount, async () => ({
      formId: 'review',
      account: await receiver(),
      action: 'DISABLE',
      reason: 'No longer used',
    })),
  ],

  [
    'gets payouts in dollars on its account, too',
    given(useSetPrimaryAccount, async () => ({ account: await payouts(), ...connected, currencyCode: 'USD' })),
  ],
  [
    'disconnects its account for payouts',
    given(useDisconnectAccount, async () => ({ account: await payouts(), ...connected })),
  ],
  [
    'requests the same payout once more',
    given(useRequestPayout, async () => {
      // The earlier payout is put in before `payouts()` reads the account. The new request has the
      // same amount and currency, so finding such a payout does not yet show that the second one
      // arrived. The row that cancels a payout keeps this order too, since properties are
      // evaluated from left to right.
      const { amountMinor, currencyCode } = requested();
      return { account: await payouts(), formId: 'new', request: { amountMinor, currencyCode } };
    }),
  ],
  ['cancels a payout', given(useCancelPayout, async () => ({ payoutId: requested().id, account: await payouts() }))],
])('a store that %s learns whether it has arrived', (_, isTold) => isTold());
