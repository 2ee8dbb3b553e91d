import Ionicons from '@expo/vector-icons/Ionicons';
import { StyleSheet } from 'react-native';
import { copyText } from '@/platform/clipboard';
import { Text } from '@/ui/controls/Text';
import { premiumToast } from '@/ui/dialogs/premiumDialog';
import { useCodUI } from '@/ui/kits/cod/useCodUI';
import { inOwnDirection, localeText } from '@/ui/locale/locale';
import { font } from '@/ui/theme/fonts';
import { ActionPressable } from '@/ui/widgets/ActionPressable';
import { paymentCopy } from './payment.copy';

/**
 * What has to be entered in the wallet's own app. A touch copies it: marked by hand, it would take along the signs that
 * keep it in order inside Arabic.
 */
export function CopyableValue({ value, action }: { value: string; action: 'copyAccountNumber' | 'copyReference' }) {
  const { palette, language } = useCodUI();

  async function copy(): Promise<void> {
    try {
      await copyText(value);
      premiumToast(paymentCopy('copied', language));
    } catch {
      premiumToast(paymentCopy('copyingFailed', language), 'error');
    }
  }

  return (
    <ActionPressable
      label={`${paymentCopy(action, language)}: ${value}`}
      onPress={copy}
      style={[styles.box, { backgroundColor: palette.soft, borderColor: palette.border }]}
    >
      <Text style={[localeText(language), styles.value, { color: palette.text }]}>{inOwnDirection(value)}</Text>
      <Ionicons name="copy-outline" size={20} color={palette.blue} />
    </ActionPressable>
  );
}

const styles = StyleSheet.create({
  box: {
    minHeight: 52,
    flexDirection: 'row',
    alignItems: 'center',
    gap: 12,
    paddingHorizontal: 14,
    paddingVertical: 8,
    borderRadius: 14,
    borderWidth: 1,
  },
  value: { ...font.bold, flex: 1, fontSize: 17, lineHeight: 27 },
});
