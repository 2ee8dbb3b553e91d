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

/** How a driver and a store stand to each other. Nothing for a code that the app does not know. */
export function membershipStatusLabel(status: string, language: Language): string | undefined {
  return knownText(labels[language], status);
}
