import { EmptyState } from '@/ui/controls/EmptyState';
import { useI18n } from '@/ui/language/I18nProvider';
import { openScreen } from '@/ui/openScreen';
import { useTheme } from '@/ui/theme/useTheme';
import { LinkNotice } from '@/ui/widgets/LinkNotice';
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
    <LinkNotice
      icon="location-outline"
      title={title}
      body={body}
      theme={theme}
      color={theme.tint}
      onPress={openAddress}
    />
  );
}
