import type { Language } from '@/core/market';
import type { MobileRole } from '@/core/session/record';
import {
  customerSections,
  type Labels,
  reasonsInArabic,
  recipientSections,
  sections,
  staffStatusesInArabic,
} from './gatewayLabels.copy';
import { customerPaymentStatus } from './paymentStatus';

/*
 * The words for the codes of the payment gateway. People who work with it read its own English words; customers read
 * what a status means for their payment.
 */

export function gatewayStatus(status: string, language: Language, audience?: MobileRole): string {
  if (audience === 'customer') return customerPaymentStatus(status, language);
  if (language === 'ar') return staffStatusesInArabic[status.toUpperCase()] ?? 'حالة قيد المراجعة';
  return plainWords(status);
}

/** Why the gateway is not ready, or why something failed. `otherInArabic` stands for codes that the app does not know. */
export function gatewayReason(
  code: string,
  language: Language,
  otherInArabic = 'متطلب تشغيل غير مكتمل. راجع إعدادات المحفظة والربط المعتمد.',
): string {
  if (language === 'ar') return reasonsInArabic[code] ?? otherInArabic;
  if (code === 'OFFICIAL_PROVIDER_CONTRACT_REQUIRED') {
    return 'An authorized Sham Cash provider connection is required before collection and verification.';
  }
  return plainWords(code);
}

/** The title of a tab. Everybody but customers and the superadmin receives payouts: "recipient" stands for them all. */
export function gatewaySectionCopy(section: string, language: Language, audience: MobileRole | 'recipient'): string {
  const title = ownSections(audience)[section] ?? sections[section];
  return title?.[language] ?? '';
}

function ownSections(audience: MobileRole | 'recipient'): Labels {
  if (audience === 'superadmin') return {};
  return audience === 'customer' ? customerSections : recipientSections;
}

function plainWords(code: string): string {
  return code.replaceAll('_', ' ').toLowerCase();
}
