/*
 * Shows the fields of the address form and reports each edit through `change`, without any state
 * of its own. Each edit is a function that returns only the keys it alters. Edits that say where
 * the door is also pass through the rules of `formPosition`, because a position that was taken
 * earlier may no longer fit.
 */
import { StyleSheet, View } from 'react-native';
import { GeoField } from '@/accounts/geography/kit/GeoField';
import { V2Section } from '@/ui/kits/v2/V2Section';
import { useI18n } from '@/ui/language/I18nProvider';
import { CustomerAddressGeographyPicker } from './CustomerAddressGeographyPicker';
import { deliveryAddressCopy } from './deliveryAddress.copy';
import { positionAfterChoosing, positionAfterTyping } from './formPosition';
import { type AddressForm, isCountryCode, type useAddressForm } from './useAddressForm';

type AddressFieldsProps = {
  form: AddressForm;
  change: ReturnType<typeof useAddressForm>['change'];
  disabled: boolean;
};

export function AddressFields({ form, change, disabled }: AddressFieldsProps) {
  const { language } = useI18n();
  const copy = deliveryAddressCopy[language];

  // The typed text is spread last, so it wins over whatever `positionAfterTyping` returns. Only
  // the country code is checked when the field is left.
  function field(name: 'street' | 'houseNumber' | 'cityName' | 'regionName' | 'countryCode', label: string) {
    const isCode = name === 'countryCode';
    return (
      <GeoField
        label={label}
        disabled={disabled}
        placeholder={label}
        value={form[name]}
        onChange={(text) => change((now) => ({ ...positionAfterTyping(now, name), [name]: text }))}
        capitals={isCode}
        maxLength={500}
        faultWhenLeft={isCode && !isCountryCode(form.countryCode) && copy.twoLetters}
      />
    );
  }

  // These two say nothing about the position, so typing here bypasses `positionAfterTyping`. A
  // missing value becomes an empty text.
  function detail(name: 'district' | 'extraDetails', label: string) {
    return (
      <GeoField
        label={label}
        disabled={disabled}
        placeholder={label}
        value={form[name] ?? ''}
        onChange={(text) => change(() => ({ [name]: text }))}
        maxLength={500}
      />
    );
  }

  // With a geography, city and region come from the picker and their own fields disappear. The
  // picker gives `names` only for a place: choosing an area or a street therefore leaves city,
  // region and country code as they were.
  return (
    <V2Section title={copy.addressDetails}>
      <View style={styles.fields}>
        <CustomerAddressGeographyPicker
          value={form.geography}
          disabled={disabled}
          onChange={(geography, names) =>
            change((now) => ({
              ...positionAfterChoosing(now, geography),
              geography,
              ...(names && { cityName: names.city, regionName: names.region, countryCode: 'SY' }),
            }))
          }
        />
        {field('street', copy.street)}
        <View style={styles.half}>{field('houseNumber', copy.number)}</View>
        {!form.geography && field('cityName', copy.city)}
        {!form.geography && field('regionName', copy.region)}
        {field('countryCode', copy.country)}
        {detail('district', copy.district)}
        {detail('extraDetails', copy.details)}
      </View>
    </V2Section>
  );
}

const styles = StyleSheet.create({
  fields: { gap: 14 },
  half: { width: '50%' },
});
