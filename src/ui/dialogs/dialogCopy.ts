/*
 * Holds the built-in dialog texts in both languages and turns placeholder strings into them.
 * Callers that know the language read the table directly, while a request raised without one
 * carries a placeholder that the dialog card resolves as it draws.
 */
import type { Language } from '@/core/market';
import { copyByLanguage } from '../language/copyTable';

/**
 * Written by key and then language, but read the other way round, as in
 * premiumDialogCopy.en.cancel.
 */
export const premiumDialogCopy = copyByLanguage({
  ok: { ar: 'حسنًا', en: 'OK' },
  cancel: { ar: 'إلغاء', en: 'Cancel' },
  openSettings: { ar: 'فتح الإعدادات', en: 'Open settings' },
  genericTitle: { ar: 'حدث خطأ', en: 'Something went wrong' },
  genericBody: {
    ar: 'تعذر إكمال هذا الإجراء. يرجى المحاولة مرة أخرى.',
    en: 'We could not complete this action. Please try again.',
  },
  network: { ar: 'تحقق من اتصالك بالإنترنت ثم حاول مرة أخرى.', en: 'Check your connection and try again.' },
  forbidden: { ar: 'ليست لديك صلاحية لتنفيذ هذا الإجراء.', en: 'You do not have permission to complete this action.' },
  session: {
    ar: 'انتهت صلاحية جلستك. يرجى تسجيل الدخول من جديد.',
    en: 'Your session has expired. Please sign in again.',
  },
  invalidState: {
    ar: 'هذا الإجراء غير متاح في الحالة الحالية للطلب.',
    en: 'This action is not available in the current order state.',
  },
  busyDriver: {
    ar: 'لا يمكنك تغيير حالتك إلى متاح أثناء وجود مهام نشطة.',
    en: 'You cannot switch to available while you have active deliveries.',
  },
  logoutTitle: { ar: 'تسجيل الخروج؟', en: 'Sign out?' },
  logoutBody: {
    ar: 'هل أنت متأكد أنك تريد تسجيل الخروج من حسابك؟',
    en: 'Are you sure you want to sign out of your account?',
  },
  logoutConfirm: { ar: 'تسجيل الخروج', en: 'Sign out' },
});

/**
 * Placeholders for texts. A dialog is translated when it is drawn, not when it is raised, so it follows a change of
 * language.
 */
const placeholders = new Map<string, keyof typeof premiumDialogCopy.en>([
  ['__PREMIUM_LOGOUT_TITLE__', 'logoutTitle'],
  ['__PREMIUM_LOGOUT_BODY__', 'logoutBody'],
  ['__PREMIUM_LOGOUT_CONFIRM__', 'logoutConfirm'],
  ['__PREMIUM_CANCEL__', 'cancel'],
]);

/**
 * A text that is no placeholder comes back unchanged, so names and amounts written by a caller are
 * left alone. Undefined gives an empty string. With English, '__PREMIUM_CANCEL__' finds the key
 * cancel and gives "Cancel".
 */
export function resolveLocalizedValue(value: string | undefined, language: Language): string {
  const key = placeholders.get(value ?? '');
  return key ? premiumDialogCopy[language][key] : (value ?? '');
}
