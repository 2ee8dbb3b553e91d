/*
 * Checks the labels that a driver reads for payment methods and statuses, and the state that a
 * screen shows for a read.
 */
import { mapOrder } from '@/business/orders/order';
import { ApiError } from '@/core/apiError';
import { driverQueryReadState, localizeDriverMissionStatus, localizeDriverPaymentMethod } from './driverLabels';

test.each([
  ['COD', 'Cash on delivery'],
  ['cash', 'Cash on delivery'],
  ['CARD', 'Online payment'],
  ['SHAM_CASH', 'Other payment method'],
  [undefined, 'Other payment method'],
])('a driver reads of an order paid by %s: %s', (paymentMethod, expected) => {
  expect(localizeDriverPaymentMethod(paymentMethod, 'en')).toBe(expected);
  // The label is the same for an order that comes from the server.
  expect(localizeDriverPaymentMethod(mapOrder({ paymentMethod }).paymentMethod, 'en')).toBe(expected);
});

test('a status is known however it is written, and an unknown one is said to be so', () => {
  expect(localizeDriverMissionStatus(' picked_up ', 'en')).toBe('Picked up');
  // Codes are trimmed and put in capitals before the lookup, so 'constructor' is sought as
  // 'CONSTRUCTOR', matches no status and gets the Arabic text for an unknown one.
  expect(localizeDriverMissionStatus('constructor', 'ar')).toBe('حالة غير معروفة');
});

test.each([
  ['nothing yet', undefined, null, 'pending'],
  ['a record that is being read again', {}, null, 'ready'],
  ['a record that could not be read again', {}, new ApiError('', 'SERVER'), 'error'],
  ['no network', undefined, new ApiError('', 'NETWORK'), 'paused'],
])('with %s', (_, data, error, state) => {
  // An error outweighs data: the third row has a record and still gives 'error'.
  expect(driverQueryReadState({ data, error })).toBe(state);
});
