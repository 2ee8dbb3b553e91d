/*
 * Lays out the coverage assigned to a tenant: three counters, then a card for each city and each
 * zone. `CityCard` and `ZoneCard` reduce their different records to a name, a status and lines of
 * text, which `PlaceCard` draws in one common form. Everything derives from the `coverage` passed
 * in, without state or reads here. Texts, counts and lists are formatted in the current language
 * on the way.
 */
import Ionicons from '@expo/vector-icons/Ionicons';
import type { ReactNode } from 'react';
import { StyleSheet, View } from 'react-native';
import { Card } from '@/ui/controls/Card';
import { Text } from '@/ui/controls/Text';
import type { IconName } from '@/ui/dialogs/premiumDialog';
import { useI18n } from '@/ui/language/I18nProvider';
import { formatCount } from '@/ui/locale/formatCount';
import { font } from '@/ui/theme/fonts';
import { useTheme } from '@/ui/theme/useTheme';
import { Badge } from '@/ui/widgets/Badge';
import { EmptyState } from '@/ui/widgets/CommerceEmptyState';
import { tenantPresentation } from '../kit/tenantPresentation';
import { localizeTenantStatusLabel } from '../kit/tenantStatus.copy';
import { type CoveredCity, type CoveredZone, joinOrFallback, regionOf, type TenantGeoCoverage } from './coverage';
import { coverageCopy } from './coverage.copy';

/** The operator's assigned coverage: counters, then all cities and zones. */
export function CoverageSections({ coverage }: { coverage: TenantGeoCoverage }) {
  const { language } = useI18n();
  const copy = coverageCopy[language];
  // The counters use `metrics` and not the lengths of the lists, so they show what the coverage
  // reports even where that differs from the number of cards.
  const { metrics, cities, zones } = coverage;
  return (
    <>
      <View style={styles.summary}>
        <SummaryCard icon="location-outline" value={metrics.citiesCount} label={copy.cities} />
        <SummaryCard icon="map-outline" value={metrics.zonesCount} label={copy.zones} />
        <SummaryCard icon="mail-outline" value={metrics.coveragePostalCodesCount} label={copy.postalCodes} />
      </View>
      <Heading>{copy.cities}</Heading>
      {cities.length === 0 && <EmptyState icon="business-outline" title={copy.emptyCities} />}
      {cities.map((city) => (
        <CityCard key={city.id} city={city} />
      ))}
      <Heading>{copy.zones}</Heading>
      {zones.length === 0 && <EmptyState icon="map-outline" title={copy.emptyZones} />}
      {zones.map((zone) => (
        <ZoneCard key={zone.id} zone={zone} />
      ))}
    </>
  );
}

/**
 * `value` stays a number up to the card, which formats it for the language.
 */
type SummaryCardProps = { icon: IconName; value: number; label: string };

/**
 * `accessible` joins icon, number and label into one element, so a screen reader announces the
 * number together with what it counts.
 */
function SummaryCard({ icon, value, label }: SummaryCardProps) {
  const { language } = useI18n();
  const { theme } = useTheme();
  const colors = { backgroundColor: theme.card, borderColor: theme.cardBorder };
  return (
    <View accessible style={[tenantPresentation.metric, styles.metric, colors]}>
      <Ionicons name={icon} size={22} color={theme.tint} />
      <Text style={[styles.value, { color: theme.text }]}>{formatCount(value, language)}</Text>
      <Text style={[styles.metricLabel, { color: theme.textSecondary }]}>{label}</Text>
    </View>
  );
}

/**
 * The heading role lets users of a screen reader jump between the cities and the zones.
 */
function Heading({ children }: { children: string }) {
  const { theme } = useTheme();
  return (
    <Text role="heading" style={[tenantPresentation.sectionTitle, { color: theme.text }]}>
      {children}
    </Text>
  );
}

/**
 * A missing country is named as not available, while a missing region is left out.
 */
function CityCard({ city }: { city: CoveredCity }) {
  const { language } = useI18n();
  const copy = coverageCopy[language];
  const region = regionOf(city);
  // Country and region share the first line. Filtering before joining avoids a dangling separator:
  // without a region the line holds just the country, with no bullet behind it.
  const lines = [
    [`${copy.country}: ${city.countryName ?? copy.notAvailable}`, region && `${copy.region}: ${region}`]
      .filter(Boolean)
      .join(' • '),
    `${copy.zoneCount}: ${formatCount(city.zoneCount, language)}`,
    `${copy.postalCount}: ${formatCount(city.postalCodesCount, language)}`,
    `${copy.postalCodes}: ${joinOrFallback(city.postalCodes, copy.noPostalCodes, language)}`,
    `${copy.zones}: ${joinOrFallback(city.zoneLabels, copy.notAvailable, language)}`,
  ];
  return <PlaceCard place={city} lines={lines} />;
}

/**
 * Unlike in the city card, a missing country is passed over without a substitute text.
 */
function ZoneCard({ zone }: { zone: CoveredZone }) {
  const { language } = useI18n();
  const copy = coverageCopy[language];
  const region = regionOf(zone);
  // With neither city nor country the first entry is an empty text, and without a region the
  // second has no text either. `PlaceCard` drops both, so no blank lines appear.
  const lines = [
    [zone.cityName, zone.countryName].filter(Boolean).join(' • '),
    region && `${copy.region}: ${region}`,
    `${copy.postalCodes}: ${joinOrFallback(zone.postalCodes, copy.noPostalCodes, language)}`,
  ];
  return <PlaceCard place={zone} lines={lines} />;
}

/**
 * Asks just for name and status, which cities and zones both have. The lines may contain undefined
 * or empty entries, so callers can write optional lines inline.
 */
type PlaceCardProps = { place: Pick<CoveredCity, 'name' | 'status'>; lines: (ReactNode | undefined)[] };

/**
 * The text of a line is also its React key, so the lines of one card must differ from each other.
 * The labels at their start see to that for most lines. Any status other than `ACTIVE` gets the
 * warning colour, including one that is added later.
 */
function PlaceCard({ place: { name, status }, lines }: PlaceCardProps) {
  const { language } = useI18n();
  const { theme } = useTheme();
  return (
    <Card style={styles.place}>
      <View style={styles.head}>
        <Text style={[styles.name, { color: theme.text }]}>{name}</Text>
        <Badge
          label={localizeTenantStatusLabel(status, language)}
          variant={status === 'ACTIVE' ? 'success' : 'warning'}
        />
      </View>
      {lines.filter(Boolean).map((line) => (
        <Text key={String(line)} style={[tenantPresentation.body, { color: theme.textSecondary }]}>
          {line}
        </Text>
      ))}
    </Card>
  );
}

/**
 * `flex: 1` on the name lets it fill the row and wrap, which keeps the badge at the end. The same
 * value on `metric` gives the three counters equal widths.
 */
const styles = StyleSheet.create({
  summary: { flexDirection: 'row', gap: 10 },
  metric: { flex: 1, alignItems: 'center', gap: 4, paddingHorizontal: 8, borderWidth: 1 },
  value: { ...font.bold, fontSize: 22, lineHeight: 34 },
  metricLabel: { ...font.medium, fontSize: 12, lineHeight: 19, textAlign: 'center' },
  place: { gap: 4 },
  head: { flexDirection: 'row', alignItems: 'center', gap: 10 },
  name: { ...font.semibold, flex: 1, fontSize: 16, lineHeight: 25 },
});
