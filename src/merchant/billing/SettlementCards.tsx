/*
 * Draws the cards for settlement money: one for a statement, and a paged ledger with one for each
 * settled order. The billing screen and the statement sheet both use the ledger, and each hands in
 * its own rows, the lookup of customer names and what happens on a press. The ledger holds nothing
 * but the wanted page; it neither reads nor filters data.
 */
import { useState } from 'react';
import { StyleSheet, View } from 'react-native';
import { displayFinancialPeriod } from '@/finance/financeLabels';
import { displayFinancialReference } from '@/finance/financialReference';
import type { FinanceStatement, MerchantSettlementOrder } from '@/finance/statements/merchantSettlements';
import { Button } from '@/ui/controls/Button';
import { Card } from '@/ui/controls/Card';
import { PagedList, Pager, pageOf } from '@/ui/controls/Pager';
import { useV2Look } from '@/ui/kits/v2/useV2Look';
import { DataRow } from '@/ui/kits/v2/V2Rows';
import { formatCount } from '@/ui/locale/formatCount';
import { formatDate } from '@/ui/locale/formatDate';
import { inOwnDirection } from '@/ui/locale/locale';
import { formatMoney } from '@/ui/money/formatMoney';
import { Badge } from '@/ui/widgets/Badge';
import { statementProgress } from './billing';
import { billingCopy, settlementDetailStateCopy, statementStatusCopy } from './billing.copy';
import { channelText, localizeSettlementPaymentValue } from './billingTexts';

export function StatementCard({ statement, onOpen }: { statement: FinanceStatement; onOpen: () => void }) {
  const { language } = useV2Look();
  const copy = billingCopy[language];
  const { id, periodStart, periodEnd, rawStatus, orders, dueAt, merchantNet } = statement;
  // Also part of the button's spoken label. The visible label is the same on each card, so a
  // screen reader needs the reference to tell the buttons apart.
  const reference = displayFinancialReference(id, 'ST');
  // The due date is left out when the statement has none. The net amount has no such condition, so
  // it can carry the fixed `last` mark.
  return (
    <Card
      small
      title={reference}
      subtitle={displayFinancialPeriod(periodStart, periodEnd, language)}
      action={<Badge label={statementStatusCopy[language][rawStatus]} variant={statementProgress[rawStatus].badge} />}
    >
      <DataRow label={copy.deliveredOrders} value={formatCount(orders, language)} />
      {dueAt && <DataRow label={copy.dueAt} value={formatDate(dueAt, 'date', language)} />}
      <DataRow last label={copy.merchantNet} value={formatMoney(merchantNet, language)} />
      <Button
        kind="secondary"
        label={copy.openDetail}
        spokenLabel={`${copy.openDetail} ${reference}`}
        onPress={onOpen}
      />
    </Card>
  );
}

type LedgerProps = {
  orders: MerchantSettlementOrder[];
  /** Name of an order's customer. Settlements do not contain it, so it comes from the store's orders. */
  customerOf: (orderId: string) => string | undefined;
  /**
   * Gets the whole order, although opening it takes just the id, so the caller decides what it
   * needs.
   */
  onOpen: (order: MerchantSettlementOrder) => void;
};

/** Settled orders in pages. A busy store has hundreds of them in a week. */
export function Ledger({ orders, customerOf, onOpen }: LedgerProps) {
  const [wanted, setPage] = useState(1);
  // The pager shows the page that pageOf gives back, not the wanted one, so its number belongs to
  // the rows on display. It is left out when all orders fit into one page.
  const { page, rows } = pageOf(orders, wanted);
  return (
    <PagedList>
      {rows.map((order) => (
        <LedgerCard
          key={order.orderId}
          order={order}
          customer={customerOf(order.orderId)}
          onOpen={() => onOpen(order)}
        />
      ))}
      {orders.length > rows.length && <Pager page={page} total={orders.length} onPage={setPage} />}
    </PagedList>
  );
}

type LedgerCardProps = { order: MerchantSettlementOrder; customer: string | undefined; onOpen: () => void };

function LedgerCard({ order, customer, onOpen }: LedgerCardProps) {
  const { language, palette } = useV2Look();
  const copy = billingCopy[language];
  // May look unlike the order number: the tests find order number 'b' by the reference
  // 'ORD-E70C2DE5'.
  const reference = displayFinancialReference(order.orderNumber, 'ORD');
  // Method and channel can read the same in the chosen language. The Set below then keeps one of
  // them, so "Cash", "Cash" and the driver Ali become "Cash / Ali".
  const payment = [localizeSettlementPaymentValue(order.paymentMethod, language), channelText(order, language)];
  // Up to three lines. A missing customer leaves undefined here, and filter(Boolean) drops it
  // before the join, so the card does not start with an empty line. Names pass through
  // inOwnDirection because an Arabic name can stand in English text and the reverse.
  const about = [
    customer && inOwnDirection(customer),
    [...new Set(payment), inOwnDirection(order.driverName)].join(' / '),
    `${copy.deliveredAt}: ${formatDate(order.deliveredAt, 'date', language)}`,
  ];
  return (
    <Card
      small
      title={reference}
      subtitle={about.filter(Boolean).join('\n')}
      action={<Badge variant="success" label={settlementDetailStateCopy[language].delivered} />}
    >
      <View style={styles.rows}>
        <DataRow label={copy.gross} value={formatMoney(order.grossEligibleSales, language)} />
        <DataRow label={copy.tenantMarkup} value={formatMoney(order.tenantShare, language)} />
        {order.deliveryFee && <DataRow label={copy.deliveryFee} value={formatMoney(order.deliveryFee, language)} />}
        <DataRow
          last
          label={copy.merchantNet}
          value={formatMoney(order.merchantNet, language)}
          valueColor={palette.green}
        />
      </View>
      <Button kind="secondary" label={copy.openOrder} spokenLabel={`${copy.openOrder} ${reference}`} onPress={onOpen} />
    </Card>
  );
}

const styles = StyleSheet.create({ rows: { alignSelf: 'stretch' } });
