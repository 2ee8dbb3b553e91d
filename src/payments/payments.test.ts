/*
 * Checks the rules that decide what a payer sees and where money may go: how times and references
 * are shown, which addresses count as a code to pay to, how the schema reads an answer, and how
 * much cash stays due.
 */
import { plain } from '@/testing/plain';
import { cashDueOf, ownedCollectionSchema } from './ownedCollection';
import { paymentDate, paymentTimeline, shortPaymentReference } from './paymentDisplay';
import { genuineReceivingQr } from './receivingQr';

test('a payment time that is missing or unreadable shows as a dash', () => {
  expect(paymentDate('yesterday', 'en')).toBe('—');
  // Without a zone the time is read as local, so the expected hour holds on a machine in any time
  // zone.
  expect(plain(paymentDate('2026-03-05T10:30:00', 'en'))).toBe('5 Mar 2026, 10:30');
});

test('a reference is shortened only when it is long', () => {
  expect(shortPaymentReference('123456789012345678')).toBe('123456789012345678');
  // 18 characters are still shown whole; from 19 on, the first 8 and the last 5 remain.
  expect(shortPaymentReference('1234567890123456789')).toBe('12345678…56789');
});

test('the milestones of a payment stand in their order, without the ones that did not happen', () => {
  // Confirmed four minutes before it was reported, so only sorting by time gives the expected
  // order.
  const [reported, verified] = ['2026-05-01T10:05:00Z', '2026-05-01T10:01:00Z'];
  const record = {
    createdAt: '2026-05-01T10:00:00Z',
    reportedAt: reported,
    verifiedAt: verified,
    reconciledAt: 'soon',
  };
  expect(paymentTimeline(record).map(({ label }) => label)).toEqual([
    'paymentCreated',
    'paymentConfirmed',
    'transferReported',
  ]);
});

test.each([
  ['https://pay.example/qr/wallet.png?session=1', true],
  ['http://pay.example/qr.png', false],
  ['https://somebody@pay.example/qr.png', false],
  ['https://pay.example/qr.png#code', false],
  ['https://pay.example/Login/qr.png', false],
  ['https://pay.example/link_device/1', false],
  ['https://pay.example/a/otpauth', false],
  ['wallet.png', false],
])('%s may be shown as a code to pay to: %s', (address, isGenuine) => {
  expect(genuineReceivingQr(address)).toBe(isGenuine ? address : null);
});

test('an account comes as a text or with its holder, and never by halves', () => {
  const answer = { success: true, sandbox: false, livePaymentAvailable: true, collection: null };
  const paidTo = (payment: object) => ownedCollectionSchema.safeParse({ ...answer, payment }).data?.payment;
  const open = { available: true, receivingQrUrl: null };
  expect(paidTo({ ...open, holderName: null, receivingAccount: 'W-1' })).toMatchObject({
    receivingAccount: { holderName: '', receivingIdentifier: 'W-1' },
  });
  expect(paidTo({ ...open, receivingAccount: 963_944 })).toMatchObject({
    receivingAccount: { receivingIdentifier: '963944' },
  });
  // A holder without an identifier fits no form of the account, which refuses the whole answer.
  expect(paidTo({ ...open, receivingAccount: { holderName: 'NOLTO' } })).toBeUndefined();
  expect(paidTo({ available: true, receivingAccount: 'W-1' })).toBeUndefined();
});

test('whoever has paid too much has nothing left to pay', () => {
  const { remainingMinor } = ownedCollectionSchema.shape.collection.unwrap().shape;
  // The minus sign becomes zero before the amount is checked, while `x` reaches that check and
  // fails.
  expect(['-500', '0', '500', 'x'].map((minor) => remainingMinor.safeParse(minor).data)).toEqual([
    '0',
    '0',
    '500',
    undefined,
  ]);
});

test('cash is due only for an order that may arrive, also when a part of its money goes back', () => {
  const coming = { status: 'PREPARING', paymentStatus: 'REFUND_PENDING', cashMinor: '750000' };
  const lost = { ...coming, status: 'REJECTED' };
  // Still waiting for the store, so the refund means it is over; the same refund leaves an order
  // in preparation due.
  const refunded = { ...coming, status: 'PENDING_STORE_CONFIRMATION', paymentStatus: 'REFUND_PENDING' };
  const due = (...orders: unknown[]) => cashDueOf({ orders, cashMinor: '1500000' } as never);
  // The second case adds 0 and 750000, as one order is lost.
  expect([due(coming, coming), due(lost, coming), due(lost, refunded)]).toEqual(['1500000', '750000', '0']);
});
