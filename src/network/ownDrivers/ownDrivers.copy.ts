import { copyByLanguage } from '@/ui/language/copyTable';

/** Texts about a store's own drivers, for the registration and for the screen that manages them. */
export const ownDriverCopy = copyByLanguage({
  question: { ar: 'هل لديك سائقو توصيل خاصون بك؟', en: 'Do you have your own delivery drivers?' },
  yes: { ar: 'نعم', en: 'Yes' },
  no: { ar: 'لا', en: 'No' },
  count: { ar: 'كم عدد سائقي التوصيل لديك؟', en: 'How many delivery drivers do you have?' },
  name: { ar: 'الاسم الكامل', en: 'Full name' },
  phone: { ar: 'رقم الهاتف', en: 'Phone' },
  email: { ar: 'البريد الإلكتروني', en: 'Email' },
  emailTaken: {
    ar: 'أدخلت هذا البريد لسائق آخر. لكل سائق بريده.',
    en: 'You entered this email for another driver. Each driver needs their own.',
  },
  settlement: {
    ar: 'كيف تريد تسوية أجور التوصيل مع سائقيك؟',
    en: 'How should delivery fees be settled for your own drivers?',
  },
  direct: { ar: 'مباشرة إلى السائق', en: 'Directly to driver' },
  directHint: {
    ar: 'رسوم التوصيل تُسجّل بالكامل كأرباح للسائق.',
    en: 'The full delivery fee is recorded as driver earnings.',
  },
  managed: { ar: 'يتولى المتجر التسوية', en: 'Managed by merchant' },
  managedHint: {
    ar: 'رسوم التوصيل تُضاف لمستحقات متجرك. تسوّي أجر السائق معه مباشرة.',
    en: 'Delivery fees belong to your store. You settle the driver’s compensation privately.',
  },
  invitation: {
    ar: 'ستدعو السائق من إدارة سائقي المتجر بعد اعتماد متجرك. يُكمل السائق حسابه بأمان؛ لا تحتاج إلى كلمة مروره.',
    en: 'After your store is approved, invite drivers from driver management. Each driver securely completes their own account. You never need their password.',
  },
  drivers: { ar: 'سائقو المتجر', en: 'Store drivers' },
  invite: { ar: 'إرسال دعوة', en: 'Send invitation' },
  save: { ar: 'حفظ وضع التسوية', en: 'Save settlement mode' },
  revoke: { ar: 'إيقاف الارتباط', en: 'End membership' },
  pending: { ar: 'بانتظار قبول الدعوة', en: 'Invitation pending' },
  active: { ar: 'مرتبط بالمتجر', en: 'Linked to store' },
  revoked: { ar: 'تم إيقاف الارتباط', en: 'Membership ended' },
  saved: { ar: 'تم الحفظ', en: 'Saved' },
  failed: { ar: 'تعذّر إتمام العملية. حاول مجددًا.', en: 'Unable to complete this action. Please try again.' },
  sent: { ar: 'تم إرسال الدعوة', en: 'Invitation sent' },
  notSent: {
    ar: 'حُفظت الدعوة، لكن تعذّر إرسال البريد. أعد إرسالها لاحقًا.',
    en: 'Invitation saved, but email delivery failed. Please send it again later.',
  },
  future: {
    ar: 'يسري التغيير على الإسنادات الجديدة فقط. تبقى تسويات المهام السابقة محفوظة.',
    en: 'Changes apply to new assignments only. Previous mission settlements stay unchanged.',
  },
});
