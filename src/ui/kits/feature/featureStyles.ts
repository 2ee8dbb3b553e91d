/*
 * Holds the sizes and the wording that the parts of this kit share. The styles set no colours,
 * because those depend on the theme and are added by the components at render. The texts form one
 * table, from which a component takes the part for its language.
 */
import { StyleSheet } from 'react-native';
import { copyByLanguage } from '../../language/copyTable';
import { font } from '../../theme/fonts';

/** Styles of this kit, also for screens that add parts of their own. */
export const ui = StyleSheet.create({
  card: { gap: 16, padding: 20, borderWidth: 1, borderRadius: 26 },
  icon: { width: 46, height: 46, alignItems: 'center', justifyContent: 'center', borderRadius: 17 },
  title: { ...font.bold, fontSize: 24, lineHeight: 35 },
  subtitle: { ...font.bold, fontSize: 17, lineHeight: 27 },
  body: { ...font.regular, fontSize: 13, lineHeight: 23 },
});

/**
 * Entries are written with both languages side by side but read by language first:
 * featureCopy.en.retry is 'Retry'. byMerchant and toDriver are titles, each with a note that
 * explains it, and recorded and current tell which assignments the mode applies to. The kit's
 * tests compare several English texts letter for letter, so a new wording here has to be repeated
 * there.
 */
export const featureCopy = copyByLanguage({
  loading: { ar: 'جارٍ تحميل البيانات…', en: 'Loading…' },
  failed: { ar: 'تعذّر تحميل البيانات', en: 'Unable to load data' },
  retry: { ar: 'إعادة المحاولة', en: 'Retry' },
  byMerchant: { ar: 'تسوية المتجر', en: 'Managed by merchant' },
  byMerchantNote: {
    ar: 'يسوّي المتجر أجر السائق معه مباشرة. رسوم هذا التوصيل ليست أرباحًا للسائق على المنصة.',
    en: 'The merchant settles driver compensation directly. These delivery fees are not platform earnings for the driver.',
  },
  toDriver: { ar: 'مباشرة إلى السائق', en: 'Directly to driver' },
  toDriverNote: {
    ar: 'تُسجّل رسوم التوصيل المستحقة كأرباح للسائق وفق تسوية الطلب.',
    en: 'Eligible delivery fees are recorded as driver earnings according to the order settlement.',
  },
  recorded: {
    ar: 'هذا النموذج محفوظ عند إسناد الطلب.',
    en: 'This model was recorded when the order was assigned.',
  },
  current: {
    ar: 'الوضع الحالي للإسنادات الجديدة؛ تسويات الطلبات السابقة محفوظة.',
    en: 'Current model for new assignments. Previous settlements remain unchanged.',
  },
});
