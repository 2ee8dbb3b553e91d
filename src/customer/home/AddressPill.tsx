/*
 * Shows where the customer's orders are delivered, as a button to the screen of the delivery
 * address. One read of the saved location decides the text: the address, an invitation to add one,
 * a failure, or a skeleton while nothing is known yet. The button works in all of these states, so
 * an address can be entered even if reading it failed.
 */
import Ionicons from '@expo/vector-icons/Ionicons';
import { StyleSheet, View } from 'react-native';
import { useCustomerSavedLocation } from '@/checkout/addresses.queries';
import { hasFailed } from '@/core/queryCache';
import { Text } from '@/ui/controls/Text';
import { localeView } from '@/ui/locale/locale';
import { openScreen } from '@/ui/openScreen';
import { borderRadius } from '@/ui/theme/commerceTokens';
import { font } from '@/ui/theme/fonts';
import { ActionPressable } from '@/ui/widgets/ActionPressable';
import { Skeleton } from '@/ui/widgets/Skeleton';
import { useHomeLook } from './homeLook';

export function AddressPill() {
  const { language, marketCopy, palette, isTablet } = useHomeLook();
  const location = useCustomerSavedLocation();
  const { hasValidAddress, deliveryAddress } = location.data ?? {};
  // Stays undefined until there is data, which keeps "not read yet" apart from "no address". An
  // answer with `hasValidAddress` but an empty address still gets the invitation.
  const known = location.data && ((hasValidAddress && deliveryAddress) || marketCopy.addressValue);
  // The failure is asked for first, so its text wins over `known`.
  const address = hasFailed(location) ? marketCopy.addressFailed : known;

  return (
    <ActionPressable
      label={address ? `${marketCopy.addressLabel}: ${address}` : marketCopy.addressLabel}
      onPress={() => openScreen('/(customer)/delivery-address')}
      style={[
        styles.pill,
        // On phones the address has a line of its own.
        isTablet && styles.besideOthers,
        localeView(language),
        { backgroundColor: palette.cardElevated, borderColor: palette.border },
      ]}
    >
      <Ionicons name="location" size={16} color={palette.cyan} />
      <View style={styles.texts}>
        <Text numberOfLines={1} style={[styles.label, { color: palette.muted }]}>
          {marketCopy.addressLabel}
        </Text>
        {address ? (
          <Text numberOfLines={1} style={[styles.address, { color: palette.text }]}>
            {address}
          </Text>
        ) : (
          <Skeleton height={12} style={styles.pending} />
        )}
      </View>
      <Ionicons name="chevron-down" size={14} color={palette.muted} />
    </ActionPressable>
  );
}

/**
 * `pending` gives the skeleton 4 + 12 + 4 = 20 points, the line height of `address`, so the texts
 * don't move when the address arrives.
 */
const styles = StyleSheet.create({
  besideOthers: { flex: 1 },
  pill: {
    minHeight: 56,
    flexDirection: 'row',
    alignItems: 'center',
    gap: 4,
    paddingHorizontal: 9,
    borderWidth: 1,
    borderRadius: borderRadius.full,
  },
  texts: { flex: 1 },
  label: { ...font.regular, fontSize: 11, lineHeight: 18 },
  address: { ...font.semibold, fontSize: 12, lineHeight: 20 },
  pending: { marginVertical: 4 },
});
