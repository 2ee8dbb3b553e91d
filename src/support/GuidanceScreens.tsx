/*
 * Shows two pages of fixed advice for support agents, each with a title and three cards. One
 * layout serves both: it takes a table of texts, picks the user's language from it and fills the
 * cards. The pages differ only in their table and in whether the cards carry an icon. Nothing is
 * loaded from a server.
 */
import Ionicons from '@expo/vector-icons/Ionicons';
import { Card } from '@/ui/controls/Card';
import type { IconName } from '@/ui/dialogs/premiumDialog';
import { copyByLanguage } from '@/ui/language/copyTable';
import { useI18n } from '@/ui/language/I18nProvider';
import { Page } from '@/ui/page/Page';
import { useTheme } from '@/ui/theme/useTheme';

/**
 * The shape of this table is the pattern for every page of this kind. A further card needs a new
 * pair of keys here and in the other table, and a Card in the layout that reads them.
 */
const knowledge = copyByLanguage({
  title: { ar: 'قاعدة المعرفة', en: 'Knowledge base' },
  first: { ar: 'الطلبات العاجلة', en: 'Urgent requests' },
  firstBody: {
    ar: 'تحقق من الأولوية ووقت الاستجابة والمسؤول عن التذكرة قبل الرد.',
    en: 'Check the priority, response time and assigned owner before replying.',
  },
  second: { ar: 'حماية بيانات العملاء', en: 'Customer data protection' },
  secondBody: {
    ar: 'احمِ المعلومات الشخصية وشارك فقط ما يلزم لمعالجة التذكرة.',
    en: 'Protect personal information and share only what is needed to resolve the ticket.',
  },
  third: { ar: 'إرشادات الدعم', en: 'Support guidance' },
  thirdBody: {
    ar: 'استخدم هذه الإرشادات عند مراجعة التذاكر والرد عليها.',
    en: 'Use these guidelines while reviewing and responding to tickets.',
  },
});

/**
 * Typed after the first table, so that the compiler reports a missing or misspelled key before the
 * layout would show an empty card.
 */
const settings: typeof knowledge = copyByLanguage({
  title: { ar: 'الإعدادات', en: 'Settings' },
  first: { ar: 'الإشعارات', en: 'Notifications' },
  firstBody: {
    ar: 'اختر كيفية استلام تحديثات التذاكر على حساب الدعم.',
    en: 'Choose how ticket updates reach this support account.',
  },
  second: { ar: 'التصعيدات', en: 'Escalations' },
  secondBody: {
    ar: 'راجع التذاكر المصعّدة وتابع أحدث حالاتها.',
    en: 'Review escalated tickets and follow their latest status.',
  },
  third: { ar: 'إعدادات الدعم', en: 'Support settings' },
  thirdBody: {
    ar: 'أدر تفضيلات الدعم وصلاحيات الوصول إلى حسابك.',
    en: 'Manage your support preferences and account access.',
  },
});

function Guidance({ texts, icon }: { texts: typeof knowledge; icon?: IconName }) {
  // The tables hold both languages, and one is picked at each render instead of once when the
  // module loads. A change of language therefore needs no new table.
  const text = texts[useI18n().language];
  const { theme } = useTheme();
  // Without an icon this is undefined, and the cards get no action. Otherwise all three share the
  // same element.
  const action = icon && <Ionicons name={icon} size={22} color={theme.tint} />;
  return (
    <Page title={text.title} home="/support/profile">
      <Card title={text.first} subtitle={text.firstBody} action={action} />
      <Card title={text.second} subtitle={text.secondBody} action={action} />
      <Card title={text.third} subtitle={text.thirdBody} action={action} />
    </Page>
  );
}

/**
 * Each screen binds the layout to its table and so takes no props itself.
 */
export const SupportKbScreen = () => <Guidance texts={knowledge} icon="book-outline" />;
export const SupportSettingsScreen = () => <Guidance texts={settings} />;
