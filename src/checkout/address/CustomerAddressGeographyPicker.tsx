import { useIsMutating, useMutation, useQueryClient } from '@tanstack/react-query';
import { useState } from 'react';
import { StyleSheet, View } from 'react-native';
import { referencePlacesQuery, useReferencePlaces } from '@/accounts/geography/geography.queries';
import { GeoButton } from '@/accounts/geography/kit/GeoButton';
import { geoStyles } from '@/accounts/geography/kit/geoStyles';
import { type Place, type PlaceType, referencePlaceLabel } from '@/accounts/geography/places';
import { ReferencePlaceBrowser } from '@/accounts/geography/ReferencePlaceBrowser';
import { addressGeoName } from '@/business/orders/addressNames';
import { Text } from '@/ui/controls/Text';
import { useI18n } from '@/ui/language/I18nProvider';
import { useTheme } from '@/ui/theme/useTheme';
import { type AddressGeography, mayBeSame } from '../addresses';
import { AreaSheet } from './AreaSheet';
import { geographyPickerCopy } from './deliveryAddress.copy';
import { type CustomerGeographyArea, useCustomerAreas } from './deliveryAreas.queries';

type PickerProps = {
  value: AddressGeography | undefined;
  /** `names` is given only when a place was chosen, and not for a delivery area or a street. */
  onChange: (selection: AddressGeography, names?: { city: string; region: string }) => void;
  disabled?: boolean;
};

const HOMES: PlaceType[] = ['LOCALITY', 'CITY', 'TOWN', 'VILLAGE', 'HAMLET', 'FARM', 'NEIGHBORHOOD'];
const isHome = ({ type, governorateId }: Place) => HOMES.includes(type) && Boolean(governorateId);

/** Picker for where an address lies: its place in the country, then the delivery area and the street. */
export function CustomerAddressGeographyPicker({ value, onChange, disabled }: PickerProps) {
  const { language } = useI18n();
  const { theme } = useTheme();
  const copy = geographyPickerCopy[language];
  const names = useNames(value);
  const choice = usePlaceChoice();
  const [isBrowsing, setBrowsing] = useState(false);
  const [list, setList] = useState<'AREA' | 'STREET'>();

  function choosePlace(place: Place) {
    const { id: placeId, governorateId } = place;
    if (!governorateId) return;
    const city = place.nameAr || place.nameEn || place.name;
    const placeNames = { ar: place.nameAr || place.name, en: place.nameEn || place.name };
    // The same place keeps its delivery area. It is chosen all the same, as another one may be on its way: the callback
    // is skipped for a place that another choice has replaced meanwhile.
    const selection = placeId === value?.placeId ? value : { governorateId, placeId, names: { place: placeNames } };
    choice.mutate(place, { onSuccess: (region) => onChange(selection, { city, region }) });
  }

  function chooseArea({ tenantId, zoneId, areaId, name }: CustomerGeographyArea) {
    if (!value) return;
    if (list === 'STREET') {
      onChange({ ...value, streetId: areaId, names: { ...value.names, street: inBoth(name) } });
    } else {
      const newNames = { ...value.names, area: inBoth(name), street: undefined };
      onChange({ ...value, tenantId, zoneId, areaId, streetId: undefined, names: newNames });
    }
    setList(undefined);
  }

  const small = [geoStyles.body, { color: theme.textSecondary }];
  const place = choice.isPending ? choice.variables.name : names.place;
  const isFixed = disabled || choice.isPending;
  return (
    <View style={styles.picker}>
      <GeoButton
        icon="map-outline"
        label={place || copy.choosePlace}
        disabled={disabled}
        onPress={() => setBrowsing(true)}
      />
      {names.governorate !== '' && <Text style={small}>{`${copy.governorate}${names.governorate}`}</Text>}
      <Text style={small}>{copy.notice}</Text>
      {value && <GeoButton label={names.area || copy.chooseArea} disabled={isFixed} onPress={() => setList('AREA')} />}
      {value?.areaId && (
        <GeoButton label={names.street || copy.chooseStreet} disabled={isFixed} onPress={() => setList('STREET')} />
      )}
      <ReferencePlaceBrowser
        visible={isBrowsing}
        onClose={() => setBrowsing(false)}
        onSelect={choosePlace}
        canSelect={isHome}
      />
      {value && (
        <AreaSheet
          title={list === 'STREET' ? copy.street : copy.area}
          visible={list !== undefined}
          placeId={value.placeId}
          parentId={list === 'STREET' ? value.areaId : undefined}
          onSelect={chooseArea}
          onClose={() => setList(undefined)}
        />
      )}
    </View>
  );
}

/** The name of a choice. It goes with the address until the server's names have been read. */
const inBoth = (name: string) => ({ ar: name, en: name });

const PLACE_CHOICE = ['address-place-choice'];

/** Whether a chosen place still waits for the name of its governorate, with which it goes into the address. */
export function useIsChoosingPlace(): boolean {
  return useIsMutating({ mutationKey: PLACE_CHOICE }) > 0;
}

const placeNamed = (id: string) => ({ q: '', page: 1, id });

function usePlaceChoice() {
  const { language } = useI18n();
  const cache = useQueryClient();
  return useMutation({
    mutationKey: PLACE_CHOICE,
    mutationFn: async (place: Place) => {
      const query = referencePlacesQuery(placeNamed(place.governorateId ?? ''), language);
      const page = await cache.fetchQuery(query).catch(() => undefined);
      const governorate = page?.items[0];
      return governorate?.nameAr || governorate?.nameEn || '';
    },
  });
}

/** Names of the chosen places: as the server's lists give them, else as they came with the address. */
function useNames(value: AddressGeography | undefined) {
  const { language } = useI18n();
  const { governorateId = '', placeId = '', tenantId, zoneId, areaId, streetId, names } = value ?? {};
  const governorates = useReferencePlaces(placeNamed(governorateId), governorateId !== '');
  const places = useReferencePlaces(placeNamed(placeId), placeId !== '');
  const areas = useCustomerAreas(zoneId ? { placeId, zoneId } : undefined);
  const streets = useCustomerAreas(areaId && streetId ? { placeId, parentId: areaId, areaId: streetId } : undefined);

  const ofTenant = areas.data?.items.filter((area) => area.tenantId === tenantId);
  const area = ofTenant?.find((one) => one.areaId === areaId) ?? ofTenant?.find((one) => mayBeSame(one.areaId, areaId));
  return {
    governorate:
      referencePlaceLabel(governorates.data?.items[0], language) || addressGeoName(names?.governorate, language),
    place: referencePlaceLabel(places.data?.items[0], language) || addressGeoName(names?.place, language),
    area: area?.name || addressGeoName(names?.area, language),
    street: streets.data?.items[0]?.name || addressGeoName(names?.street, language),
  };
}

const styles = StyleSheet.create({ picker: { gap: 12 } });
