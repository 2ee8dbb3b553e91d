/*
 * Runs the driver's commands through one table, in which each row is a situation and a function
 * that checks whether the driver learns how his command ended. A row joins a command hook to a
 * preparation that builds the command's input from the sandbox, either by reading it through the
 * app's own hooks or by changing the signed-in world directly. The preparations are functions
 * because the table is built while the module loads, before a test has begun. The helpers above
 * the table exist to bring the world into the state that a command needs.
 */
import type { OrderStatus } from '@/business/orders/orderStatus';
import type { ManualReceiptDecision } from '@/finance/manualSettlements/manualSettlements';
import { receiptStep, useSettlement, useSettlementStep } from '@/finance/manualSettlements/manualSettlements.queries';
import { AWAITS_DRIVER } from '@/finance/statements/financeStatus';
import { emptyForm } from '@/payments/receivingAccounts/receivingAccounts';
import {
  useReceivingAccounts,
  useReviewReceivingAccount,
  useSaveReceivingAccount,
} from '@/payments/receivingAccounts/receivingAccounts.queries';
import { first, given, shown, signedIn, signInForEach } from '@/testing/lostCommands';
import { useCreateSupportTicket, useReplySupportTicket, useSupportTickets } from '@/tickets/tickets.queries';
import type { Driver } from '../../sandbox/accounts/people';
import { take } from '../../sandbox/driver/rides';
import { statementsOf } from '../../sandbox/finance/statements';
import { statusOf } from '../../sandbox/orders/orders';
import { move } from '../../sandbox/orders/steps';
import {
  useDriverAcceptAvailableOrder,
  useDriverAcceptMission,
  useDriverDeclineAvailableOrder,
  useDriverMissions,
  useDriverMissionTransition,
  useDriverRejectMission,
} from './missions.queries';
import { useConfirmDriverPayout, useDriverPayouts } from './pay.queries';
import { useGoDriverOffline, useGoDriverOnline } from './presence.queries';
import { canRespondToStoreInvitation, type InvitationAnswer } from './stores/memberships';
import { useRespondToInvitation, useStoreMemberships } from './stores/memberships.queries';

// Jest lifts this call above the imports, so the factory fetches signedIn itself instead of using
// the imported one. It is looked up at each call of useAuth.
jest.mock('@/core/auth/AuthProvider', () => ({ useAuth: () => jest.requireActual('@/testing/lostCommands').signedIn }));
jest.mock(
  '@/platform/backgroundLocation',
  () => jest.requireActual('@/testing/backgroundPhone').backgroundPhone.module,
);

signInForEach('driver');

const damascus = { lat: 33.5138, lng: 36.2765 };

/** The signed-in driver's record, once he is online where orders are. */
function onShift(): Driver {
  const driver = first(signedIn.world.drivers, ({ id }) => id === signedIn.user.driverId);
  // Object.assign changes the driver in place, so the sandbox itself holds him as online with a
  // position, and take receives that same record.
  return Object.assign(driver, { isOnline: true, position: damascus });
}

/**
 * The shift has to start before the missions are read, or the list would be that of a driver who
 * is not yet online.
 */
async function offered() {
  onShift();
  return first((await shown(useDriverMissions)).availableOffers);
}

/** An order that the operator has assigned to the driver, who has not answered yet. */
const assigned = async () =>
  first((await shown(useDriverMissions)).assignedOrders, ({ status }) => status === 'ASSIGNED');

/** A step with an order that the driver has accepted, after those that come before it. */
const taking = (status: OrderStatus, ...before: OrderStatus[]) =>
  given(useDriverMissionTransition, () => {
    const { world } = signedIn;
    const order = first(world.orders, (one) => statusOf(one) === 'READY');
    take(world, [order], onShift());
    // Walks the order through the earlier steps in the sandbox, in the order given, and leaves the
    // last one to the hook. For taking('DELIVERED', 'PICKED_UP', 'ON_THE_WAY') the order is taken,
    // picked up and under way before the command asks for DELIVERED.
    for (const step of before) move(world, order, step, 'DRIVER');
    return { missionId: order.id, status };
  });

/**
 * Both answers need an invitation that is still open, so memberships that can no longer be
 * answered are passed over.
 */
const answeringStore = (action: InvitationAnswer) =>
  given(useRespondToInvitation, async () => ({
    invitation: first(await shown(useStoreMemberships), (one) => canRespondToStoreInvitation(one)),
    action,
  }));

/** The latest statement for which the operator has sent money. */
const paid = () =>
  first(statementsOf(signedIn.world, signedIn.user.driverId ?? ''), ({ transfers }) => transfers.length > 0);

/**
 * Finds the statement in the world at each render, then loads its settlement by id. Until that has
 * loaded, data is null, and the step hook has to be called with null because hooks may not be
 * skipped.
 */
function useStepOfPaid() {
  const { id } = paid();
  const { data = null } = useSettlement('DRIVER', id);
  return useSettlementStep('DRIVER', id, data);
}

const answeringTransfer = (action: ManualReceiptDecision['action']) =>
  given(useStepOfPaid, () => {
    const { id, amountMinor, receivingAccountId } = first(paid().transfers);
    // The amount is passed as text and equals what was sent, so a transfer of 5000 becomes '5000'.
    // The three decisions share this input, so the reason goes along with a confirmation too.
    return receiptStep('DRIVER', {
      reportId: id,
      action,
      reason: 'Counted twice',
      actualCurrency: 'SYP',
      actualTotalMinor: String(amountMinor),
      receivingAccountId,
    });
  });

const useAccounts = () => useReceivingAccounts(false);
/**
 * The save hook is given the accounts that the driver already has, which is an empty list until
 * they are loaded.
 */
const useSaveAccount = () => useSaveReceivingAccount({ review: false, accounts: useAccounts().data?.accounts ?? [] });

/**
 * The form below borrows the display name of this account. In the row that adds an account, the
 * name is therefore present before the command is sent, and finding it afterwards does not prove
 * that the new account arrived.
 */
const account = async () => first((await shown(useAccounts)).accounts);
/** The form of an account that has the name of the one that the driver has. */
const accountForm = async () => ({
  ...emptyForm('SHAM_CASH'),
  displayName: (await account()).displayName,
  accountHolderName: 'Yousef',
  receivingAddress: '0944 555',
  reason: 'A new phone',
});

const ticket = async () => first(await shown(useSupportTickets));
/**
 * Replies to the ticket at the head of the list, the one that ticket() returns as seen. The id is
 * empty until the list has loaded.
 */
const useReply = () => useReplySupportTicket(useSupportTickets().data?.[0]?.id ?? '');

// Jest puts the first cell into the title, so it is written to follow "a driver who", and passes
// the second as isTold. Returning its promise makes Jest wait for the outcome.
test.each([
  ['goes online', given(useGoDriverOnline, () => damascus)],
  ['goes offline', given(useGoDriverOffline, () => void onShift())],
  ['accepts an offer', given(useDriverAcceptAvailableOrder, offered)],
  ['declines an offer', given(useDriverDeclineAvailableOrder, offered)],
  ['accepts an assigned order in the list', given(useDriverAcceptAvailableOrder, assigned)],
  ['hands back an assigned order in the list', given(useDriverDeclineAvailableOrder, assigned)],
  ['accepts an assigned order on its page', given(useDriverAcceptMission, async () => (await assigned()).id)],
  ['hands back an assigned order on its page', given(useDriverRejectMission, async () => (await assigned()).id)],
  ['picks an order up', taking('PICKED_UP')],
  ['sets out', taking('ON_THE_WAY', 'PICKED_UP')],
  ['hands an order over', taking('DELIVERED', 'PICKED_UP', 'ON_THE_WAY')],
  ['accepts the invitation of a store', answeringStore('accept')],
  ['declines the invitation of a store', answeringStore('decline')],
  [
    'confirms that he was paid',
    given(
      useConfirmDriverPayout,
      async () => first(await shown(useDriverPayouts), ({ status }) => status === AWAITS_DRIVER).id,
    ),
  ],
  ['confirms a transfer', answeringTransfer('CONFIRM')],
  ['rejects a transfer', answeringTransfer('REJECT')],
  ['disputes a transfer', answeringTransfer('DISPUTE')],
  ['adds an account', given(useSaveAccount, async () => ({ formId: 'new', form: await accountForm() }))],
  [
    'changes an account',
    given(useSaveAccount, async () => ({ formId: 'change', form: await accountForm(), account: await account() })),
  ],
  [
    'gives up an account',
    given(useReviewReceivingAccount, async () => ({
      formId: 'review',
      account: await account(),
      action: 'DISABLE',
      reason: 'A new phone',
    })),
  ],
  [
    'asks the support the same question again',
    given(useCreateSupportTicket, async () => {
      // Subject and text are copied from a ticket that already exists, so a matching ticket in the
      // list may be the old one and cannot by itself show that the new question arrived.
      const { subject, description } = await ticket();
      return { ticket: { subject, description }, form: 'new', known: undefined };
    }),
  ],
  [
    'answers the support',
    given(useReply, async () => ({ seen: await ticket(), answer: { message: 'Thank you', attachments: [] } })),
  ],
])('a driver who %s learns whether it has arrived', (_, isTold) => isTold());
