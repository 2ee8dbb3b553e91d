import { StyleSheet } from 'react-native';
import { merchantKiosk } from '@/platform/merchantKiosk';
import { Button, type ButtonProps } from '@/ui/controls/Button';
import { premiumAlert } from '@/ui/dialogs/premiumDialog';
import { copyByLanguage } from '@/ui/language/copyTable';
import { useI18n } from '@/ui/language/I18nProvider';
import { useIsStoreTablet } from './useIsStoreTablet';

const copy = copyByLanguage({
  choose: { ar: 'اختيار شبكة Wi-Fi', en: 'Choose a Wi-Fi network' },
  failed: { ar: 'تعذّر فتح إعدادات Wi-Fi على هذا الجهاز.', en: 'This device could not open its Wi-Fi settings.' },
});

/**
 * Button that opens the Wi-Fi settings, shown only on a store's tablet. In kiosk mode the tablet hides its settings,
 * and without a network nobody can help it: the server also checks the PIN that ends the kiosk mode.
 */
export function ChooseNetwork({ look }: Pick<ButtonProps, 'look'>) {
  const { language } = useI18n();
  const { choose, failed } = copy[language];
  const isTablet = useIsStoreTablet();
  if (!isTablet || !merchantKiosk?.openWifi) return null;

  async function open() {
    try {
      await merchantKiosk?.openWifi?.();
    } catch {
      premiumAlert(choose, failed, undefined, { variant: 'error' });
    }
  }
  return (
    <Button kind="secondary" icon="wifi-outline" label={choose} onPress={open} style={styles.button} look={look} />
  );
}

const styles = StyleSheet.create({ button: { alignSelf: 'stretch' } });
