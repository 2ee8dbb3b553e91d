/*
 * Shows one place as a card with its name, a line of facts and, where there is something to browse
 * into, a button for that. Highlighting and browsing are separate presses, both reported to the
 * parent, which decides which row is highlighted.
 */
import Ionicons from '@expo/vector-icons/Ionicons';
import { StyleSheet, View } from 'react-native';
import { Text } from '@/ui/controls/Text';
import { useI18n } from '@/ui/language/I18nProvider';
import { font } from '@/ui/theme/fonts';
import { useTheme } from '@/ui/theme/useTheme';
import { ActionPressable } from '@/ui/widgets/ActionPressable';
import { GeoButton } from './kit/GeoButton';
import { geoStyles } from './kit/geoStyles';
import { placeBrowserCopy, placeTypeNames } from './placeBrowser.copy';
import { canBrowseInto, type Place, referencePlaceLabel } from './places';

type PlaceRowProps = {
  place: Place;
  /** In which it lies, if that is another place and known. */
  governorate: Place | undefined;
  highlighted: boolean;
  onHighlight: () => void;
  onBrowse: () => void;
};

export function PlaceRow({ place, governorate, highlighted, onHighlight, onBrowse }: PlaceRowProps) {
  const { language } = useI18n();
  const { theme } = useTheme();
  const text = placeBrowserCopy[language];
  const { type, nameAr, nameEn, translationMissing } = place;

  const label = referencePlaceLabel(place, language);
  // The governorate and the note on a missing translation may be absent. What is then empty or
  // false drops out below, so no separator is left hanging: a place with neither shows its type
  // alone.
  const facts = [
    placeTypeNames[type][language],
    referencePlaceLabel(governorate, language),
    translationMissing && text.sourceName,
  ];
  const details = facts.filter(Boolean).join(' · ');
  // The name in the language that is not in use, given only if both names exist. Otherwise this
  // can be an empty string, which is why the card below chooses null instead of using &&: React
  // Native does not accept bare text in a View.
  const otherName = nameAr && nameEn && (language === 'ar' ? nameEn : nameAr);
  // The 12 added to the tint is a hexadecimal opacity, 18 of 255 or about 7 percent, so the tint
  // has to be a colour of the form #RRGGBB.
  const look = highlighted
    ? { borderColor: theme.tint, backgroundColor: `${theme.tint}12` }
    : { borderColor: theme.border, backgroundColor: theme.surface };
  const small = [styles.details, { color: theme.textSecondary }];

  return (
    <View style={[geoStyles.card, styles.card, look]}>
      <ActionPressable
        label={`${label} · ${details}`}
        aria-selected={highlighted}
        onPress={onHighlight}
        style={styles.place}
      >
        <Ionicons name={highlighted ? 'checkmark-circle' : 'location-outline'} size={22} color={theme.tint} />
        <View style={styles.names}>
          <Text style={[styles.name, { color: theme.text }]}>{label}</Text>
          <Text style={small}>{details}</Text>
          {otherName ? <Text style={small}>{otherName}</Text> : null}
        </View>
      </ActionPressable>
      {canBrowseInto(place) && <GeoButton label={text.browse} icon="layers-outline" onPress={onBrowse} />}
    </View>
  );
}

const styles = StyleSheet.create({
  card: { gap: 12, padding: 16 },
  place: { flexDirection: 'row', alignItems: 'center', gap: 12 },
  names: { flex: 1 },
  name: { ...font.semibold, fontSize: 16, lineHeight: 25 },
  details: { ...font.regular, fontSize: 12, lineHeight: 19 },
});
