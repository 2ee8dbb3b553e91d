import type { Language } from '@/core/market';

const en = {
  hubTitle: 'Legal & Information',
  hubSubtitle: 'Clear information about NOLTO Devid, your data and your account.',
  about: 'About NOLTO Devid',
  aboutHint: 'How NOLTO Devid supports your role.',
  privacy: 'Privacy Policy',
  privacyHint: 'How personal data is handled.',
  terms: 'Terms and Conditions',
  termsHint: 'Rules for using NOLTO Devid.',
  support: 'Contact Support',
  supportHint: 'Get account or deletion assistance.',
  version: 'App version',
  back: 'Back',
  loading: 'Loading the current document...',
  unavailable: 'The document could not be loaded. You can retry or open the public page.',
  retry: 'Try again',
  external: 'Open public page',
  offline: 'Saved offline copy',
  contents: 'In this document',
  updated: 'Last updated',
  documentVersion: 'Document version',
};

const ar: typeof en = {
  hubTitle: 'المعلومات القانونية',
  hubSubtitle: 'معلومات واضحة عن NOLTO Devid وبياناتك وحسابك.',
  about: 'حول NOLTO Devid',
  aboutHint: 'كيف تدعم NOLTO Devid دورك.',
  privacy: 'سياسة الخصوصية',
  privacyHint: 'كيفية معالجة بياناتك الشخصية.',
  terms: 'الشروط والأحكام',
  termsHint: 'قواعد استخدام NOLTO Devid.',
  support: 'التواصل مع الدعم',
  supportHint: 'احصل على مساعدة للحساب أو الحذف.',
  version: 'إصدار التطبيق',
  back: 'رجوع',
  loading: 'جارٍ تحميل أحدث مستند...',
  unavailable: 'تعذر تحميل المستند. يمكنك إعادة المحاولة أو فتح الصفحة العامة.',
  retry: 'إعادة المحاولة',
  external: 'فتح الصفحة العامة',
  offline: 'نسخة محفوظة دون اتصال',
  contents: 'محتوى المستند',
  updated: 'آخر تحديث',
  documentVersion: 'إصدار المستند',
};

export const legalCentreCopy: Record<Language, typeof en> = { ar, en };
