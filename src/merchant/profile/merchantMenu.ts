/*
 * Builds the list of links to the merchant's screens in the requested language. The fixed
 * `shortcuts` array holds what does not depend on the language, and `merchantMenu` adds a label
 * and a description to each entry by its key. A label comes from `labels` if the key is there, and
 * otherwise from the page title that belongs to the route. Keys therefore tie the tables together,
 * while routes also serve to look up titles.
 */
import type { Href } from 'expo-router';
import type { Language } from '@/core/market';
import type { IconName } from '@/ui/dialogs/premiumDialog';
import { copyByLanguage, knownText } from '@/ui/language/copyTable';
import { commerceColors } from '@/ui/widgets/commercePresentation';
import { merchantAccent, merchantSuccess, merchantWarning } from '../workspace/merchantColors';
import { merchantPageTitle } from '../workspace/merchantPages';

/**
 * One finished menu entry, with its texts already in the chosen language. The internal key is
 * taken off before an entry gets this shape.
 */
export type MerchantShortcut = {
  icon: IconName;
  /**
   * The intersection with `string` rules out the object form of an expo-router href.
   * `merchantMenu` needs that, because it calls `replace` on the route.
   */
  route: Href & string;
  label: string;
  description: string;
  tone: string;
};

/** Labels that are not the title of their screen. */
const labels = copyByLanguage({
  ratings: { ar: 'تقييمات المتجر', en: 'Store ratings' },
  legal: { ar: 'المعلومات والشؤون القانونية', en: 'Legal & information' },
});

/**
 * The keys of this table define which shortcuts can exist, since `Shortcut` derives its `key` type
 * from them. A new shortcut needs its description here first; a description without a shortcut
 * compiles but does not show up in the menu.
 */
const shortcutDescriptions = copyByLanguage({
  relationships: { ar: 'المستأجرون المرتبطون وطلبات الربط', en: 'Linked tenants and relationship requests' },
  orders: { ar: 'تابع الطلبات الحساسة ومسار التنفيذ بسرعة.', en: 'Track priority orders and execution flow quickly.' },
  catalog: { ar: 'تحكم بصري أوضح في المنتجات والفئات.', en: 'Sharper visual control over products and categories.' },
  settlements: {
    ar: 'راجع صافي المستحقات وحالة التسويات.',
    en: 'Review merchant balance and settlement status.',
  },
  notifications: {
    ar: 'تابع التنبيهات الحية وروابط الطلبات من نقطة واحدة.',
    en: 'Follow live alerts and order links from one place.',
  },
  drivers: { ar: 'الدعوات وتسوية أجور التوصيل', en: 'Invitations and delivery fee settlement' },
  tracking: {
    ar: 'راقب حالة التنفيذ، السائق، والإثبات التشغيلي بوضوح.',
    en: 'Monitor execution state, driver progress, and delivery proof.',
  },
  reports: {
    ar: 'راجع ملخصات الأداء والتفاصيل التشغيلية الحقيقية.',
    en: 'Review real performance summaries and operational details.',
  },
  analytics: {
    ar: 'راقب مؤشرات الأداء الأساسية من لوحة مركزة.',
    en: 'Watch the essential performance signals in one place.',
  },
  shamCash: {
    ar: 'دفعات العملاء عبر المحفظة ومستحقاتك منها.',
    en: 'What customers paid by wallet, and your payouts.',
  },
  promotions: {
    ar: 'أدر الحملات والعروض المباشرة دون تشويش.',
    en: 'Manage live campaigns and offer pressure cleanly.',
  },
  ratings: {
    ar: 'آراء العملاء المنشورة ومتوسط التقييم.',
    en: 'Published customer feedback and rating average.',
  },
  support: {
    ar: 'افتح التذاكر وراجع المتابعة بسرعة.',
    en: 'Open tickets and review follow-up fast.',
  },
  device: {
    ar: 'اربط جهازًا معتمدًا أو راجع وضع الكشك الآمن.',
    en: 'Enroll an approved device or review secure kiosk mode.',
  },
  legal: {
    ar: 'الخصوصية والشروط والحساب ومعلومات NOLTO Devid.',
    en: 'Privacy, terms, account and NOLTO Devid information.',
  },
});

/**
 * Takes the keys from the Arabic half of the table. A misspelt key in `shortcuts` is thus a type
 * error and not an entry without a description.
 */
type Shortcut = Pick<MerchantShortcut, 'icon' | 'route' | 'tone'> & { key: keyof typeof shortcutDescriptions.ar };

const { info } = commerceColors;
/**
 * The array order is the menu order, as `merchantMenu` maps it without sorting. For a title, the
 * first "/(merchant)" is cut from the route: "/(merchant)/orders" is looked up as "/orders". The
 * `legal` route has no such prefix and stays "/legal", but its label comes from `labels`, so that
 * title is not used. The same goes for `ratings`, where the entry in `labels` wins over the page
 * title.
 */
const shortcuts: Shortcut[] = [
  {
    key: 'relationships',
    icon: 'business-outline',
    route: '/(merchant)/tenant-relationships',
    tone: merchantAccent,
  },
  { key: 'orders', icon: 'receipt-outline', route: '/(merchant)/orders', tone: merchantAccent },
  { key: 'catalog', icon: 'storefront-outline', route: '/(merchant)/store', tone: info },
  { key: 'settlements', icon: 'wallet-outline', route: '/(merchant)/billing', tone: merchantAccent },
  { key: 'shamCash', icon: 'qr-code-outline', route: '/(merchant)/sham-cash', tone: info },
  { key: 'notifications', icon: 'notifications-outline', route: '/(merchant)/notifications', tone: merchantAccent },
  { key: 'drivers', icon: 'people-outline', route: '/(merchant)/own-drivers', tone: merchantAccent },
  { key: 'tracking', icon: 'navigate-outline', route: '/(merchant)/tracking', tone: merchantSuccess },
  { key: 'reports', icon: 'document-text-outline', route: '/(merchant)/reports', tone: merchantAccent },
  { key: 'analytics', icon: 'bar-chart-outline', route: '/(merchant)/analytics', tone: merchantAccent },
  { key: 'promotions', icon: 'pricetags-outline', route: '/(merchant)/promotions', tone: merchantSuccess },
  { key: 'ratings', icon: 'star-outline', route: '/(merchant)/ratings', tone: merchantWarning },
  { key: 'support', icon: 'help-circle-outline', route: '/(merchant)/merchant-support', tone: merchantAccent },
  { key: 'device', icon: 'tablet-portrait-outline', route: '/(merchant)/device-setup', tone: info },
  { key: 'legal', icon: 'information-circle-outline', route: '/legal', tone: info },
];

/** Links to the store's screens, the most used first. */
export const merchantMenu = (language: Language): MerchantShortcut[] =>
  shortcuts.map(({ key, ...shortcut }) => ({
    ...shortcut,
    label: knownText(labels[language], key) ?? merchantPageTitle(shortcut.route.replace('/(merchant)', ''), language),
    description: shortcutDescriptions[language][key],
  }));
