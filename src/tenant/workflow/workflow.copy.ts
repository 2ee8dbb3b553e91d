/*
 * Holds the words of the workflow screen in Arabic and English, and turns a role code into its
 * label. The tables are looked up by language first, then by key.
 */
import type { Language } from '@/core/market';
import { copyByLanguage, knownText } from '@/ui/language/copyTable';

const roles = copyByLanguage({
  TENANT_ADMIN: { ar: 'مشرف المستأجر', en: 'Tenant admin' },
  TENANT_MANAGER: { ar: 'مدير العمليات', en: 'Operations manager' },
  TENANT_DISPATCHER: { ar: 'مسؤول التوزيع', en: 'Dispatcher' },
  TENANT_FINANCE: { ar: 'مسؤول المالية', en: 'Finance lead' },
});

/** Label of a role. One that the app does not know is shown by its code. */
export function localizeWorkflowRoleLabel(role: string, language: Language): string {
  // Outer spaces and case do not matter: " tenant_finance " becomes TENANT_FINANCE and reads
  // "Finance lead" in English. An unlisted code such as driver reads DRIVER, and a blank one "-".
  const code = role.trim().toUpperCase();
  return knownText(roles[language], code) ?? (code || '-');
}

export const workflowCopy = copyByLanguage({
  system: { ar: 'نظامي', en: 'System' },
  // Points in reading direction.
  arrow: { ar: '←', en: '→' },
  switchOffTitle: { ar: 'إيقاف هذه الخطوة؟', en: 'Switch this step off?' },
  switchOff: { ar: 'إيقاف', en: 'Switch off' },
  stopsStep: {
    ar: 'لن يستطيع فريقك نقل أي طلب بهذه الخطوة حتى تُفعَّل من جديد.',
    en: 'Your team cannot take any order through this step until it is switched on again.',
  },
  stopsDispatch: {
    ar: 'لن يستطيع أحد في فريقك إسناد سائق إلى طلب جاهز حتى تُفعَّل من جديد.',
    en: 'Nobody on your team can assign a driver to a ready order until it is switched on again.',
  },
});
