/*
 * Checks the wording for statuses, reasons and section titles, one table of cases for each lookup
 * function. The rows pin down the order of the choices: audience first, then language, then the
 * fallback for a code without an entry.
 */
import { gatewayReason, gatewaySectionCopy, gatewayStatus } from './gatewayLabels';

// The same status reads differently by audience: customers get a meaning, others the words of the
// code. A missing audience is treated like staff, and `ACTIVE`, which has no Arabic entry, shows
// the fallback.
test.each([
  ['verified_paid', 'en', 'customer', 'Payment confirmed'],
  ['verified_paid', 'ar', 'driver', 'دفع مؤكّد من المزوّد'],
  ['verified_paid', 'ar', undefined, 'دفع مؤكّد من المزوّد'],
  ['CANCELED', 'en', 'customer', 'Cancelled'],
  ['COMPLETED', 'en', 'customer', 'Paid'],
  ['PENDING_ELIGIBILITY', 'en', 'customer', 'Under review'],
  ['PENDING_ELIGIBILITY', 'ar', 'customer', 'قيد المراجعة'],
  ['PENDING_PROVIDER_CONFIRMATION', 'en', 'merchant', 'pending provider confirmation'],
  ['ACTIVE', 'ar', 'superadmin', 'حالة قيد المراجعة'],
] as const)('status %s in %s reads for a %s: %s', (status, language, audience, label) => {
  expect(gatewayStatus(status, language, audience)).toBe(label);
});

// The second row differs from the first only in its small letters, which is enough to miss the
// entry.
test.each([
  ['PLATFORM_WALLET_MISSING', 'ar', 'لم تُسجّل محفظة نولتو بعد.'],
  ['platform_wallet_missing', 'ar', 'متطلب تشغيل غير مكتمل. راجع إعدادات المحفظة والربط المعتمد.'],
  ['PLATFORM_WALLET_MISSING', 'en', 'platform wallet missing'],
  [
    'OFFICIAL_PROVIDER_CONTRACT_REQUIRED',
    'en',
    'An authorized Sham Cash provider connection is required before collection and verification.',
  ],
] as const)('reason %s in %s reads: %s', (code, language, label) => {
  expect(gatewayReason(code, language)).toBe(label);
});

test.each([
  ['overview', 'customer', 'Payment history'],
  ['overview', 'recipient', 'Overview'],
  ['refunds', 'customer', 'Refund history'],
  ['refunds', 'superadmin', 'Refunds'],
  ['refunds', 'recipient', 'Refund adjustments'],
  ['wallet', 'customer', 'Central wallet'],
  ['settings', 'superadmin', ''],
] as const)('section %s is titled for a %s: %s', (section, audience, title) => {
  expect(gatewaySectionCopy(section, 'en', audience)).toBe(title);
});
