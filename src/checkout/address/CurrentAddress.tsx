/*
 * Shows where an order would go, above one button whose task depends on whether the form is open.
 * Everything on view comes from the form that the parent passes in, so a change to that form
 * appears here without another request. While the form is closed, the button opens it; while it is
 * open, the same button asks the device for its position and shows a spinner until that has been
 * read.
 */
import Ionicons from '@expo/vector-icons/Ionicons';
import { ActivityIndicator, StyleSheet, View } from 'react-native';
import { Text } from '@/ui/controls/Text';
import { useV2Look } from '@/ui/kits/v2/useV2Look';
import { V2Section } from '@/ui/kits/v2/V2Section';
import { font } from '@/ui/theme/fonts';
import { ActionPressable } from '@/ui/widgets/ActionPressable';
import { RadioMark } from './AddressBook';
import { deliveryAddressCopy } from './deliveryAddress.copy';
import type { useAddressForm } from './useAddressForm';
import type { useCurrentPosition } from './useCurrentPosition';

type CurrentAddressProps = {
  address: ReturnType<typeof useAddressForm>;
  position: ReturnType<typeof useCurrentPosition>;
  disabled: boolean;
};

/**
 * Summary of the delivery address with a button to edit it. During editing, the button fills the form from the device's
 * position.
 */
export function CurrentAddress({ address, position, disabled }: CurrentAddressProps) {
  const { language, palette } = useV2Look();
  const copy = deliveryAddressCopy[language];
  const { form, isLoading, isOpen, open } = address;
  // Empty parts leave no gap: the street "New Street" with number "14", no postal code and the
  // city "دمشق" gives "New Street 14 دمشق". An empty summary means that there is no address, which
  // hides the card and turns "edit" into "add" on the button.
  const summary = [form.street, form.houseNumber, form.zipCode, form.cityName].filter(Boolean).join(' ');
  // `as const` keeps the icon names as literals, which the typed `name` of Ionicons needs.
  const way = isOpen
    ? ({ label: copy.useLocation, icon: 'locate-outline', onPress: position.ask } as const)
    : ({ label: summary ? copy.editAddress : copy.addAddress, icon: 'add', onPress: open } as const);

  // Card and button both wait for loading to end, since until then an empty summary would not mean
  // a missing address. The card also goes while the form is open, as it would repeat half-typed
  // text as the saved address.
  return (
    <V2Section title={copy.where}>
      {isLoading && <ActivityIndicator color={palette.blue} style={styles.loading} />}
      {!isLoading && !isOpen && summary !== '' && (
        <View style={[styles.card, { borderColor: palette.blue }]}>
          <View style={styles.texts}>
            <Text style={[styles.title, { color: palette.text }]}>{copy.saved}</Text>
            <Text numberOfLines={3} style={[styles.summary, { color: palette.muted }]}>
              {summary}
            </Text>
          </View>
          <RadioMark isOn />
        </View>
      )}
      {!isLoading && (
        <ActionPressable
          label={way.label}
          disabled={disabled}
          busy={position.isReading}
          onPress={way.onPress}
          style={[styles.way, { borderColor: palette.blue }]}
          blockedStyle={styles.blocked}
        >
          {position.isReading ? (
            <ActivityIndicator size="small" color={palette.blue} />
          ) : (
            <Ionicons name={way.icon} size={20} color={palette.blue} />
          )}
          <Text style={[styles.wayLabel, { color: palette.blue }]}>{way.label}</Text>
        </ActionPressable>
      )}
    </V2Section>
  );
}

const styles = StyleSheet.create({
  loading: { marginVertical: 20 },
  card: {
    flexDirection: 'row',
    alignItems: 'center',
    gap: 12,
    marginBottom: 12,
    padding: 14,
    borderWidth: 1,
    borderRadius: 16,
  },
  texts: { flex: 1 },
  title: { ...font.bold, fontSize: 14, lineHeight: 22 },
  summary: { ...font.regular, fontSize: 14, lineHeight: 24 },
  way: {
    minHeight: 48,
    flexDirection: 'row',
    alignItems: 'center',
    justifyContent: 'center',
    gap: 8,
    paddingHorizontal: 14,
    paddingVertical: 8,
    borderWidth: 1,
    borderStyle: 'dashed',
    borderRadius: 16,
  },
  wayLabel: { ...font.semibold, flexShrink: 1, fontSize: 14, lineHeight: 22, textAlign: 'center' },
  blocked: { opacity: 0.5 },
});
