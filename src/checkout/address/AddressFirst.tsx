import Ionicons from '@expo/vector-icons/Ionicons';
import { StyleSheet, View } from 'react-native';
import { EmptyState } from '@/ui/controls/EmptyState';
import { Text } from '@/ui/controls/Text';
import { useI18n } from '@/ui/language/I18nProvider';
import { localeChevron, localeText } from '@/ui/locale/locale';
import { openScreen } from '@/ui/openScreen';
import { borderRadius, spacing } from '@/ui/theme/commerceTokens';
import { font } from '@/ui/theme/fonts';
import { useTheme } from '@/ui/theme/useTheme';
import { ActionPressable } from '@/ui/widgets/ActionPressable';
import { useCustomerSavedLocation } from '../addresses.queries';
import { addressFirstCopy } from './addressFirst.copy';

/** Whether the customer has no delivery address yet. Lists of stores and offers may be empty for that reason alone. */
export function useIsAddressMissing(): boolean {
  return useCustomerSavedLocation().data?.hasValidAddress === false;
}

export const openAddress = () => openScreen('/(customer)/delivery-address');

/** Shown in place of an empty list while the customer has no delivery address. */
export function AddressFirst() {
  const { language } = useI18n();
  const { title, body } = addressFirstCopy[language];
  return (
    <EmptyState icon="location-outline" title={title} body={body} action={{ label: title, onPress: openAddress }} />
  );
}

/**
 * Notice above stores that are all unavailable because the customer has no address. A press opens the address screen.
 */
export function AddressFirstNotice() {
  const { language } = useI18n();
  const { theme } = useTheme();
  const { title, body } = addressFirstCopy[language];
  return (
    <ActionPressable
      label={`${title}. ${body}`}
      onPress={openAddress}
      style={[styles.notice, { backgroundColor: theme.card, borderColor: theme.tint }]}
    >
      <Ionicons name="location-outline" size={24} color={theme.tint} />
      <View style={styles.texts}>
        <Text style={[localeText(language), styles.title, { color: theme.text }]}>{title}</Text>
        <Text style={[localeText(language), styles.body, { color: theme.textSecondary }]}>{body}</Text>
      </View>
      <Ionicons name={localeChevron(language)} size={18} color={theme.tint} />
    </ActionPressable>
  );
}

const styles = StyleSheet.create({
  notice: {
    flexDirection: 'row',
    alignItems: 'center',
    gap: spacing.md,
    padding: spacing.md,
    borderWidth: 1,
    borderRadius: borderRadius.lg,
  },
  texts: { flex: 1 },
  title: { ...font.semibold, fontSize: 15, lineHeight: 24 },
  body: { ...font.regular, fontSize: 13, lineHeight: 21 },
});
