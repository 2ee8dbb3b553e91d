/*
 * Tells the user, in the current language, that the address leads to no screen, and offers a
 * button that opens "/".
 */
import { StatusBar } from '@/platform/StatusBar';
import { Button } from '@/ui/controls/Button';
import { copyByLanguage } from '@/ui/language/copyTable';
import { useI18n } from '@/ui/language/I18nProvider';
import { openScreen } from '@/ui/openScreen';
import { Page } from '@/ui/page/Page';
import { useTheme } from '@/ui/theme/useTheme';

const copy = copyByLanguage({
  title: { ar: 'عذرًا!', en: 'Oops!' },
  message: { ar: 'هذه الصفحة غير موجودة.', en: "This screen doesn't exist." },
  home: { ar: 'العودة إلى الصفحة الرئيسية', en: 'Go to home screen!' },
});

export function NotFoundScreen() {
  const { isDark } = useTheme();
  // Picked again on every render, so the title, message and button change together when the
  // language does.
  const text = copy[useI18n().language];
  return (
    <Page title={text.title} subtitle={text.message} width="form">
      <StatusBar style={isDark ? 'light' : 'dark'} />
      <Button label={text.home} onPress={() => openScreen('/')} />
    </Page>
  );
}
