/*
 * Shows the merchant's price, the markup and the customer's price while a price is being typed.
 * The text is read into minor units, held until typing pauses and then used for the query. Its
 * answer appears if the field still holds the price that was asked about. A note below tells
 * whether the figures are ready, on their way or not to be had.
 */
import { useState } from 'react';
import { StyleSheet, View } from 'react-native';
import type { Money } from '@/core/money';
import { Text } from '@/ui/controls/Text';
import { useDebouncedSearch } from '@/ui/input/useDebouncedSearch';
import { useI18n } from '@/ui/language/I18nProvider';
import { formatMoney } from '@/ui/money/formatMoney';
import { commerceBrand } from '@/ui/theme/commerceTokens';
import { font } from '@/ui/theme/fonts';
import { useTheme } from '@/ui/theme/useTheme';
import { pricePreviewCopy } from './catalogue.copy';
import { usePricePreview } from './catalogue.queries';
import { readPrice } from './productForm';

/**
 * Without the pause, typing 80000 would ask about five prices, of which four are of no use.
 */
const TYPING_PAUSE_MS = 450;

type ProductPricePreviewProps = {
  /** Text of the price field. */
  price: string;
  /**
   * Undefined for a product that has not been created yet.
   */
  productId: string | undefined;
};

/** Shows what customers will pay for the typed price. The product can be saved without waiting for it. */
export function ProductPricePreview({ price, productId }: ProductPricePreviewProps) {
  const { language } = useI18n();
  const { theme } = useTheme();
  const copy = pricePreviewCopy[language];
  const read = readPrice(price);
  // Text that cannot be read as a price becomes an empty string, which stands for having no price
  // below.
  const typed = 'minor' in read ? read.minor : '';
  // Starts with the price that is already in the field, so an existing product's preview does not
  // wait for the typing pause.
  const [asked, setAsked] = useState(typed);
  useDebouncedSearch(typed, asked, setAsked, TYPING_PAUSE_MS);
  const preview = usePricePreview(asked, productId);

  // An answer is shown only while it belongs to the price in the field.
  const isUpToDate = typed === asked && typed !== '';
  // When 7000 becomes 70000, `typed` runs ahead of `asked`: the figures for 7000 disappear at once
  // and the note says loading until the new answer is there.
  const shown = isUpToDate ? preview.data : undefined;
  // A failure counts for the price in the field alone. One that belongs to an earlier price leaves
  // the note at loading.
  const hasNone = typed === '' || (isUpToDate && preview.isError);
  const note = hasNone ? copy.unavailable : shown ? copy.ready : copy.loading;

  return (
    <View style={[styles.card, { backgroundColor: theme.surfaceSecondary }]}>
      <Text style={[styles.title, { color: theme.text }]}>{copy.title}</Text>
      <Line label={copy.merchantPrice} amount={shown?.merchantPrice} color={theme.textSecondary} />
      <Line label={copy.tenantMarkup} amount={shown?.tenantMarkup} color={theme.textSecondary} />
      <View style={styles.result}>
        <Line label={copy.customerPrice} amount={shown?.customerPrice} color={commerceBrand.onPrimary} isResult />
      </View>
      <Text accessibilityLiveRegion="polite" style={[styles.note, { color: theme.textSecondary }]}>
        {note}
      </Text>
    </View>
  );
}

type LineProps = { label: string; amount: Money | undefined; color: string; isResult?: boolean };

/**
 * One label with its amount. The amount may be undefined, so the lines stay in place while an
 * answer is awaited.
 */
function Line({ label, amount, color, isResult = false }: LineProps) {
  const { language } = useI18n();
  return (
    <View style={styles.line}>
      <Text style={[styles.label, { color }]}>{label}</Text>
      <Text fits style={[isResult ? styles.total : styles.amount, { color }]}>
        {formatMoney(amount, language)}
      </Text>
    </View>
  );
}

const styles = StyleSheet.create({
  card: { gap: 8, padding: 14, borderRadius: 18 },
  title: { ...font.semibold, fontSize: 14, lineHeight: 22 },
  line: { flexDirection: 'row', flexWrap: 'wrap', alignItems: 'center', columnGap: 12 },
  label: { ...font.medium, flexGrow: 1, fontSize: 13, lineHeight: 21 },
  amount: { ...font.semibold, fontSize: 14, lineHeight: 22 },
  total: { ...font.bold, fontSize: 18, lineHeight: 28 },
  result: { paddingHorizontal: 12, paddingVertical: 8, borderRadius: 13, backgroundColor: commerceBrand.night },
  note: { ...font.regular, fontSize: 12, lineHeight: 20 },
});
