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
 * Texts for the codes of the payment gateway. Staff read the code itself in plain English words; customers read what a
 * status means for their payment.
 */

export function gatewayStatus(status: string, language: Language, audience?: MobileRole): string {
  if (audience === 'customer') return customerPaymentStatus(status, language);
  if (language === 'ar') return staffStatusesInArabic[status.toUpperCase()] ?? 'حالة قيد المراجعة';
  return plainWords(status);
}

/**
 * Text for the reason why the gateway is not ready or something failed. `otherInArabic` is for codes that the app does
 * not know.
 */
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

/** The title of a tab. "recipient" stands for all roles that receive payouts: store, driver and operator. */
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
