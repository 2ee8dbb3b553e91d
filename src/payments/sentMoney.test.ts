import { sentMoneyText } from './sentMoney';

const REPORTED = '2026-12-24T10:00:00.000Z';

test.each([
  ['AWAITING_PAYMENT', null, '0', '0', undefined],
  ['AWAITING_PAYMENT', REPORTED, '0', '0', 'transferUnderWay'],
  ['AWAITING_PROVIDER_CONFIRMATION', null, '0', '0', 'transferUnderWay'],
  ['PARTIALLY_PAID', REPORTED, '99', '0', 'moneyHasArrived'],
  ['EXPIRED', REPORTED, '99', '0', 'moneyHasArrived'],
  ['EXPIRED', REPORTED, '99', '99', undefined],
  ['EXPIRED', REPORTED, '0', '0', 'youReportedATransferDoNotPayAgain'],
  ['CANCELLED', REPORTED, '0', '0', 'youReportedATransferDoNotPayAgain'],
  ['CANCELLED', null, '99', '9', 'moneyWasNotRefunded'],
  ['CANCELLED', REPORTED, '99', '99', undefined],
  ['VERIFIED_PAID', REPORTED, '100', '0', undefined],
  ['PARTIALLY_REFUNDED', REPORTED, '100', '40', undefined],
])('of a payment that is %s, reported at %s, with %s received and %s refunded, it says %s', (...row) => {
  const [status, reportedAt, receivedMinor, refundedMinor, text] = row;
  expect(sentMoneyText({ status, reportedAt, receivedMinor, refundedMinor })).toBe(text);
});
