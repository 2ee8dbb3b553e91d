import { ownedCollectionSchema } from './ownedCollection';
import { formatExactPaymentMoney, paymentTimeline, shortPaymentReference } from './paymentDisplay';
import { genuineReceivingQr } from './receivingQr';

test.each([
  ['150000', 'SYP', 'en', '\u20661,500 SYP\u2069'],
  ['150050', 'syp', 'en', '\u20661,500.50 SYP\u2069'],
  ['123456789', 'SYP', 'ar', '\u2067\u20661,234,567.89\u2069 ل.س\u2069'],
  ['-2500', 'USD', 'en', '-$25'],
  ['2505', 'USD', 'ar', '\u2066$25.05\u2069'],
  ['-0', 'SYP', 'en', '\u20660 SYP\u2069'],
  ['0000000000000000000000005', 'USD', 'en', '$0.05'],
  ['12.5', 'SYP', 'en', '—'],
  [1250, 'SYP', 'en', '—'],
] as const)('%s of %s in "%s" is written to the last hundredth', (amount, currency, language, text) => {
  expect(formatExactPaymentMoney(amount, currency, language)).toBe(text);
});

test('a reference is shortened only when it is long', () => {
  expect(shortPaymentReference('123456789012345678')).toBe('123456789012345678');
  expect(shortPaymentReference('1234567890123456789')).toBe('12345678…56789');
});

test('the milestones of a payment stand in their order, without the ones that did not happen', () => {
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
  expect(paidTo({ ...open, receivingAccount: { holderName: 'NOLTO' } })).toBeUndefined();
  expect(paidTo({ available: true, receivingAccount: 'W-1' })).toBeUndefined();
});
