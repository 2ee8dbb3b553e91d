import { EmptyState } from '@/ui/controls/EmptyState';
import { useI18n } from '@/ui/language/I18nProvider';
import { openScreen } from '@/ui/openScreen';
import { useCustomerSavedLocation } from '../addresses.queries';
import { addressFirstCopy } from './addressFirst.copy';

/** Nobody delivers to somebody without an address, so an empty list says nothing of what there is. */
export function useIsAddressMissing(): boolean {
  return useCustomerSavedLocation().data?.hasValidAddress === false;
}

export const openAddress = () => openScreen('/(customer)/delivery-address');

/** In the place of an empty list of what can be delivered. */
export function AddressFirst() {
  const { language } = useI18n();
  const { title, body } = addressFirstCopy[language];
  return (
    <EmptyState icon="location-outline" title={title} body={body} action={{ label: title, onPress: openAddress }} />
  );
}
