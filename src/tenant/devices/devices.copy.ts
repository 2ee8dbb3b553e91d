/*
 * Holds the Arabic and English texts about devices, and turns a device status into a label.
 * Entries are written with both languages side by side, and are read by language first, as in
 * devicesCopy[language].create.
 */
import type { Language } from '@/core/market';
import { copyByLanguage } from '@/ui/language/copyTable';

/**
 * COMPANY_OWNED and BYOD match the values of Ownership letter for letter, so an ownership can
 * serve as the key of its own label.
 */
export const devicesCopy = copyByLanguage({
  subtitle: {
    ar: 'تابع الأجهزة وأنشئ رموز تفعيل قصيرة الصلاحية للتجار المعتمدين.',
    en: 'Monitor devices and create short-lived activation codes for approved merchants.',
  },
  managed: { ar: 'الأجهزة المُدارة', en: 'Managed devices' },
  active: { ar: 'نشطة', en: 'Active' },
  attention: { ar: 'تحتاج إلى انتباه', en: 'Needs attention' },
  create: { ar: 'رمز تفعيل جديد', en: 'New activation code' },
  unavailable: {
    ar: 'إدارة الأجهزة غير مفعّلة لهذا المستأجر.',
    en: 'Device management is not enabled for this tenant.',
  },
  empty: { ar: 'لم يُفعَّل أي جهاز بعد.', en: 'No device has been activated yet.' },
  merchant: { ar: 'اختر التاجر', en: 'Choose merchant' },
  noMerchant: {
    ar: 'لا متجر في شبكتك بعد. أنشئ متجرًا أو اقبل طلب متجر أولًا.',
    en: 'No store works with you yet. Create one, or approve a store’s request first.',
  },
  ownership: { ar: 'ملكية الجهاز', en: 'Whose device it is' },
  COMPANY_OWNED: { ar: 'مملوك للشركة', en: 'Company-owned' },
  BYOD: { ar: 'جهاز شخصي', en: 'Personal device' },
  generate: { ar: 'إنشاء الرمز', en: 'Generate code' },
  cancel: { ar: 'إلغاء', en: 'Cancel' },
  codeReady: { ar: 'رمز التفعيل (يظهر مرة واحدة)', en: 'Activation code (shown once)' },
  lastSeen: { ar: 'آخر ظهور', en: 'Last seen' },
  never: { ar: 'لم يتصل قط', en: 'Never connected' },
});

/**
 * The device schema takes any text as a status, so this table need not be complete. A missing
 * entry costs the translation, not the device.
 */
const statuses = copyByLanguage({
  PENDING_ACTIVATION: { ar: 'بانتظار التفعيل', en: 'Pending activation' },
  ACTIVE: { ar: 'نشط', en: 'Active' },
  OFFLINE: { ar: 'غير متصل', en: 'Offline' },
  DISABLED: { ar: 'معطّل', en: 'Disabled' },
  REVOKED: { ar: 'ملغى', en: 'Revoked' },
  LOST: { ar: 'مفقود', en: 'Lost' },
  STOLEN: { ar: 'مسروق', en: 'Stolen' },
  NON_COMPLIANT: { ar: 'غير مطابق', en: 'Non-compliant' },
  PENDING_RESET: { ar: 'بانتظار إعادة الضبط', en: 'Reset pending' },
  REASSIGNED: { ar: 'أُعيد تخصيصه', en: 'Reassigned' },
  ARCHIVED: { ar: 'مؤرشف', en: 'Archived' },
});

/** A status that the app does not know is shown as the server writes it. */
export function deviceStatusLabel(status: string, language: Language): string {
  // The wider type allows a lookup with any string and admits that the result may be undefined,
  // which is what the fallback below relies on.
  const labels: Partial<Record<string, string>> = statuses[language];
  // PENDING_RESET gives "Reset pending" in English. A status without an entry, say IN_REPAIR,
  // becomes "in repair" in both languages.
  return labels[status] ?? status.replaceAll('_', ' ').toLowerCase();
}
