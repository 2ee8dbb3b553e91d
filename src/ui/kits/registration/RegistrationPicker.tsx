/*
 * Picks one value from a long list, or a place from the national directory if a reference type is
 * given. A place picker keeps three sources of the shown name: the directory read for the current
 * value, the label in `options`, and the name remembered from the last pick. A pick in the browser
 * is first turned into a form value by `placeValue`, and that value then drives the next name
 * read.
 */
import Ionicons from '@expo/vector-icons/Ionicons';
import { useState } from 'react';
import { StyleSheet, View } from 'react-native';
import { useRead } from '@/ui/reads/useRead';
import { optionLabel, Picker, PickerBox, type PickerProps as SharedProps } from '../../controls/Picker';
import { Text } from '../../controls/Text';
import { copyByLanguage } from '../../language/copyTable';
import { useI18n } from '../../language/I18nProvider';
import { font } from '../../theme/fonts';
import { useTheme } from '../../theme/useTheme';
import { ActionPressable } from '../../widgets/ActionPressable';
import { type PlaceDirectory, placeValue, type ReferencePlace, type ReferenceType } from './placeDirectory';
import { useRegistrationLook } from './useRegistrationLook';

const copy = copyByLanguage({
  search: { ar: 'البحث في دليل الأماكن السورية', en: 'Search the Syrian place directory' },
  hint: {
    ar: 'اختر مدينة أو تجمعًا سكانيًا موثقًا. توفر التوصيل يتبع تغطية الشركات المعتمدة.',
    en: 'Choose a verified city or locality. Delivery availability depends on authorised tenant coverage.',
  },
});

type PickerProps = Pick<SharedProps, 'label' | 'options' | 'value' | 'onChange' | 'error' | 'placeholder' | 'disabled'>;

type PlacePickerProps = PickerProps & { referenceType: ReferenceType; directory: PlaceDirectory };

/**
 * Lets the user choose from a long list in a sheet. For a city or a region, the national directory of places can be
 * searched as well.
 */
export function RegistrationPicker(props: (PickerProps & { referenceType?: undefined }) | PlacePickerProps) {
  // Read before the branch, since hooks have to run on every render and in the same order.
  const look = useRegistrationLook();
  return props.referenceType ? <PlacePicker {...props} /> : <Picker {...props} icon="location-outline" look={look} />;
}

function PlacePicker({ referenceType, directory, ...picker }: PlacePickerProps) {
  const { options, value, onChange, ...box } = picker;
  const { language } = useI18n();
  const { theme } = useTheme();
  const look = { icon: 'location-outline', look: useRegistrationLook() } as const;
  const foundName = usePlaceName(directory, referenceType, value);
  const [isBrowsing, setIsBrowsing] = useState(false);
  // Name of the chosen place, for the time until `usePlaceName` has read it, which may be slow or fail.
  const [picked, setPicked] = useState({ value: '', name: '' });

  // Only regions are checked against these ids. For a city `placeValue` ignores them, which is how
  // a village outside `options` can be chosen.
  const allowedIds = options.map((option) => option.id);
  // The remembered name counts only while the form still holds the value it was stored with. Once
  // the form changes or clears the value, it no longer applies.
  const pickedName = picked.value === value ? picked.name : undefined;
  // The order is deliberate: the directory knows the exact place, the list only its older entry.
  // `||` also skips an empty name.
  const chosen = foundName || optionLabel(options, value) || pickedName;
  const browse = () => setIsBrowsing(true);

  function selectPlace(place: ReferencePlace) {
    // `canSelect` below asks the same function, so a place that the browser offers is not turned
    // down here.
    const id = placeValue(place, referenceType, allowedIds);
    if (!id) return;
    setPicked({ value: id, name: place.name });
    // Several places can share one older id. Picking another of them renames the box but does not
    // report an unchanged value to the form.
    if (id !== value) onChange(id);
  }

  // For a city the box opens the directory directly and its `options` serve only as labels. For a
  // region the box opens the list, and the link below is the way into the directory.
  return (
    <View>
      {referenceType === 'city' ? (
        <PickerBox {...box} {...look} chosen={chosen} onPress={browse} />
      ) : (
        <Picker {...picker} {...look} chosen={chosen} />
      )}
      <ActionPressable label={copy[language].search} onPress={browse} style={styles.link}>
        <Ionicons name="globe-outline" size={17} color={theme.tint} />
        <Text style={[styles.linkText, { color: theme.tint }]}>{copy[language].search}</Text>
      </ActionPressable>
      <directory.Browser
        visible={isBrowsing}
        onClose={() => setIsBrowsing(false)}
        onSelect={selectPlace}
        canSelect={(place) => placeValue(place, referenceType, allowedIds) !== null}
        selectionHint={copy[language].hint}
      />
    </View>
  );
}

/**
 * Name of the place that a form value stands for. The value is the id of the place, or an id from the older lists of
 * cities and regions.
 */
export function usePlaceName(
  directory: PlaceDirectory,
  referenceType: ReferenceType,
  value: string,
): string | undefined {
  const { language } = useI18n();
  // An empty value and `other` name no place, so neither read runs for them.
  const isPlace = value !== '' && value !== 'other';
  const legacyId = referenceType === 'region' ? { legacyRegionId: value } : { legacyCityId: value };
  const firstPage = { q: '', page: 1 };

  const byId = useRead({ ...directory.pageQuery({ ...firstPage, id: value }, language), enabled: isPlace });
  // Only an answer without items counts as unknown. While the first read is loading or has failed,
  // `data` is undefined and the second read stays off. For `homs` the read by id finds nothing,
  // and then the read by older id runs.
  const isUnknown = isPlace && byId.data?.items.length === 0;
  const byLegacyId = useRead({ ...directory.pageQuery({ ...firstPage, ...legacyId }, language), enabled: isUnknown });

  return (byId.data?.items[0] ?? byLegacyId.data?.items[0])?.name;
}

const styles = StyleSheet.create({
  link: { flexDirection: 'row', alignItems: 'center', gap: 8 },
  linkText: { ...font.semibold, flexShrink: 1, fontSize: 12, lineHeight: 20 },
});
