/*
 * Checks which wallet answers the schemas accept and which amount is shown for a payment. Two
 * valid records, a payment and a closure, serve as the base, and the cases change single fields of
 * them. Amounts stay strings of digits throughout.
 */
import {
  hasRemainingShamCash,
  originalShamCashClosureSchema,
  originalShamCashPaymentSchema,
  shamCashAmountToShow,
} from './shamCash';

const payment = {
  collectionId: 'c1',
  idempotencyKey: 'key-12345',
  requestBinding: 'binding',
  reference: 'NL-1',
  status: 'AWAITING_PAYMENT',
  currency: 'SYP',
  electronicMinor: '10000',
  cashMinor: '0',
  receivedMinor: '0',
  remainingMinor: '10000',
  refundedMinor: '0',
  expiresAt: '2026-05-01T10:00:00Z',
  sandbox: false,
  livePaymentAvailable: true,
};
/**
 * `holderName` is not in the closure schema; zod's plain objects drop unknown keys instead of
 * refusing them.
 */
const closure = {
  disposition: 'CLOSED_UNSTAGED',
  closedUnstaged: true,
  idempotencyKey: 'key-12345',
  requestBinding: 'binding',
  collectionId: null,
  payment: { available: false, receivingAccount: null, receivingQrUrl: null, holderName: null },
};

test('an answer is either a payment or the end of one', () => {
  expect(originalShamCashPaymentSchema.safeParse(payment).success).toBe(true);
  expect(originalShamCashPaymentSchema.safeParse(closure).success).toBe(false);
  expect(originalShamCashClosureSchema.safeParse(closure).success).toBe(true);
  expect(originalShamCashClosureSchema.safeParse({ ...closure, collectionId: 'c1' }).success).toBe(false);
});

// Null fails for `payment` because the field is optional, not nullable: it may be absent, but not
// empty.
test.each([
  ['an amount with a comma', { remainingMinor: '10,000' }],
  ['an amount as a number', { remainingMinor: 10_000 }],
  ['no account, where one belongs', { payment: null }],
  ['a collection without a name', { collectionId: '' }],
  ['no currency of this market', { currency: 'EUR' }],
])('a payment with %s is refused as a whole', (_, change) => {
  expect(originalShamCashPaymentSchema.safeParse({ ...payment, ...change }).success).toBe(false);
});

test('what is left is counted exactly at any size', () => {
  // `000` consists of digits but equals zero; the long text equals 1 despite its leading zeros.
  // The number 12 is refused for its type.
  const amounts = ['000', '', '-5', '1,000', 12, null, '00000000000000000001', '123'];
  expect(amounts.filter(hasRemainingShamCash)).toEqual(['00000000000000000001', '123']);
  expect(shamCashAmountToShow({ ...payment, status: 'PARTIALLY_PAID', remainingMinor: '4000' })).toBe('4000');
  // An open payment that does not state its remainder shows 0, not the full 10000.
  expect(shamCashAmountToShow({ status: 'PARTIALLY_PAID', electronicMinor: '10000' })).toBe('0');
  expect(shamCashAmountToShow({ ...payment, status: 'VERIFIED_PAID', remainingMinor: '0' })).toBe('10000');
});
