import type { Language } from '@/core/market';
import { copyByLanguage, knownText } from '@/ui/language/copyTable';

const labels = copyByLanguage({
  ONBOARDING: { ar: 'قيد استكمال الملف', en: 'Completing profile' },
  INVITED: { ar: 'دعوة جديدة', en: 'New invitation' },
  ACTIVE: { ar: 'مرتبط بالمتجر', en: 'Connected' },
  EXPIRED: { ar: 'انتهت صلاحية الدعوة', en: 'Invitation expired' },
  DECLINED: { ar: 'تم رفض الدعوة', en: 'Invitation declined' },
  REVOKED: { ar: 'انتهى الارتباط', en: 'Membership ended' },
});

/** Label for the status of a driver's membership with a store. Undefined for a status that the app does not know. */
export function membershipStatusLabel(status: string, language: Language): string | undefined {
  return knownText(labels[language], status);
}
