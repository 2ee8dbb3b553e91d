/*
 * Checks the rules of the store's orders without drawing a screen: queues, names, colours and next
 * steps, then the inbox with its search and references, and last the comparison and shortening of
 * an order's contents. Most orders are built by orderOf, which sends a small record through
 * mapOrder, so the functions get orders in the form that the app uses. Expected texts are mostly
 * the English ones.
 */
import { mapOrder, type Order } from '@/business/orders/order';
import { ORDER_STATUSES } from '@/business/orders/orderStatus';
import {
  canMerchantAccept,
  canMerchantReject,
  classifyMerchantOrderQueue,
  merchantPaymentStatusVariant,
  merchantStatusVariant,
  nextMerchantStep,
} from './merchantOrders';
import {
  localizeMerchantOrderStatus,
  localizeMerchantPaymentMethod,
  localizeMerchantPaymentStatus,
} from './merchantOrders.copy';
import { displayOrderReference, orderQueues, searchOrders, shortAddress, summaryMetrics } from './orderInbox';
import { changedLines, contentsKey, dishesOnCard, withContentsBefore } from './storeOrder';

/**
 * The record is spread last, so a test can replace the default id and status.
 */
const orderOf = (record: object): Order => mapOrder({ id: 'o1', status: 'CREATED', ...record });

// The rows cover lower case, unknown and missing statuses too. A missing one is named 'New order'
// yet stands under 'failed' and has no next step.
test.each([
  ['CREATED', 'new', 'neutral', 'New order', 'accept'],
  ['accepted', 'preparing', 'warning', 'Accepted', 'startPreparing'],
  ['PREPARING', 'preparing', 'warning', 'Preparing', 'markReady'],
  ['READY', 'ready', 'primary', 'Ready', null],
  ['DELIVERED_BY_DRIVER_PENDING_CUSTOMER_CONFIRMATION', 'transit', 'info', 'In transit', null],
  ['COMPLETED', 'completed', 'success', 'Completed', null],
  ['MISSED', 'failed', 'error', 'Missed order', null],
  ['LOST_AT_SEA', 'failed', 'neutral', 'Unknown status', null],
  ['toString', 'failed', 'neutral', 'Unknown status', null],
  [undefined, 'failed', 'neutral', 'New order', null],
])('an order that is %s stands under "%s"', (status, queue, variant, label, step) => {
  expect(classifyMerchantOrderQueue(status)).toBe(queue);
  expect(merchantStatusVariant(status)).toBe(variant);
  expect(localizeMerchantOrderStatus(status, 'en')).toBe(label);
  // The status is set after mapOrder, so that the function gets it exactly as the row has it. The
  // cast admits values outside the type, and true stands for an open acceptance window.
  expect(nextMerchantStep({ ...orderOf({}), status: status as Order['status'] }, true)).toBe(step);
});

test('every status that the app knows has a name of its own language', () => {
  for (const status of ORDER_STATUSES) {
    // The fallback is Arabic as well, so the lookahead has to exclude it. The rest admits only
    // characters of the Arabic block and spaces, which an English text would fail.
    expect(localizeMerchantOrderStatus(status, 'ar')).toMatch(/^(?!حالة غير معروفة)[\u0600-\u06FF ]+$/);
  }
});

// Among these rows only CARD with FAILED in capitals is refused; 'failed' in lower case is not,
// nor is FAILED with cash on delivery.
test.each([
  ['CARD', 'FAILED', false],
  ['CARD', 'failed', true],
  ['CARD', 'PAID', true],
  ['COD', 'FAILED', true],
  ['SHAM_CASH', 'CANCELED', true],
  ['APPLE_PAY', 'REFUNDED', true],
])('an order by %s whose payment is %s can be accepted: %s', (paymentMethod, paymentStatus, accepted) => {
  const status = 'PENDING_STORE_CONFIRMATION';
  expect(canMerchantAccept(status, { paymentMethod, paymentStatus })).toBe(accepted);
  // Rejecting depends on the status alone, so it stays possible when the payment rules out
  // accepting.
  expect(canMerchantReject(status)).toBe(true);
});

test('payments have their names and colours, also those that the app does not know', () => {
  // Without as const the language would be a plain string, which the functions do not accept.
  const { language } = { language: 'en' } as const;
  expect(['SHAM_CASH', undefined, 'cod'].map((one) => localizeMerchantPaymentMethod(one, language))).toEqual([
    'Other payment method',
    'Online',
    'Cash on delivery',
  ]);
  expect(['REFUNDING', undefined, 'PAID'].map((one) => localizeMerchantPaymentStatus(one, language))).toEqual([
    'Unknown payment status',
    'Authorized',
    'Paid',
  ]);
  expect(['REFUNDED', 'CANCELED', 'HELD', 'COD', 'paid'].map(merchantPaymentStatusVariant)).toEqual([
    'neutral',
    'error',
    'warning',
    'info',
    'success',
  ]);
});

test('the inbox has the newest order first, and counts what is under way', () => {
  const placed = (id: string, status: string, createdAt: string) => orderOf({ id, status, createdAt });
  const queues = orderQueues([
    placed('old', 'CREATED', '2026-05-01T10:00:00Z'),
    placed('undated', 'CREATED', 'soon'),
    // Both times are the same moment, so the orders keep the sequence of the server's list.
    placed('first', 'CREATED', '2026-05-01T14:00:00+03:00'),
    placed('second', 'CREATED', '2026-05-01T11:00:00Z'),
    placed('ready', 'READY', '2026-05-01T09:00:00Z'),
    placed('over', 'DELIVERED', '2026-05-01T08:00:00Z'),
    placed('missed', 'MISSED', '2026-05-01T08:00:00Z'),
  ]);
  // 'first' and 'second' are both at 11:00 UTC and 'old' is at 10:00. 'soon' is no date, so that
  // order goes last.
  expect(queues.new.map(({ id }) => id)).toEqual(['first', 'second', 'old', 'undated']);
  // Active is the 4 new orders plus the ready one. The missed order counts in none of the four
  // numbers.
  expect(summaryMetrics(queues)).toEqual({ new: 4, active: 5, ready: 1, completed: 1 });
});

test.each([
  '  new ORDER ',
  'pending_store',
  '944 55',
  '٩٤٤ ٥٥',
  'Rana',
  'rana khalil 0944',
  '+963944555666',
  'damascus',
  'cash on',
  // The number that an operator reads out, and the one on a driver's statement.
  'ORD-2033C97D',
  '#dlv-c3fb546a',
])('a search for "%s" finds the order', (words) => {
  // The phone number is written with spaces and a leading 0, yet has to be found by part of it, in
  // Arabic digits and with the country code. The last two search terms are in no field of this
  // record, so the search also has to match numbers derived from the order.
  const order = orderOf({
    orderNumber: 'SY-10234',
    status: 'PENDING_STORE_CONFIRMATION',
    customerName: 'Rana Khalil',
    customerPhone: '0944 555 666',
    deliveryCity: 'Damascus',
    paymentMethod: 'COD',
  });
  // Shows that a search leaves out what does not match, rather than returning the whole list.
  const other = orderOf({ id: 'o2', status: 'READY', paymentMethod: 'CARD' });
  expect(searchOrders([other, order], words, 'en')).toEqual([order]);
});

// The long id is cut to its last ten characters in capitals. The prefix ORD- is dropped, while SY-
// stays.
test.each([
  ['ord_0123456789abcdef', '#6789ABCDEF'],
  ['ORD-7', '#7'],
  ['SY-10234', '#SY-10234'],
])('the order %s is called %s', (id, reference) => {
  // The two invisible characters are Unicode's left-to-right isolate and its end, which keep the
  // reference in sequence inside Arabic text.
  expect(displayOrderReference(id)).toBe(`\u2066${reference}\u2069`);
});

test('the address on a card has the number of the house', () => {
  const address = { deliveryAddress: 'Baghdad Street', deliveryHouseNumber: 12, deliveryCity: 'Damascus' };
  expect(shortAddress(orderOf(address), 'en')).toBe('Baghdad Street 12, Damascus');
  expect(shortAddress(orderOf({}), 'en')).toBe('-');
});

test('an order has the same contents in whatever sequence the server lists its dishes and their options', () => {
  const [hot, large] = [{ id: 'hot' }, { id: 'large' }];
  const kebab = { productId: 'kebab', quantity: 2, selectedOptions: [hot, large] };
  const tea = { productId: 'tea', quantity: 1 };
  const keyOf = (...items: object[]) => contentsKey(orderOf({ items }));
  // Both the dishes and the options of the kebab are swapped here.
  expect(keyOf(tea, { ...kebab, selectedOptions: [large, hot] })).toBe(keyOf(kebab, tea));
  // The total is 3 in both cases, so the key has to tie each quantity to its dish.
  expect(keyOf({ ...tea, quantity: 2 }, { ...kebab, quantity: 1 })).not.toBe(keyOf(kebab, tea));
  // What an operator has typed in is no product of the store.
  const [bread, salad] = [{ name: 'Bread', quantity: 3 }, { name: 'Salad' }];
  expect(keyOf(salad, bread)).toBe(keyOf(bread, salad));
  // Neither bread nor rice has a product id, so only the name can tell them apart.
  expect(keyOf(bread, tea)).not.toBe(keyOf({ ...bread, name: 'Rice' }, tea));
});

test.each([
  ['size', { variantName: 'Large' }, { variantName: 'Small' }],
  ['extra', { selectedOptions: [{ name: 'Garlic' }] }, { selectedOptions: [{ name: 'Cheese' }] }],
  [
    'extra of the same name',
    { selectedOptions: [{ groupName: 'Salt', name: 'None' }] },
    { selectedOptions: [{ groupName: 'Sugar', name: 'None' }] },
  ],
])('a store hears of another %s, also if the server names it without an id', (_, before, now) => {
  const read = (chosen: object) => orderOf({ items: [{ productId: 'kebab', ...chosen }], status: 'CREATED' });
  // The fresh list goes first and the one read before second, as in the queries.
  const [order] = withContentsBefore([read(now)], [read(before)]);
  expect(order && changedLines(order)).toHaveLength(2);
});

// On a tablet the line with the number left out takes a half like a dish: 9 dishes and that line
// fill five rows, 3 fill two, and 1 fills one.
test.each([
  ['a phone', false, 800, 'Kebab', 6],
  ['a tablet, where two dishes share a line', true, 768, 'Kebab', 9],
  ['a tablet, where long ones take two lines', true, 768, 'Roast chicken, spiciness: no heat', 3],
  ['a small tablet', true, 600, 'Roast chicken, spiciness: no heat', 1],
])('a card shows as many dishes as leave its buttons in view: %s', (_, isTablet, height, name, shown) => {
  // Twelve dishes are more than any row expects, so the limit always comes from the height.
  const items = Array.from({ length: 12 }, (_dish, id) => ({ id: String(id), name, quantity: 1 }));
  expect(dishesOnCard(orderOf({ items }), isTablet, height)).toHaveLength(shown);
});
