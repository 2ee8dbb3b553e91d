import type { Language } from '@/core/market';

const en = {
  ok: 'OK',
  cancel: 'Cancel',
  genericTitle: 'Something went wrong',
  genericBody: 'We could not complete this action. Please try again.',
  network: 'Check your connection and try again.',
  forbidden: 'You do not have permission to complete this action.',
  session: 'Your session has expired. Please sign in again.',
  invalidState: 'This action is not available in the current order state.',
  busyDriver: 'You cannot switch to available while you have active deliveries.',
  logoutTitle: 'Sign out?',
  logoutBody: 'Are you sure you want to sign out of your account?',
  logoutConfirm: 'Sign out',
};

export const premiumDialogCopy: Record<Language, typeof en> = {
  ar: {
    ok: 'حسنًا',
    cancel: 'إلغاء',
    genericTitle: 'حدث خطأ',
    genericBody: 'تعذر إكمال هذا الإجراء. يرجى المحاولة مرة أخرى.',
    network: 'تحقق من اتصالك بالإنترنت ثم حاول مرة أخرى.',
    forbidden: 'ليست لديك صلاحية لتنفيذ هذا الإجراء.',
    session: 'انتهت صلاحية جلستك. يرجى تسجيل الدخول من جديد.',
    invalidState: 'هذا الإجراء غير متاح في الحالة الحالية للطلب.',
    busyDriver: 'لا يمكنك تغيير حالتك إلى متاح أثناء وجود مهام نشطة.',
    logoutTitle: 'تسجيل الخروج؟',
    logoutBody: 'هل أنت متأكد أنك تريد تسجيل الخروج من حسابك؟',
    logoutConfirm: 'تسجيل الخروج',
  },
  en,
};

/** Stand for a text in the language that is current when the dialog is drawn, not when it is raised. */
const placeholders = new Map<string, keyof typeof en>([
  ['__PREMIUM_LOGOUT_TITLE__', 'logoutTitle'],
  ['__PREMIUM_LOGOUT_BODY__', 'logoutBody'],
  ['__PREMIUM_LOGOUT_CONFIRM__', 'logoutConfirm'],
  ['__PREMIUM_CANCEL__', 'cancel'],
]);

export function resolveLocalizedValue(value: string | undefined, language: Language): string {
  const key = placeholders.get(value ?? '');
  return key ? premiumDialogCopy[language][key] : (value ?? '');
}
