/*
 * Edits a store's address, its VAT number and the places it delivers to. The two text fields work
 * without the coverage data, so they stay outside the part that waits for the read. The places on
 * offer come from that read, while the chosen ones live in the parent's form. Each press on a chip
 * computes new selections, prunes them against the coverage and reports them through onChange,
 * after which the parent renders the card again.
 */
import { StyleSheet, View } from 'react-native';
import { Card } from '@/ui/controls/Card';
import { Chip, ChipRow } from '@/ui/controls/Chip';
import { Text } from '@/ui/controls/Text';
import { useI18n } from '@/ui/language/I18nProvider';
import { formatCount } from '@/ui/locale/formatCount';
import { inOwnDirection } from '@/ui/locale/locale';
import { FailureNotice } from '@/ui/reads/FailureNotice';
import { ReadView } from '@/ui/reads/ReadView';
import { font } from '@/ui/theme/fonts';
import { useTheme } from '@/ui/theme/useTheme';
import { Badge } from '@/ui/widgets/Badge';
import { queryErrorCopy } from '../kit/queryErrorCopy';
import { FormField, type MerchantCardProps } from './MerchantFormCards';
import { type CoverageChoice, offeredCoverage, pruneCoverage } from './merchantForm';
import { merchantFormCopy } from './merchantForm.copy';
import type { TenantCoverage } from './partners';
import type { useTenantMerchants } from './partners.queries';

/**
 * The parent passes its query in. Taking the type from the hook keeps it in step with what the
 * hook returns.
 */
type CoverageCardProps = MerchantCardProps & { read: ReturnType<typeof useTenantMerchants> };

/** The store's address, and the cities, zones and postal codes that it delivers to. */
export function MerchantCoverageCard({ read, ...card }: CoverageCardProps) {
  const { language, t } = useI18n();
  const copy = merchantFormCopy[language];
  return (
    <Card title={copy.locationCoverage}>
      <FormField {...card} name="address" label={copy.fullAddress} />
      <ReadView read={read} failure={{ title: queryErrorCopy(language), Notice: FailureNotice }}>
        {({ coverage, readableCoverage }) => {
          // A new store uses readableCoverage if there is one and falls back to coverage, while an
          // existing store goes straight to coverage. A read can succeed and still yield neither,
          // and then the notice with a retry button appears in place of the chips.
          const places = (card.isExisting ? undefined : readableCoverage) ?? coverage;
          return places ? (
            <Places coverage={places} {...card} />
          ) : (
            <FailureNotice title={copy.coverageUnknown} retry={t('common.retry')} onRetry={read.refetch} />
          );
        }}
      </ReadView>
      <FormField {...card} name="vatNumber" label={copy.vatNumber} />
    </Card>
  );
}

/**
 * isExisting arrives with the other card props but isn't used here, so the places of an existing
 * store can still be changed, unlike its address and VAT number.
 */
function Places({ coverage, form, onChange }: MerchantCardProps & { coverage: TenantCoverage }) {
  const { language } = useI18n();
  const { theme } = useTheme();
  const copy = merchantFormCopy[language];
  // Worked out from the current form on each render, so the chips on offer can follow a selection
  // that was just made.
  const { cities, zones, postalCodes } = offeredCoverage(coverage, form);
  // A postal code is its own id and name, which lets codes go through the same chip code as cities
  // and zones.
  const codes = postalCodes.map((code) => ({ id: code, name: code }));

  /** Selects or removes a place. Removing a city also removes its zones and postal codes. */
  function toggle(key: keyof CoverageChoice, id: string) {
    // Builds a new list and leaves the form untouched: with ['a', 'b'] chosen, pressing 'a' gives
    // ['b'] and pressing 'c' gives ['a', 'b', 'c'].
    const chosen = form[key].includes(id) ? form[key].filter((one) => one !== id) : [...form[key], id];
    // The new selection is merged in before pruning. Pruning the old form would judge zones and
    // codes by the cities chosen before the press.
    const { cityIds, zoneIds, coveredZipCodes } = pruneCoverage({ ...form, [key]: chosen }, coverage);
    // Sends all three lists, because one press on a city can change the other two as well.
    onChange({ cityIds, zoneIds, coveredZipCodes });
  }

  // The keys are fields of the form, and "as const" keeps them as literals so that form[key] and
  // toggle accept them. The order sets both the order of the groups and that of the numbers in the
  // summary.
  const groups = [
    { key: 'cityIds', label: copy.linkedCities, places: cities, none: copy.noCities },
    { key: 'zoneIds', label: copy.linkedZones, places: zones, none: copy.noZones },
    { key: 'coveredZipCodes', label: copy.postalCoverage, places: codes, none: copy.noPostalCodes },
  ] as const;
  // Counts what the form holds, not what is on offer: two cities, five zones and no postal codes
  // give "2 / 5 / 0".
  const counts = groups.map(({ key }) => formatCount(form[key].length, language)).join(' / ');

  // The chips are checkboxes because a group allows several choices. The badges in the summary
  // take their names from the places on offer, so a chosen id that isn't offered is counted but
  // gets no badge. Postal codes appear there as a number only.
  return (
    <>
      {groups.map(({ key, label, places, none }) => (
        <View key={key} style={styles.group}>
          <View style={styles.head}>
            <Text style={[styles.label, { color: theme.text }]}>{label}</Text>
            <Badge label={formatCount(form[key].length, language)} />
          </View>
          {places.length === 0 && <Text style={[styles.text, { color: theme.textSecondary }]}>{none}</Text>}
          <ChipRow label={label}>
            {places.map(({ id, name }) => (
              <Chip
                key={id}
                role="checkbox"
                label={name}
                selected={form[key].includes(id)}
                onPress={() => toggle(key, id)}
              />
            ))}
          </ChipRow>
        </View>
      ))}
      <View style={[styles.summary, { backgroundColor: theme.surfaceSecondary }]}>
        <Text style={[styles.label, { color: theme.text }]}>
          {`${copy.coverageSummary}: ${inOwnDirection(counts)}`}
        </Text>
        {form.cityIds.length === 0 && (
          <Text style={[styles.text, { color: theme.textSecondary }]}>{copy.noCityChosen}</Text>
        )}
        <View style={styles.badges}>
          {cities
            .filter(({ id }) => form.cityIds.includes(id))
            .map(({ id, name }) => (
              <Badge key={id} label={name} variant="info" />
            ))}
          {zones
            .filter(({ id }) => form.zoneIds.includes(id))
            .map(({ id, name }) => (
              <Badge key={id} label={name} />
            ))}
        </View>
      </View>
    </>
  );
}

const styles = StyleSheet.create({
  group: { gap: 8 },
  head: { flexDirection: 'row', alignItems: 'center', gap: 8 },
  label: { ...font.semibold, fontSize: 13, lineHeight: 21 },
  text: { ...font.regular, fontSize: 13, lineHeight: 22 },
  summary: { gap: 8, padding: 14, borderRadius: 18 },
  badges: { flexDirection: 'row', flexWrap: 'wrap', gap: 6 },
});
