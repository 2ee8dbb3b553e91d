/*
 * Holds the Arabic and English texts of the profile, written with both languages side by side for
 * each text. The table is read the other way round, language first and then text, as in
 * screenCopy[language].savedAddress.
 */
import { copyByLanguage } from '@/ui/language/copyTable';

/**
 * The address card puts addAddress, addressLoading or addressFailed where the address would stand,
 * directly below savedAddress, so each has to make sense there and within the spoken label as
 * well.
 */
export const screenCopy = copyByLanguage({
  title: { ar: 'الملف الشخصي', en: 'Profile' },
  subtitle: {
    ar: 'إدارة اللغة والمظهر والوصول السريع إلى الطلبات والإشعارات والدعم.',
    en: 'Manage your language, theme, and useful shortcuts.',
  },

  currentTheme: { ar: 'المظهر الحالي', en: 'Current theme' },
  systemDark: { ar: 'النظام: داكن', en: 'System: dark' },
  systemLight: { ar: 'النظام: فاتح', en: 'System: light' },

  savedAddress: { ar: 'عنوان التوصيل المحفوظ', en: 'Saved delivery address' },
  addAddress: { ar: 'أضف عنوان التوصيل', en: 'Add a delivery address' },
  addressLoading: { ar: 'جارٍ تحميل العنوان…', en: 'Loading the address…' },
  addressFailed: { ar: 'تعذّر تحميل العنوان', en: 'Unable to load the address' },
  manageAddresses: { ar: 'إدارة العناوين', en: 'Manage addresses' },

  language: { ar: 'اللغة', en: 'Language' },
  chooseTheme: { ar: 'اختيار المظهر', en: 'Choose theme' },
  system: { ar: 'النظام', en: 'System' },
  light: { ar: 'فاتح', en: 'Light' },
  dark: { ar: 'داكن', en: 'Dark' },

  quickActions: { ar: 'اختصاراتك', en: 'Your shortcuts' },
  shamCash: { ar: 'شام كاش · سجل الدفعات', en: 'Sham Cash · payment history' },
  deliveryAddress: { ar: 'عنوان التوصيل', en: 'Delivery address' },
  support: { ar: 'الدعم', en: 'Support' },
  legal: { ar: 'المعلومات والشؤون القانونية', en: 'Legal & information' },
});
