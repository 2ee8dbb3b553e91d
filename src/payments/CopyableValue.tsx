import Ionicons from '@expo/vector-icons/Ionicons';
import { StyleSheet } from 'react-native';
import { copyText } from '@/platform/clipboard';
import { Text } from '@/ui/controls/Text';
import { premiumToast } from '@/ui/dialogs/premiumDialog';
import { useCodUI } from '@/ui/kits/cod/useCodUI';
import { inOwnDirection } from '@/ui/locale/locale';
import { font } from '@/ui/theme/fonts';
import { ActionPressable } from '@/ui/widgets/ActionPressable';
import { paymentCopy } from './payment.copy';

type CopyableValueProps = { value: string; action: 'copyAccountNumber' | 'copyReference' | 'copySecret' };

/**
 * A number or reference to be entered in the wallet's own app. A press copies it: text that is selected by hand would
 * contain the invisible signs that keep it in order on an Arabic screen.
 */
export function CopyableValue({ value, action }: CopyableValueProps) {
  const { palette, language } = useCodUI();

  async function copy(): Promise<void> {
    try {
      await copyText(value, action === 'copySecret');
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
      <Text style={[styles.value, { color: palette.text }]}>{inOwnDirection(value)}</Text>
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
  value: { ...font.bold, flex: 1, minWidth: 0, fontSize: 17, lineHeight: 27 },
});
