/*
 * Runs the customer's commands for cart, orders, payments, requests, support and notifications
 * through one shared check of whether the person learns that the command has arrived. Each row
 * pairs a phrase with what `given` makes of two functions: the first calls the command's hook, the
 * second prepares the sandbox and returns the command's argument. Where the hook needs a payment,
 * the second has to run first, as it opens that payment. The helpers above the table work on
 * `signedIn.world`, so they can be called only once somebody is signed in.
 */
import {
  useClearCustomerCart,
  useCustomerBackendCart,
  useRemoveCustomerCartItem,
  useReorderCustomerCart,
  useUpdateCustomerCartItem,
} from '@/checkout/cart.queries';
import {
  useApproveCustomerDirectQuote,
  useCreateCustomerDirectRequest,
  useCustomerDirectRequest,
  useCustomerDirectRequests,
  useRejectCustomerDirectQuote,
} from '@/direct-requests/customerRequests.queries';
import { useMarkAllNotificationsRead } from '@/notifications/notifications.queries';
import { useCentralRetry } from '@/payments/central/centralRetry.queries';
import { useCancelCollection, useOwnedCollection, useReportTransfer } from '@/payments/ownedCollection.queries';
import { first, given, shown, signedIn, signInForEach } from '@/testing/lostCommands';
import { useCreateSupportTicket, useReplySupportTicket, useSupportTickets } from '@/tickets/tickets.queries';
import { cartOf } from '../../sandbox/checkout/cart.routes';
import { addLine } from '../../sandbox/checkout/carts';
import { type Order, statusOf } from '../../sandbox/orders/orders';
import { move } from '../../sandbox/orders/steps';
import { openCollection } from '../../sandbox/payments/payments';
import { endUnpaid, restartOrder } from '../../sandbox/payments/wallet';
import { useCancelCustomerOrder, useConfirmCustomerOrderReceipt } from './orders/orders.queries';
import { getCustomerOrderGroup } from './orders/tracking/orderGroup';
import { useDecideOrderGroup } from './orders/tracking/orderGroup.queries';

// Jest moves this call above the imports, so the factory loads `signedIn` itself instead of using
// the imported one. It is looked up at each call of useAuth.
jest.mock('@/core/auth/AuthProvider', () => ({ useAuth: () => jest.requireActual('@/testing/lostCommands').signedIn }));

signInForEach('customer');

const customerId = 'customer-layla';

/** A basket with all that was in an earlier order. */
async function basket() {
  // The lines are added in the sandbox first and the cart is read afterwards, so `items` and
  // `updatedAt` describe the filled basket.
  const { world } = signedIn;
  const order = first(world.orders, (one) => one.customerId === customerId);
  for (const line of order.lines) addLine(cartOf(world, customerId), order.storeId, line, world.clock);
  return { order, ...(await shown(useCustomerBackendCart)) };
}

/** The orders of one basket, about which no store has decided yet. */
function newOrders(): Order[] {
  // The filter keeps the world's own order objects, so restartOrder gets the orders themselves and
  // not copies.
  const orders = signedIn.world.orders.filter(({ groupId }) => groupId === 'group-layla');
  for (const order of orders) restartOrder(order, 'CREATED', signedIn.world);
  return orders;
}

/** Opens the payment for these orders. */
function pay() {
  // newOrders() runs on the way, so the payment is for all orders of group-layla, put back to
  // CREATED whatever had happened to them.
  const terms = { customerId, bought: [], idempotencyKey: 'first', requestBinding: 'binding' };
  return openCollection(signedIn.world, { ...terms, mode: 'FULL_SHAM_CASH' }, newOrders());
}

/**
 * A function, because the payment exists only after a row has called pay(). It takes the first
 * collection, which therefore has to be the one that pay() opened.
 */
const payment = () => first(signedIn.world.payments.collections);

/**
 * Approving and rejecting both start from this request, so the sandbox has to hold it with a quote
 * that is still open.
 */
const QUOTED = 'request-3';
const quote = () => shown(() => useCustomerDirectRequest(QUOTED));

// The table is built before the first test runs. So the rows hand over functions instead of
// reading `signedIn.world` at once.
test.each([
  [
    'changes a quantity',
    given(useUpdateCustomerCartItem, async () => ({ itemId: first((await basket()).items).id, quantity: 9 })),
  ],
  ['takes a dish out of the basket', given(useRemoveCustomerCartItem, async () => first((await basket()).items).id)],
  ['empties the basket', given(useClearCustomerCart, async () => void (await basket()))],
  [
    'orders the same once more',
    given(useReorderCustomerCart, async () => {
      // The old order's lines are in the basket already. `updatedAt` belongs to that filled
      // basket, so the command expects the cart as it now stands.
      const { order, updatedAt } = await basket();
      return { orderId: order.id, items: order.lines, expectedCartUpdatedAt: updatedAt };
    }),
  ],

  [
    'decides about a basket that one store does not deliver',
    given(useDecideOrderGroup, async () => {
      // The rejection gives the customer something to decide. The group is read after it, so that
      // `asked` contains the rejected order.
      move(signedIn.world, first(newOrders()), 'REJECTED', 'MERCHANT');
      const asked = await getCustomerOrderGroup(signedIn.user, 'group-layla');
      return { asked, decision: 'CONTINUE_WITHOUT_UNCOVERED' };
    }),
  ],
  ['cancels an order', given(useCancelCustomerOrder, () => first(newOrders()).id)],
  [
    'confirms that an order has come',
    given(useConfirmCustomerOrderReceipt, () => {
      const { world } = signedIn;
      // The world has to hold an order of this customer that is ON_THE_WAY. The driver's step then
      // leaves it waiting for the confirmation that the command gives.
      const order = first(world.orders, (one) => one.customerId === customerId && statusOf(one) === 'ON_THE_WAY');
      move(world, order, 'DELIVERED_BY_DRIVER_PENDING_CUSTOMER_CONFIRMATION', 'DRIVER');
      return order.id;
    }),
  ],

  [
    'reports a transfer',
    given(
      () => useReportTransfer(payment().id),
      () => void pay(),
    ),
  ],
  [
    'cancels a payment after one of its orders was cancelled elsewhere',
    given(
      () => useCancelCollection(payment().id),
      async () => {
        const { world } = signedIn;
        // Object.assign marks the very object that pay() returned as paid and gives it back.
        const { id, orders } = Object.assign(pay(), { status: 'VERIFIED_PAID', verifiedAt: world.clock.text() });
        // The payment is read before the order is cancelled, so what the app has read still shows
        // the order as it was. In the other order the row would not cover a cancellation from
        // elsewhere.
        await shown(() => useOwnedCollection(id));
        move(world, first(orders).order, 'CANCELLED', 'CUSTOMER');
        return 'Ordered by mistake';
      },
    ),
  ],
  [
    'renews a payment',
    given(
      () => ({ mutateAsync: useCentralRetry(payment().id).retry }),
      () => {
        const { id: collectionId } = pay();
        // The payment has to have ended before it can be renewed. The quote token below is put
        // together by hand from the collection's id, a bar and a time far ahead.
        endUnpaid(payment(), signedIn.world, 'EXPIRED');
        const offer = { collectionId, retryQuoteToken: `${collectionId}|2100-01-01T00:00:00.000Z` };
        return { action: 'RETRY', ...offer, idempotencyKey: 'central-retry:this-evening' };
      },
    ),
  ],

  [
    'asks once more for what no store sells',
    given(useCreateCustomerDirectRequest, async () => {
      const known = await shown(useCustomerDirectRequests);
      // The new request repeats a known one except for the phone number, so a similar one is in
      // the list beforehand. `known` tells which were there.
      return { form: 'form', known, input: { ...first(known), phone: '0944 123 456' } };
    }),
  ],
  ['approves a quote', given(() => useApproveCustomerDirectQuote(QUOTED), quote)],
  ['rejects a quote', given(() => useRejectCustomerDirectQuote(QUOTED), quote)],

  [
    'asks the support once more',
    given(useCreateSupportTicket, async () => {
      const known = await shown(useSupportTickets);
      // The subject and description are those of an existing ticket, so the words alone cannot
      // show that a new one has arrived.
      const { subject, description } = first(known);
      return { form: 'form', known, ticket: { subject, description } };
    }),
  ],
  [
    'answers the support',
    given(
      () => useReplySupportTicket('ticket-2001'),
      async () => {
        // `seen` is the ticket as it stood before the answer, and its id has to be the one given
        // to the hook.
        const seen = first(await shown(useSupportTickets), ({ id }) => id === 'ticket-2001');
        return { seen, answer: { message: 'The blue door', attachments: [] } };
      },
    ),
  ],

  [
    'marks all messages as read',
    given(
      () => useMarkAllNotificationsRead('customer'),
      () => undefined,
    ),
  ],
])('a customer who %s learns whether it has arrived', (_, isTold) => isTold());
