/*
 * Pins the dash that `paymentDate` falls back to, and its English date format.
 */
import { paymentDate } from './paymentCopy';

test('a payment time that is missing or unreadable shows as a dash', () => {
  expect(paymentDate('', 'ar')).toBe('—');
  expect(paymentDate('yesterday', 'en')).toBe('—');
  expect(paymentDate('2026-03-05T10:30:00', 'en')).toBe('5 Mar 2026, 10:30');
});
