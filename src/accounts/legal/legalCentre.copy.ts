import { copyByLanguage } from '@/ui/language/copyTable';

export const legalCentreCopy = copyByLanguage({
  hubTitle: { ar: 'المعلومات القانونية', en: 'Legal & Information' },
  hubSubtitle: {
    ar: 'معلومات واضحة عن NOLTO Devid وبياناتك وحسابك.',
    en: 'Clear information about NOLTO Devid, your data and your account.',
  },
  about: { ar: 'حول NOLTO Devid', en: 'About NOLTO Devid' },
  aboutHint: { ar: 'كيف تدعم NOLTO Devid دورك.', en: 'How NOLTO Devid supports your role.' },
  privacy: { ar: 'سياسة الخصوصية', en: 'Privacy Policy' },
  privacyHint: { ar: 'كيفية معالجة بياناتك الشخصية.', en: 'How personal data is handled.' },
  terms: { ar: 'الشروط والأحكام', en: 'Terms and Conditions' },
  termsHint: { ar: 'قواعد استخدام NOLTO Devid.', en: 'Rules for using NOLTO Devid.' },
  account: { ar: 'الحساب والبيانات', en: 'Account & Data' },
  accountHint: { ar: 'تحقق من أهلية الحذف وخيارات بياناتك.', en: 'Review deletion eligibility and data choices.' },
  support: { ar: 'التواصل مع الدعم', en: 'Contact Support' },
  supportHint: { ar: 'احصل على مساعدة للحساب أو الحذف.', en: 'Get account or deletion assistance.' },
  version: { ar: 'إصدار التطبيق', en: 'App version' },
  loading: { ar: 'جارٍ تحميل أحدث مستند...', en: 'Loading the current document...' },
  unavailable: {
    ar: 'تعذر تحميل المستند. يمكنك إعادة المحاولة أو فتح الصفحة العامة.',
    en: 'The document could not be loaded. You can retry or open the public page.',
  },
  retry: { ar: 'إعادة المحاولة', en: 'Try again' },
  external: { ar: 'فتح الصفحة العامة', en: 'Open public page' },
  offline: { ar: 'نسخة محفوظة دون اتصال', en: 'Saved offline copy' },
  contents: { ar: 'محتوى المستند', en: 'In this document' },
  updated: { ar: 'آخر تحديث', en: 'Last updated' },
  documentVersion: { ar: 'إصدار المستند', en: 'Document version' },
});
