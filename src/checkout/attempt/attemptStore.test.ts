/*
 * Runs the attempt store against a storage in memory and a server that gives prepared answers, and
 * checks after each step which record is left. The central question is what an answer proves: an
 * order confirms the record, a proven refusal frees the customer for another order, and anything
 * unclear keeps the record pending so that the same request can be repeated. Wallet orders add a
 * payment that must belong to the request, and card orders a payment that comes before the
 * request. The map, the full-device switch and the store are made anew for each test.
 */
import { ApiError, apiErrorForStatus, UnsentError } from '@/core/apiError';
import type { TextStorage } from '@/platform/storage';
import { type CheckoutConfirmBody, normalizeCheckoutConfirm } from '../confirmation';
import { normalizePaymentLookup } from '../onlinePayment';
import { type CheckoutAttempt, CheckoutAttemptStorageError, newCustomerCheckoutAttempt } from './attempt';
import { endingOf, type SettledCollection } from './attemptProof';
import {
  CheckoutAttemptBlockedError,
  CheckoutAttemptConfirmationStorageError,
  CheckoutAttemptContextChangedError,
  createCustomerCheckoutAttemptStore,
} from './attemptStore';

const owner = { userId: 'u1', tenantId: null };
/**
 * Written out rather than built with the store's own code, so that a changed key, which would hide
 * records already on a device, fails the tests. Its end is the owner as a JSON list: user 'u1' and
 * tenant null give ["u1",null].
 */
const KEY = 'nolto:checkout-attempt:v1:["u1",null]';

let values: Map<string, string>;
let isFull: boolean;
const storage: TextStorage = {
  read: async (key) => values.get(key) ?? null,
  write: async (key, value) => {
    // Only writing fails on a full device. Reading and removing still work, so a test can look at
    // the record that was there before.
    if (isFull) throw new Error('The device is full.');
    values.set(key, value);
  },
  remove: async (key) => void values.delete(key),
};
let store: ReturnType<typeof createCustomerCheckoutAttemptStore>;

beforeEach(() => {
  // The storage looks up `values` at each call, so it sees the new map although it was created
  // once.
  values = new Map();
  isFull = false;
  store = createCustomerCheckoutAttemptStore(storage);
});

/**
 * Not reset between tests. Each attempt gets an idempotency key of its own, so two attempts in one
 * test are two different requests.
 */
let keys = 0;
function attemptBy(methodId: 'COD' | 'SHAM_CASH' | 'CARD', changes: object = {}): CheckoutAttempt {
  keys += 1;
  const idempotencyKey = `customer-checkout:${keys}`;
  const request = { idempotencyKey, deliveryAddress: { street: 'Main street' }, deliveryQuoteToken: 'delivery-quote' };
  // Goes through the real constructor, so the attempt has passed the same check as a stored
  // record. A card attempt starts in stage 'payment', the other two in 'confirm'.
  return newCustomerCheckoutAttempt({
    owner,
    request:
      methodId === 'COD'
        ? { methodId, ...request }
        : methodId === 'CARD'
          ? { methodId, paymentId: 'p1', ...request }
          : { methodId, shamCashQuoteToken: 'wallet-quote', ...request },
    cartId: 'c1',
    cartUpdatedAt: 'v1',
    quoteFingerprint: 'f1',
    deliveryAddressFingerprint: 'a1',
    // Some servers offer the wallet with every price.
    shamCashRequestBinding: 'binding',
    ...changes,
  });
}

const placed = { success: true, orderCreated: true, orderConfirmed: true, orderId: 'o1' };
/**
 * Stands for a request of which nobody knows whether it arrived, which is why tests put it before
 * a second answer.
 */
const noAnswer = apiErrorForStatus(0, 'en');
const refusal = (status: number, code?: string) => apiErrorForStatus(status, 'en', { code });
/**
 * The reason is only a sentence in `error`, where some servers write a code. It must count as a
 * reason without being taken for one of the price codes.
 */
const closedStore = apiErrorForStatus(422, 'en', { error: 'The store has just closed.' });
const emptyBasket = { success: false, reason: 'Your basket is empty.' };

/** A server that gives these answers in turn and records the requests. */
function server(...answers: (object | Error | ((body: CheckoutConfirmBody) => object))[]) {
  // The request is recorded before its answer is chosen, so the first one takes `answers[0]`. With
  // `server(noAnswer, placed)` the first request fails and the second succeeds. A request beyond
  // the list fails with a plain error, which proves nothing about an order, and still shows up in
  // `sent`.
  const sent: CheckoutConfirmBody[] = [];
  const send = async (body: CheckoutConfirmBody) => {
    sent.push(body);
    const answer = answers[sent.length - 1];
    if (!answer || answer instanceof Error) throw answer ?? new Error('Nobody expected this request.');
    // An answer that must repeat the key of the request is a function of the body, as the key is
    // only known once the attempt exists.
    return normalizeCheckoutConfirm(typeof answer === 'function' ? answer(body) : answer);
  };
  return { sent, send };
}

const isCurrent = () => true;
/**
 * Turns a failure into a value. A success passes through as well, so a test that expects an error
 * has to check its type.
 */
const result = (work: Promise<unknown>) => work.catch((error: unknown) => error);

/**
 * Repeats the key of the request and the binding that `attemptBy` sets, so it counts as the
 * payment of this attempt. `changes` come last and can break either match.
 */
const payment = (body: CheckoutConfirmBody, changes: object = {}) => ({
  collectionId: 'w1',
  idempotencyKey: body.idempotencyKey,
  requestBinding: 'binding',
  reference: 'NL-1',
  status: 'AWAITING_PAYMENT',
  currency: 'SYP',
  electronicMinor: '100',
  cashMinor: '0',
  receivedMinor: '0',
  remainingMinor: '100',
  refundedMinor: '0',
  expiresAt: '2026-05-01T10:00:00Z',
  sandbox: false,
  livePaymentAvailable: true,
  ...changes,
});
/**
 * Meets every condition of `isClosureOf`: success, the same key and binding, no order, and both
 * `orderConfirmed` and `paymentRequired` exactly false. Leaving one of these out makes the closure
 * worthless.
 */
const closure = (body: CheckoutConfirmBody) => ({
  success: true,
  orderConfirmed: false,
  paymentRequired: false,
  shamCash: {
    disposition: 'CLOSED_UNSTAGED',
    closedUnstaged: true,
    collectionId: null,
    requestBinding: 'binding',
    idempotencyKey: body.idempotencyKey,
    payment: { available: false, receivingAccount: null, receivingQrUrl: null },
  },
});

test('the attempt is on the device before the order leaves it, and then says which order it became', async () => {
  const attempt = attemptBy('COD');
  const outcome = await store.dispatch(attempt, {
    isCurrent,
    send: async (body) => {
      // Looks into the storage while the request is being sent. A check after `dispatch` could not
      // tell whether the record was written before or after.
      expect(JSON.parse(values.get(KEY) ?? '')).toMatchObject({ state: 'pending', request: body });
      return normalizeCheckoutConfirm(placed);
    },
  });
  expect(outcome.attempt).toMatchObject({ state: 'confirmed', orderId: 'o1' });
  expect(await store.read(owner)).toEqual(outcome.attempt);
  // Confirming twice with the same order changes nothing, while another order id is refused, so a
  // confirmed record cannot be moved to a different order.
  expect(await store.confirm(attempt, 'o1')).toEqual(outcome.attempt);
  expect(await result(store.confirm(attempt, 'o2'))).toBeInstanceOf(CheckoutAttemptStorageError);
});

// Both attempts have their own key and method, so the second is held back because the customer has
// an open attempt, not because the request is the same. The server has an answer for both, so a
// second request would succeed and only the count would show it.
test('of two presses at once one order is sent', async () => {
  const { sent, send } = server(placed, placed);
  const presses = await Promise.all(
    [attemptBy('COD'), attemptBy('SHAM_CASH')].map((attempt) => result(store.dispatch(attempt, { isCurrent, send }))),
  );
  expect(sent).toHaveLength(1);
  expect(presses[0]).toMatchObject({ attempt: { state: 'confirmed' } });
  expect(presses[1]).toBeInstanceOf(CheckoutAttemptBlockedError);
});

test.each([
  ['lost on the way', noAnswer],
  ['too late', refusal(408)],
  ['a conflict', refusal(409, 'IN_PROGRESS')],
  ['nothing that makes sense', {}],
])('the answer to a cash order is %s: the same order is asked for again, and it is there', async (_, first) => {
  const { sent, send } = server(first, placed);
  const { attempt } = await store.dispatch(attemptBy('COD'), { isCurrent, send });
  expect(attempt).toMatchObject({ state: 'confirmed', orderId: 'o1' });
  // Compared as text, so the order of the fields counts too. The repeated request carries the same
  // idempotency key, by which the server can recognise the first one.
  expect(JSON.stringify(sent[1])).toBe(JSON.stringify(sent[0]));
});

test.each([
  ['COD', 1, 'pending'],
  // The second request of a wallet order places none: it only closes the first.
  ['SHAM_CASH', 2, 'closed'],
] as const)('last night, the answer to a %s order was lost: it goes out %i times', async (method, times, state) => {
  const { sent, send } = server(noAnswer, method === 'COD' ? placed : closure);
  const clock = jest.spyOn(Date, 'now');
  const overnight = async (body: CheckoutConfirmBody) => {
    // Each request moves the clock on by 8 hours and leaves it standing there. The real time is
    // read on the first call, and the moved time on a second one.
    clock.mockReturnValue(Date.now() + 8 * 60 * 60_000);
    return send(body);
  };
  const outcome = await result(store.dispatch(attemptBy(method), { isCurrent, send: overnight }));
  // The clock is set right before the checks, so that a failing check does not leave it moved for
  // later tests. `result` does not throw, so this line is reached.
  clock.mockRestore();
  // The customer is told of the lost answer in both cases, even when the second request has closed
  // the wallet order.
  expect(outcome).toBe(noAnswer);
  expect(sent).toHaveLength(times);
  expect(await store.read(owner)).toMatchObject({ state });
});

test.each([
  ['that the second request has created nothing new', { success: true, idempotentReplay: true, orderId: 'o1' }],
  ['which orders belong together', { ...placed, orderId: null, orderGroup: { id: 'g1', orderIds: ['o1', 'o2'] } }],
])('an answer that only says %s confirms the order', async (_, answer) => {
  // The lost first answer forces a second request, whose answer does not name a new order plainly.
  // For the group of 'o1' and 'o2', the first id is noted.
  const { attempt } = await store.dispatch(attemptBy('COD'), { isCurrent, send: server(noAnswer, answer).send });
  expect(attempt).toMatchObject({ state: 'confirmed', orderId: 'o1' });
});

// The number of answers is the number of requests that are expected. A refused price, an ended
// session or an unsent order settles the matter at once. A closed store has to say so twice, as
// the first refusal alone is not taken as proof. After a lost answer only a price refusal counts:
// with 422 and 'DELIVERY_QUOTE_EXPIRED', `isRefusedAgain` returns true before it asks whether an
// earlier answer was lost.
test.each([
  ['an old price', [refusal(409, 'DELIVERY_QUOTE_EXPIRED')], 409],
  ['an old price, with the code in `error`', [apiErrorForStatus(409, 'en', { error: 'DELIVERY_QUOTE_EXPIRED' })], 409],
  ['a session that has ended', [refusal(401)], 401],
  ['an order that never left the phone', [new UnsentError('', 'SESSION_CHANGED')], undefined],
  ['a store that has just closed', [refusal(422, 'STORE_CLOSED'), refusal(422, 'STORE_CLOSED')], 422],
  ['a store that has just closed, without a code', [closedStore, closedStore], 422],
  ['a lost answer, and then an old price', [noAnswer, refusal(409, 'DELIVERY_QUOTE_CHANGED')], 409],
  ['the same with another status', [noAnswer, refusal(422, 'DELIVERY_QUOTE_EXPIRED')], 422],
  ['the same with a status of success', [noAnswer, { success: false, code: 'DELIVERY_QUOTE_EXPIRED' }], 200],
  ['the same beside words', [noAnswer, { success: false, error: 'DELIVERY_QUOTE_EXPIRED', message: 'Too late.' }], 200],
  [
    'a closed store in so many words',
    [
      { success: false, reason: 'Closed' },
      { success: false, reason: 'Closed' },
    ],
    200,
  ],
])('%s: there is no order, and another one can be placed', async (_, answers, status) => {
  const { sent, send } = server(...answers);
  const error = await result(store.dispatch(attemptBy('COD'), { isCurrent, send }));
  expect(error).toBeInstanceOf(ApiError);
  // An order that never left the phone has no status, yet it is an `ApiError` like the others.
  expect(error).toMatchObject({ status });
  expect(sent).toHaveLength(answers.length);
  expect(await store.read(owner)).toBeNull();
});

// Every row follows a lost answer, so a first order may exist. 'OUT_OF_STOCK' with 422 would be a
// reason after a first refusal, but here `isRefusedAgain` stops at `wasRefused`. A price code with
// 500 fails as well, because that status is not among those it accepts.
test.each([
  ['no answer twice', noAnswer],
  ['a server in trouble', refusal(500, 'DELIVERY_QUOTE_EXPIRED')],
  ['a request that is still worked on', refusal(409, 'IN_PROGRESS')],
  ['a refusal without a reason', refusal(422)],
  ['a basket that is empty, as it may have been ordered', apiErrorForStatus(422, 'en', emptyBasket)],
  ['the same with a code', refusal(422, 'CART_EMPTY')],
  ['a product that has run out, as the order may have taken the last one', refusal(422, 'OUT_OF_STOCK')],
  ['a request that is not understood any more', refusal(400, 'CHECKOUT_REQUEST_INVALID')],
  ['a right that is missing by now', refusal(403, 'UNAUTHORIZED')],
  ['a request that was received before', refusal(422, 'DUPLICATE_REQUEST')],
  ['a status in place of a code', apiErrorForStatus(400, 'en', { error: { code: 400, message: 'Not possible now.' } })],
  ['a session that has ended before the second look', refusal(401, 'UNAUTHORIZED')],
])('%s proves nothing: the order waits until it is found', async (_, answer) => {
  const attempt = attemptBy('COD');
  const error = await result(store.dispatch(attempt, { isCurrent, send: server(noAnswer, answer).send }));
  expect(error).toBe(answer);
  expect(await store.read(owner)).toEqual(attempt);
  // The new order has a server that would accept it, but what comes back carries the waiting
  // attempt instead of the new one.
  expect(await result(store.dispatch(attemptBy('COD'), { isCurrent, send: server(placed).send }))).toMatchObject({
    attempt,
  });

  // The app is restarted.
  store = createCustomerCheckoutAttemptStore(storage);
  // The new store knows nothing but what is in the storage, so the recovery rests on the written
  // record alone.
  const { sent, send } = server(placed);
  expect(await store.recover(attempt, send)).toMatchObject({ attempt: { state: 'confirmed', orderId: 'o1' } });
  expect(JSON.stringify(sent[0])).toBe(JSON.stringify(attempt.request));
});

test.each([
  ['in words', { status: 'success', message: 'Order created.', data: { orderId: 'o1' } }],
  ['as a number', { code: 200, data: { orderId: 'o1' } }],
])('an answer that tells its success %s is no refusal', async (_, answer) => {
  // Given twice, so that a second look gets the same unclear answer. The id under `data` does not
  // confirm the order, and the missing `success` does not release it.
  const { send } = server(answer, answer);
  await result(store.dispatch(attemptBy('COD'), { isCurrent: () => true, send }));
  expect(await store.read(owner)).toMatchObject({ state: 'pending' });
});

// One lost answer is enough to weaken every later refusal in words. An empty basket may be the
// result of the very order that is being looked for.
test.each([
  ['refused, then lost', [closedStore, noAnswer, closedStore]],
  ['lost, and then refused with a status of success', [noAnswer, emptyBasket, { ...emptyBasket, code: 'CART_EMPTY' }]],
])('an order that is %s may exist, whatever words follow', async (_, answers) => {
  const attempt = attemptBy('COD');
  // Both calls share this server, so the recovery goes on in the list where `dispatch` stopped.
  const { send } = server(...answers);
  await result(store.dispatch(attempt, { isCurrent: () => true, send }));
  await result(store.recover(attempt, send));
  expect(await store.read(owner)).toMatchObject({ state: 'pending' });
});

test('an order that is refused after the customer has left the screen can be cleared up later', async () => {
  const attempt = attemptBy('COD');
  const { send } = server(closedStore, closedStore);
  let isOnScreen = true;
  const leaveAndSend = (body: CheckoutConfirmBody) => {
    // The customer leaves while the request is on its way, so the refusal arrives when the context
    // is no longer current.
    isOnScreen = false;
    return send(body);
  };
  await result(store.dispatch(attempt, { isCurrent: () => isOnScreen, send: leaveAndSend }));
  expect(await store.read(owner)).toEqual(attempt);
  // The second refusal is still there for the recovery, which shows that `dispatch` did not repeat
  // the request after the customer had left. Had it used both answers, the recovery would fail
  // without proof and the record would stay.
  await result(store.recover(attempt, send));
  expect(await store.read(owner)).toBeNull();
});

test('what the customer agreed to changes while the attempt is written: nothing is sent and nothing stays', async () => {
  let isReady = true;
  const { sent, send } = server(placed);
  // Changes the consent between writing and sending. The store must therefore ask `isReady` once
  // more after the write and take the record back, or it would block the next order for a request
  // that was never sent.
  const onPersisted = () => {
    isReady = false;
  };
  const options = { isCurrent, isReady: () => isReady, onPersisted, send };
  expect(await result(store.dispatch(attemptBy('COD'), options))).toBeInstanceOf(CheckoutAttemptContextChangedError);
  expect([sent, values.size]).toEqual([[], 0]);
});

test('the order exists and the device is full: it is known which one, and it is noted later', async () => {
  const attempt = attemptBy('COD');
  const send = async () => {
    // The device fills up only now, so the pending record was written and just the note about the
    // outcome fails.
    isFull = true;
    return normalizeCheckoutConfirm(placed);
  };
  const error = await result(store.dispatch(attempt, { isCurrent, send }));
  expect(error).toBeInstanceOf(CheckoutAttemptConfirmationStorageError);
  // The error carries the order id, as the stored record does not know it yet. With it, `confirm`
  // can complete the record once there is room.
  expect(error).toMatchObject({ orderId: 'o1' });
  isFull = false;
  expect(await store.read(owner)).toEqual(attempt);
  expect(await store.confirm(attempt, 'o1')).toMatchObject({ state: 'confirmed' });
});

test('an unreadable record blocks orders until the customer releases it', async () => {
  // Parsing accepts version 1 only. The record may stand for an order that exists, so it is
  // reported as an error and not as an empty place.
  values.set(KEY, '{"version":2}');
  const { sent, send } = server(placed);
  expect(await result(store.read(owner))).toBeInstanceOf(CheckoutAttemptStorageError);
  expect(await result(store.dispatch(attemptBy('COD'), { isCurrent, send }))).toBeInstanceOf(
    CheckoutAttemptStorageError,
  );
  // The failed calls have neither sent anything nor touched the text. The server's only answer is
  // therefore still left for the order after the release.
  expect([sent, values.get(KEY)]).toEqual([[], '{"version":2}']);
  await store.release(owner);
  expect(await store.dispatch(attemptBy('COD'), { isCurrent, send })).toMatchObject({ attempt: { orderId: 'o1' } });
});

describe('by wallet', () => {
  const awaiting = { ...placed, orderConfirmed: false };
  const answerWith =
    (changes: object, top: object = awaiting) =>
    (body: CheckoutConfirmBody) => ({
      ...top,
      shamCash: payment(body, changes),
    });

  // Leaves a pending record with payment 'w1' and order 'o1', the starting point for tests of what
  // happens to the money later.
  async function waitingForPayment(): Promise<CheckoutAttempt> {
    const { attempt } = await store.dispatch(attemptBy('SHAM_CASH'), { isCurrent, send: server(answerWith({})).send });
    if (!attempt) throw new Error('The order has no attempt.');
    return attempt;
  }

  const open = { state: 'pending', shamCashCollectionId: 'w1', shamCashOrderId: 'o1' };
  test.each([
    ['waits for its payment', awaiting, 'AWAITING_PAYMENT', open],
    ['is paid in part', placed, 'PARTIALLY_PAID', open],
    ['is paid, but not confirmed yet', awaiting, 'VERIFIED_PAID', open],
    ['is paid and confirmed', placed, 'VERIFIED_PAID', { state: 'confirmed', orderId: 'o1' }],
  ])('only an order that is paid and confirmed counts as placed: it %s', async (_, top, status, attempt) => {
    // `top` tells whether the order is confirmed and `status` whether the money has arrived.
    // Either one alone leaves the attempt open.
    const { send } = server(answerWith({ status }, top));
    expect(await store.dispatch(attemptBy('SHAM_CASH'), { isCurrent, send })).toMatchObject({ attempt });
  });

  test.each([
    ['of another request', { idempotencyKey: 'customer-checkout:other' }],
    ['at another price', { requestBinding: 'another' }],
  ])('a payment %s is not taken for this one', async (_, changes) => {
    const attempt = attemptBy('SHAM_CASH');
    const { send } = server(answerWith(changes));
    // `isPaymentOf` compares key and binding. A foreign payment must not reach the record, or the
    // attempt would later end by the fate of someone else's money.
    expect(await result(store.dispatch(attempt, { isCurrent, send }))).toBeInstanceOf(CheckoutAttemptStorageError);
    expect(await store.read(owner)).toEqual(attempt);
  });

  test('an old price, or a lost answer before there was a payment: the server closes the request', async () => {
    const refused = refusal(409, 'DELIVERY_QUOTE_CHANGED');
    const { sent, send } = server(refused, closure);
    expect(await result(store.dispatch(attemptBy('SHAM_CASH'), { isCurrent, send }))).toBe(refused);
    // The closing request is the first body with one field added, so the server can find the
    // request by its key.
    expect(sent[1]).toEqual({ ...sent[0], shamCashAction: 'CLOSE_UNSTAGED' });
    // Unlike a refused cash order, whose record is removed, a closed wallet order stays readable
    // with its reason.
    expect(await store.read(owner)).toMatchObject({ state: 'closed', closedReason: 'CLOSED_UNSTAGED' });
  });

  test('a closure that also speaks of an order closes nothing', async () => {
    const attempt = attemptBy('SHAM_CASH');
    // `isClosureOf` asks for `orderConfirmed === false`, so a missing value is not enough.
    const { send } = server(noAnswer, (body) => ({ ...closure(body), orderConfirmed: undefined }));
    expect(await result(store.dispatch(attempt, { isCurrent, send }))).toBeInstanceOf(CheckoutAttemptStorageError);
    expect(await store.read(owner)).toEqual(attempt);
  });

  const ownOrder = { orderId: 'o1', status: 'ACCEPTED', paymentStatus: 'PAID' };
  const unpaid = { ...ownOrder, status: 'CREATED', paymentStatus: 'UNPAID' };
  const otherOrder = { ...ownOrder, orderId: 'o2' };
  const timedOut = { ...ownOrder, status: 'PENDING_STORE_CONFIRMATION' };
  const refused = { status: 'REJECTED' };
  const verifiedAt = '2026-05-01T10:00:00Z';

  // Each row changes the defaults further down, and the last column is the ending, or null while
  // the attempt stays open. For a payment that went back as a whole, 100 received and 100 refunded
  // make `endingOf` treat every order as refunded, even one marked 'UNPAID'; none goes on, so the
  // attempt is closed as 'REFUNDED'. When 'o1' is rejected and 'o2' goes on, 'o2' confirms it.
  test.each<[string, Partial<SettledCollection>, object | null]>([
    ['has arrived', { status: 'VERIFIED_PAID', verifiedAt }, { state: 'confirmed', orderId: 'o1' }],
    [
      'has arrived, and the answer leaves out what is paid',
      { status: 'VERIFIED_PAID', verifiedAt, orders: [{ ...ownOrder, paymentStatus: '' }] },
      { state: 'confirmed', orderId: 'o1' },
    ],
    ['is confirmed, but not since when', { status: 'VERIFIED_PAID', orders: [unpaid] }, null],
    ['is disputed', { status: 'DISPUTED', verifiedAt }, { state: 'confirmed', orderId: 'o1' }],
    ['has never arrived, and is disputed', { status: 'DISPUTED', orders: [unpaid] }, null],
    [
      'goes back in part, for an order that the store has accepted',
      { status: 'PARTIALLY_REFUNDED', verifiedAt, orders: [{ ...ownOrder, paymentStatus: 'REFUNDED' }] },
      { state: 'confirmed', orderId: 'o1' },
    ],
    [
      'goes back for the order that was refused',
      { status: 'PARTIALLY_REFUNDED', verifiedAt, orders: [{ ...ownOrder, ...refused }, otherOrder] },
      { state: 'confirmed', orderId: 'o2' },
    ],
    [
      'goes back for all orders',
      { status: 'REFUND_PENDING', orders: [{ ...ownOrder, ...refused }] },
      { state: 'closed', closedReason: 'REFUNDED' },
    ],
    ...['REFUND_PENDING', 'REFUNDING', 'REFUNDED'].map((paymentStatus): [string, object, object] => [
      `is ${paymentStatus} as the only store did not answer, which its order does not say`,
      { status: 'VERIFIED_PAID', verifiedAt, orders: [{ ...timedOut, paymentStatus }] },
      { state: 'closed', closedReason: 'REFUNDED' },
    ]),
    [
      'goes back for the store that did not answer, and another one delivers',
      { status: 'VERIFIED_PAID', verifiedAt, orders: [{ ...timedOut, paymentStatus: 'REFUNDED' }, otherOrder] },
      { state: 'confirmed', orderId: 'o2' },
    ],
    ...[
      { ...timedOut, paymentStatus: 'PAID' },
      { ...unpaid, status: 'CREATED' },
    ].map((order): [string, object, object] => [
      `went back as a whole, while its order is ${order.paymentStatus}`,
      { status: 'REFUNDED', refundedMinor: '100', orders: [order] },
      { state: 'closed', closedReason: 'REFUNDED' },
    ]),
    ['has arrived in part', { status: 'PARTIALLY_PAID', verifiedAt, orders: [unpaid] }, null],
    ['has arrived for one of two orders', { status: 'PARTIALLY_PAID', verifiedAt, orders: [otherOrder, unpaid] }, null],
    [
      'has arrived, although the payment says that a part is missing',
      { status: 'PARTIALLY_PAID', verifiedAt },
      { state: 'confirmed', orderId: 'o1' },
    ],
    [
      'is still waited for, although the only order is cancelled',
      { status: 'PARTIALLY_PAID', orders: [{ ...unpaid, status: 'CANCELLED' }] },
      { state: 'closed', closedReason: 'CANCELLED' },
    ],
    [
      'is for the order that was left after the first was cancelled',
      { status: 'VERIFIED_PAID', verifiedAt, orders: [otherOrder] },
      { state: 'confirmed', orderId: 'o2' },
    ],
    ['has arrived for orders that the answer leaves out', { status: 'VERIFIED_PAID', verifiedAt, orders: [] }, null],
    ['is no longer wanted', { status: 'CANCELLED', orders: [unpaid] }, { state: 'closed', closedReason: 'CANCELLED' }],
    ['did not come in time', { status: 'EXPIRED', orders: [{ ...unpaid, status: 'EXPIRED' }] }, null],
    ['came in time only in part', { status: 'EXPIRED', verifiedAt, orders: [unpaid] }, null],
    ['came with a later payment', { status: 'EXPIRED' }, { state: 'confirmed', orderId: 'o1' }],
    [
      'came with a later payment, and the store has refused the order',
      { status: 'EXPIRED', orders: [{ ...ownOrder, ...refused }] },
      { state: 'closed', closedReason: 'REFUNDED' },
    ],
    ['is for another payment', { id: 'w2', status: 'VERIFIED_PAID', verifiedAt }, null],
  ])('the money %s', async (_, changes, ending) => {
    const attempt = await waitingForPayment();
    // 'o2' is listed before 'o1' on purpose. A row that ends with 'o1' shows that the order of the
    // attempt is preferred to the first in the list. `orders` in a row replaces the whole list.
    const found = endingOf(attempt, {
      id: 'w1',
      status: 'AWAITING_PAYMENT',
      verifiedAt: null,
      receivedMinor: '100',
      refundedMinor: '0',
      orders: [otherOrder, ownOrder],
      ...changes,
    });
    expect(found).toEqual(ending);
    // An open payment is not settled, so the record must still be pending afterwards.
    if (found) await store.settle(attempt, found);
    expect(await store.read(owner)).toMatchObject(ending ?? { state: 'pending' });
  });

  test('an order waits for its renewed payment, although the first one is cancelled and the old price refused', async () => {
    const attempt = await waitingForPayment();
    await store.followRenewal(owner, 'w1', 'w2');
    // The record does not wait for this payment, so 'w3' must not replace 'w2'.
    await store.followRenewal(owner, 'of-another-order', 'w3');
    // Without a payment, a refused price would end the attempt. Here the money may still come, so
    // neither refusal may touch the record.
    for (const refused of [refusal(409, 'DELIVERY_QUOTE_EXPIRED'), { success: false, reason: 'Closed' }]) {
      await result(store.recover(attempt, server(refused).send));
    }
    // `attempt` still names 'w1' while the record already names 'w2'. The end of the first payment
    // must not close an order that waits for the second.
    const ending = store.settle(attempt, { state: 'closed', closedReason: 'CANCELLED' });
    expect(await result(ending)).toBeInstanceOf(CheckoutAttemptStorageError);
    expect(await store.read(owner)).toMatchObject({ state: 'pending', shamCashCollectionId: 'w2' });
  });
});

describe('paid online before', () => {
  const lookup = (fields: object) =>
    normalizePaymentLookup({ success: true, paymentId: 'p1', methodId: 'CARD', ...fields });

  test('nothing is sent before the payment, and money that was taken is never forgotten', async () => {
    const { sent, send } = server(placed);
    // The payment is not completed, so `dispatch` ends without a response and keeps the attempt
    // for a later return.
    const unpaid = await store.dispatch(attemptBy('CARD'), { isCurrent, send, preparePayment: async () => false });
    expect(unpaid).toMatchObject({ response: null, attempt: { state: 'pending', stage: 'payment' } });
    expect(sent).toEqual([]);

    const canceled = lookup({ state: 'CANCELED', status: 'CANCELED' });
    // The cancelled payment frees the place; otherwise the next attempt would be blocked by this
    // one.
    if (unpaid.attempt) expect(await store.resolveCanceledPayment(unpaid.attempt, canceled)).toBe(true);
    const attempt = attemptBy('CARD');
    const options = {
      isCurrent,
      // Consent is missing, but the provider has already taken the money. The record must stay, as
      // it is what leads from the payment to its order.
      isReady: () => false,
      providerAlreadyConfirmed: true,
      preparePayment: async () => true,
    };
    await result(store.dispatch(attempt, { ...options, send }));
    expect(await store.read(owner)).toEqual(attempt);
    // A payment with another id tells nothing about this attempt, even though it names an order.
    // Only 'p1', the payment in the request, may confirm it.
    expect(await store.reconcilePayment(attempt, lookup({ paymentId: 'p2', orderId: 'o1' }))).toBeNull();
    expect(await store.reconcilePayment(attempt, lookup({ orderId: 'o1' }))).toMatchObject({ orderId: 'o1' });
  });
});
