/*
 * Lists the saved addresses as a radio group, with a button below it to add another. AddressBook
 * holds no selection itself: it compares each entry with the id in the form it is given, and
 * passes a press on to that form's `select`. Entry builds the lines on view and the spoken label
 * from the same parts, so both tell the same about an address. RadioMark is shared with the
 * summary of the current address.
 */
import Ionicons from '@expo/vector-icons/Ionicons';
import { StyleSheet, View } from 'react-native';
import { GeoButton } from '@/accounts/geography/kit/GeoButton';
import { addressGeoName } from '@/business/orders/addressNames';
import { Text } from '@/ui/controls/Text';
import { useV2Look } from '@/ui/kits/v2/useV2Look';
import { V2Section } from '@/ui/kits/v2/V2Section';
import { font } from '@/ui/theme/fonts';
import { ActionPressable } from '@/ui/widgets/ActionPressable';
import type { CustomerSavedAddress } from '../addresses';
import { deliveryAddressCopy } from './deliveryAddress.copy';
import type { useAddressForm } from './useAddressForm';

type AddressBookProps = {
  address: ReturnType<typeof useAddressForm>;
  onAdd: () => void;
  disabled: boolean;
};

export function AddressBook({ address, onAdd, disabled }: AddressBookProps) {
  const { language } = useV2Look();
  const copy = deliveryAddressCopy[language];
  return (
    <V2Section title={copy.book}>
      <View role="radiogroup" aria-label={copy.book} style={styles.entries}>
        {address.entries.map((entry) => (
          <Entry
            key={entry.id}
            entry={entry}
            isChosen={entry.id === address.form.savedAddressId}
            disabled={disabled}
            onPress={() => address.select(entry)}
          />
        ))}
      </View>
      <GeoButton icon="add" label={copy.addAddress} disabled={disabled} onPress={onAdd} />
    </V2Section>
  );
}

type EntryProps = {
  entry: CustomerSavedAddress;
  isChosen: boolean;
  disabled: boolean;
  /**
   * Left open because the press simply returns whatever `address.select` returns.
   */
  onPress: () => unknown;
};

function Entry({ entry, isChosen, disabled, onPress }: EntryProps) {
  const { language, palette } = useV2Look();
  const copy = deliveryAddressCopy[language];
  // An address may come without a geography. The empty object then makes all names undefined, and
  // the fallbacks below apply.
  const { names } = entry.geography ?? {};
  // Trimming takes away the space that an empty house number would leave at the end.
  const door = `${entry.street} ${entry.houseNumber}`.trim();
  // Many houses have no number, and only the details tell two homes in one street apart.
  const details = entry.addressLine2.trim();
  // Only the place has a fallback, the city of the entry. Empty names are dropped before joining:
  // with a place and a street but no area, the line reads "Damascus · Palm Street", with a single
  // dot between them.
  const places = [
    addressGeoName(names?.place, language) || entry.city,
    addressGeoName(names?.area, language),
    addressGeoName(names?.street, language),
  ].filter(Boolean);
  // Every status other than VERIFIED counts as unverified, so an unexpected one never promises
  // coverage.
  const coverage = entry.verificationStatus === 'VERIFIED' ? copy.verified : copy.unverified;
  const small = [styles.small, { color: palette.muted }];
  return (
    <ActionPressable
      role="radio"
      checked={isChosen}
      label={[door, details, ...places, coverage].filter(Boolean).join('. ')}
      disabled={disabled}
      onPress={onPress}
      style={[styles.entry, { borderColor: isChosen ? palette.blue : palette.border }]}
      blockedStyle={styles.blocked}
    >
      <View style={styles.texts}>
        <Text style={[styles.door, { color: palette.text }]}>{door}</Text>
        {details !== '' && <Text style={[styles.small, { color: palette.text }]}>{details}</Text>}
        <Text style={small}>{places.join(' · ')}</Text>
        <Text style={small}>{coverage}</Text>
      </View>
      <RadioMark isOn={isChosen} />
    </ActionPressable>
  );
}

export function RadioMark({ isOn }: { isOn: boolean }) {
  const { palette } = useV2Look();
  const icon = isOn ? 'radio-button-on' : 'radio-button-off';
  return <Ionicons name={icon} size={22} color={isOn ? palette.blue : palette.muted} />;
}

const styles = StyleSheet.create({
  entries: { gap: 10, marginBottom: 12 },
  entry: { flexDirection: 'row', alignItems: 'center', gap: 12, padding: 14, borderWidth: 1, borderRadius: 16 },
  blocked: { opacity: 0.6 },
  texts: { flex: 1 },
  door: { ...font.bold, fontSize: 15, lineHeight: 25 },
  small: { ...font.regular, fontSize: 12, lineHeight: 20 },
});
