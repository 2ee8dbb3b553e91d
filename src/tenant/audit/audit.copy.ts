/*
 * Holds the Arabic and English wording of the audit screen and turns names sent by the server into
 * labels. Counter and role names that are not in the tables get a general label, so a new name on
 * the server never shows up raw.
 */
import type { Language } from '@/core/market';
import { copyByLanguage, knownText } from '@/ui/language/copyTable';
import { tenantMobileCopy } from '../tenantMobile.copy';

export const auditCopy = copyByLanguage({
  actor: { ar: 'نفّذه', en: 'Performed by' },
  orders: { ar: 'الطلبات', en: 'Orders' },
  totalDue: { ar: 'إجمالي المستحق', en: 'Total due' },
  unknownRole: { ar: 'مستخدم', en: 'User' },
});

/**
 * The keys must match the counter names in the server's summary exactly, including case.
 */
const counters = copyByLanguage({
  totalRecords: { ar: 'إجمالي السجلات', en: 'Total records' },
  highPriorityRecords: { ar: 'أولوية مرتفعة', en: 'High priority' },
  mutableRecords: { ar: 'قابلة للتعديل', en: 'Editable' },
  settledRecords: { ar: 'تمت تسويتها', en: 'Settled' },
  timelineEntries: { ar: 'تحديثات مسجلة', en: 'Recorded updates' },
  duplicateReferences: { ar: 'مراجع مكررة', en: 'Duplicate references' },
  missingTrails: { ar: 'سجلات غير مكتملة', en: 'Incomplete histories' },
});

export function auditCounterLabel(name: string, language: Language): string {
  return knownText(counters[language], name) ?? tenantMobileCopy(language).common.details;
}

/**
 * Keys must be in upper case, because `roleLabel` converts the role before the lookup.
 */
const roles = copyByLanguage({
  TENANT_ADMIN: { ar: 'مسؤول التينانت', en: 'Tenant administrator' },
  TENANT_USER: { ar: 'مستخدم التينانت', en: 'Tenant user' },
  SUPPORT: { ar: 'الدعم', en: 'Support' },
  DRIVER: { ar: 'السائق', en: 'Driver' },
});

/**
 * 'tenant_admin' becomes 'TENANT_ADMIN' and is found; 'TENANT_MANAGER' or a missing role ends at
 * `unknownRole`.
 */
export function roleLabel(role: string | undefined, language: Language): string {
  return knownText(roles[language], role?.toUpperCase() ?? '') ?? auditCopy[language].unknownRole;
}
