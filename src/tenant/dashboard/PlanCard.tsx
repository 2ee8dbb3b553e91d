/*
 * Shows a tenant the terms of the platform, a commission and a base subscription, with a button
 * that opens the invoices. The terms may be undefined, for instance before the organisation has
 * been read, and the card is drawn all the same. The commission comes from a helper that chooses
 * between an amount of money and a percentage, while the subscription is formatted as money
 * directly.
 */
import { StyleSheet, View } from 'react-native';
import { DEFAULT_CURRENCY, type Language } from '@/core/market';
import { moneyOfMajor } from '@/core/money';
import { Button } from '@/ui/controls/Button';
import { Text } from '@/ui/controls/Text';
import { useI18n } from '@/ui/language/I18nProvider';
import { localeValue } from '@/ui/locale/locale';
import { formatMoney } from '@/ui/money/formatMoney';
import { openScreen } from '@/ui/openScreen';
import { font } from '@/ui/theme/fonts';
import { baseColors } from '@/ui/theme/palettes';
import { useTheme } from '@/ui/theme/useTheme';
import { Badge } from '@/ui/widgets/Badge';
import { tenantPresentation } from '../kit/tenantPresentation';
import type { PlatformTerms } from '../settings/organisation';
import { dashboardCopy } from './dashboard.copy';

const VIOLET = '#7C3AED';
const NAVY = '#0F2A52';

/** What the operator pays for the platform. */
export function PlanCard({ terms }: { terms: PlatformTerms | undefined }) {
  const { language } = useI18n();
  const { isDark } = useTheme();
  const copy = dashboardCopy[language];
  // The empty object lets the destructuring work without terms. The default currency replaces only
  // undefined, not null.
  const { baseAmount, currency = DEFAULT_CURRENCY } = terms ?? {};
  // "as const" makes each entry a fixed pair, which the map below takes apart as label and value.
  const facts = [
    [copy.commissionRule, commissionOf(terms, language)],
    [copy.baseSubscription, formatMoney(moneyOfMajor(baseAmount, currency), language)],
  ] as const;
  // Both backgrounds are dark enough for the white text of the styles, so only the background
  // depends on the theme.
  return (
    <View style={[tenantPresentation.card, { backgroundColor: isDark ? NAVY : VIOLET }]}>
      <View style={styles.row}>
        <Text role="heading" style={styles.title}>
          {copy.activeNode}
        </Text>
        <Badge label={copy.activeMode} variant="info" style={styles.badge} />
      </View>
      {facts.map(([label, value]) => (
        <View key={label} style={styles.row}>
          <Text style={styles.label}>{label}</Text>
          <Text style={styles.value}>{value}</Text>
        </View>
      ))}
      <Button kind="secondary" label={copy.manageStatement} onPress={() => openScreen('/(tenant)/invoices')} />
    </View>
  );
}

/**
 * A missing value gives "-", but 0 is a real value and gives "0%". Every type other than "FIXED",
 * including a missing one, is read as a percentage: a value of 5 becomes "5%" in the digits of the
 * locale, whereas with "FIXED" it is 5 major units of the currency.
 */
function commissionOf(terms: PlatformTerms | undefined, language: Language): string {
  // The rule's own currency wins, then that of the terms, then the default. It matters only for a
  // fixed amount.
  const { type, value, currency = terms?.currency ?? DEFAULT_CURRENCY } = terms?.commissionRule ?? {};
  if (value === undefined) return '-';
  return type === 'FIXED' ? formatMoney(moneyOfMajor(value, currency), language) : localeValue(`${value}%`, language);
}

const styles = StyleSheet.create({
  title: { ...font.bold, flex: 1, color: baseColors.white, fontSize: 17, lineHeight: 27 },
  row: { flexDirection: 'row', gap: 10 },
  badge: { backgroundColor: baseColors.white },
  label: { ...font.regular, flex: 1, color: baseColors.white, fontSize: 14, lineHeight: 23 },
  value: { ...font.semibold, color: baseColors.white, fontSize: 14, lineHeight: 23 },
});
