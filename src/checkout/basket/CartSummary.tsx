/*
 * Lists the amounts of the basket and notes below them that the rest comes later, as long as the
 * price is incomplete. The amounts are those of the quote, and only the subtotal can fall back to
 * the basket's own. The total comes as finished text, because the page decides whether the quote
 * still matches the lines.
 */
import { StyleSheet } from 'react-native';
import type { Money } from '@/core/money';
import { Text } from '@/ui/controls/Text';
import { useV2Look } from '@/ui/kits/v2/useV2Look';
import { DataRow } from '@/ui/kits/v2/V2Rows';
import { V2Section } from '@/ui/kits/v2/V2Section';
import { formatMoney } from '@/ui/money/formatMoney';
import { font } from '@/ui/theme/fonts';
import { customerCheckoutAmountLabel } from '../orderLabels';
import type { CheckoutQuote } from '../quote';
import { cartCopy } from './cartScreen.copy';

type CartSummaryProps = {
  quote: CheckoutQuote | undefined;
  /** Subtotal of the basket, shown until there is a quote. */
  subtotal: Money | undefined;
  /** Already formatted. */
  total: string;
  /** Whether the page says why there is no price, in place of the note about the address. */
  hasObstacle: boolean;
};

/**
 * Without a quote `pricingComplete` is undefined, which counts as incomplete, so the note is shown
 * then too, unless the page names an obstacle.
 */
export function CartSummary({ quote, subtotal, total, hasObstacle }: CartSummaryProps) {
  const { palette, language } = useV2Look();
  const copy = cartCopy[language];
  const pricing = quote?.pricing;
  const money = (amount: Money | undefined) => customerCheckoutAmountLabel(amount, language);

  return (
    <V2Section title={copy.summary}>
      <DataRow label={copy.subtotal} value={money(pricing?.subtotal ?? subtotal)} />
      <DataRow label={copy.delivery} value={money(pricing?.deliveryFee)} />
      <DataRow label={copy.discount} value={formatMoney(pricing?.discount, language)} />
      <DataRow label={copy.tax} value={money(pricing?.tax)} />
      <DataRow last label={copy.total} value={total} />
      {!pricing?.pricingComplete && !hasObstacle && (
        <Text style={[styles.note, { color: palette.muted }]}>{copy.quoteLater}</Text>
      )}
    </V2Section>
  );
}

const styles = StyleSheet.create({ note: { ...font.regular, marginTop: 6, fontSize: 12, lineHeight: 20 } });
