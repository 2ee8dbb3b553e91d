import { sentMoneyText } from './sentMoney';

const REPORTED = '2026-12-24T10:00:00.000Z';

test.each([
  ['AWAITING_PAYMENT', null, false, '0', '0', undefined],
  ['AWAITING_PAYMENT', REPORTED, true, '0', '0', 'transferUnderWay'],
  ['AWAITING_PAYMENT', null, true, '0', '0', 'youReportedATransferDoNotPayAgain'],
  ['AWAITING_PROVIDER_CONFIRMATION', null, false, '0', '0', 'transferUnderWay'],
  ['PARTIALLY_PAID', REPORTED, true, '99', '0', 'moneyHasArrived'],
  ['EXPIRED', REPORTED, true, '99', '0', 'moneyHasArrived'],
  ['EXPIRED', REPORTED, true, '99', '99', undefined],
  ['EXPIRED', REPORTED, false, '0', '0', 'youReportedATransferDoNotPayAgain'],
  ['CANCELLED', null, true, '0', '0', 'youReportedATransferDoNotPayAgain'],
  ['CANCELLED', null, false, '99', '9', 'moneyWasNotRefunded'],
  ['CANCELLED', REPORTED, true, '99', '99', undefined],
  ['VERIFIED_PAID', REPORTED, true, '100', '0', undefined],
  ['PARTIALLY_REFUNDED', REPORTED, true, '100', '40', undefined],
])(
  'of a payment that is %s, reported at %s (remembered: %s), with %s received and %s refunded, it says %s',
  (...row) => {
    const [status, reportedAt, wasReported, receivedMinor, refundedMinor, text] = row;
    const payment = { status, reportedAt, receivedMinor, refundedMinor, orders: [{ paymentStatus: 'CANCELED' }] };
    expect(sentMoneyText(payment, wasReported)).toBe(text);
  },
);

test.each([
  ['CANCELLED', undefined],
  ['EXPIRED', undefined],
  ['PARTIALLY_PAID', 'moneyHasArrived'],
])('of a payment that is %s, while the money for one of its stores goes back, it says %s', (status, text) => {
  const orders = [{ paymentStatus: 'CANCELED' }, { paymentStatus: 'REFUND_PENDING' }];
  const payment = { status, reportedAt: REPORTED, receivedMinor: '99', refundedMinor: '0', orders };
  expect(sentMoneyText(payment, true)).toBe(text);
});
