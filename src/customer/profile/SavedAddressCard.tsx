/*
 * Shows the customer's saved delivery address on a card that as a whole is a button to the address
 * screen. One read of the saved location feeds the address line and the line of place names, and
 * the state of that read chooses the text while there is no location. The button's label joins the
 * same texts as the visible lines, so that a screen reader tells what the card shows.
 */
import { StyleSheet } from 'react-native';
import { addressGeoName } from '@/business/orders/addressNames';
import { useCustomerSavedLocation } from '@/checkout/addresses.queries';
import { hasFailed } from '@/core/queryCache';
import { Text } from '@/ui/controls/Text';
import { useI18n } from '@/ui/language/I18nProvider';
import { openScreen } from '@/ui/openScreen';
import { font } from '@/ui/theme/fonts';
import { useTheme } from '@/ui/theme/useTheme';
import { ActionPressable } from '@/ui/widgets/ActionPressable';
import { screenCopy } from './profile.copy';
import { useCardStyle } from './useCardStyle';

export function SavedAddressCard() {
  const { language } = useI18n();
  const { theme } = useTheme();
  const read = useCustomerSavedLocation();
  const { data: location } = read;
  const card = useCardStyle();
  const copy = screenCopy[language];

  const unread = hasFailed(read) ? copy.addressFailed : copy.addressLoading;
  // A location that was read wins, even if a later read failed. One without address text invites
  // to add an address, and without a location the line says whether the read failed or is still
  // under way.
  const address = location ? location.deliveryAddress || copy.addAddress : unread;
  const names = location?.address?.geography?.names;
  // Runs from the wide to the narrow. Empty names are dropped before joining, so two names left
  // give "A · B", and none gives '', which hides the line.
  const places = [names?.place, names?.area, names?.street]
    .map((name) => addressGeoName(name, language))
    .filter(Boolean)
    .join(' · ');

  return (
    <ActionPressable
      label={[copy.savedAddress, address, places, copy.manageAddresses].filter(Boolean).join('. ')}
      onPress={() => openScreen('/(customer)/delivery-address')}
      style={[card, styles.card]}
    >
      <Text style={[styles.title, { color: theme.text }]}>{copy.savedAddress}</Text>
      <Text style={[styles.address, { color: theme.text }]}>{address}</Text>
      {places !== '' && <Text style={[styles.places, { color: theme.textSecondary }]}>{places}</Text>}
      <Text style={[styles.manage, { color: theme.tint }]}>{copy.manageAddresses}</Text>
    </ActionPressable>
  );
}

const styles = StyleSheet.create({
  card: { gap: 4 },
  title: { ...font.bold, fontSize: 15, lineHeight: 24 },
  address: { ...font.regular, fontSize: 14, lineHeight: 23 },
  places: { ...font.regular, fontSize: 12, lineHeight: 20 },
  manage: { ...font.semibold, marginTop: 4, fontSize: 14, lineHeight: 22 },
});
