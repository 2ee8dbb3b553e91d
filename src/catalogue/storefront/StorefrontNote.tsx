import Ionicons from '@expo/vector-icons/Ionicons';
import { StyleSheet, View } from 'react-native';
import { openAddress, useIsAddressMissing } from '@/checkout/address/AddressFirst';
import { addressFirstCopy } from '@/checkout/address/addressFirst.copy';
import { Text } from '@/ui/controls/Text';
import { useI18n } from '@/ui/language/I18nProvider';
import { commerceBrand } from '@/ui/theme/commerceTokens';
import { font } from '@/ui/theme/fonts';
import { useTheme } from '@/ui/theme/useTheme';
import { ActionPressable } from '@/ui/widgets/ActionPressable';

/** Says above the products why none can be ordered now. */
export function StorefrontNote({ text }: { text: string }) {
  const { language } = useI18n();
  const { theme } = useTheme();
  const isAddressMissing = useIsAddressMissing();
  return (
    <View style={[styles.note, { backgroundColor: theme.card, borderColor: theme.cardBorder }]}>
      <Ionicons name="alert-circle-outline" size={20} color={commerceBrand.error} />
      <Text style={[styles.text, { color: theme.text }]}>{text}</Text>
      {isAddressMissing && (
        <ActionPressable label={addressFirstCopy[language].title} onPress={openAddress} style={styles.way}>
          <Ionicons name="location-outline" size={22} color={theme.tint} />
        </ActionPressable>
      )}
    </View>
  );
}

const styles = StyleSheet.create({
  note: {
    flexDirection: 'row',
    alignItems: 'center',
    gap: 10,
    marginHorizontal: 14,
    padding: 12,
    borderWidth: 1,
    borderRadius: 18,
  },
  way: { alignItems: 'center', justifyContent: 'center' },
  text: { ...font.medium, flex: 1, fontSize: 13, lineHeight: 21 },
});
