/*
 * Shows one store's settlement as a block of amounts, as a button that shares it as a PDF, and as
 * a full-screen sheet with its orders. The amounts and the button are exported, so a card in the
 * ledger and the head of the sheet show the same thing. The sheet takes its orders out of the
 * overview that is already loaded, while the button asks the server for a document. Amounts come
 * in as money values and are only formatted here, in the language of the user.
 */
import { FlashList } from '@shopify/flash-list';
import { useMemo } from 'react';
import { StyleSheet, View } from 'react-native';
import type { Money } from '@/core/money';
import { deliveryFeeIn } from '@/finance/statements/deliveryFee';
import { Card } from '@/ui/controls/Card';
import { knownText } from '@/ui/language/copyTable';
import { useI18n } from '@/ui/language/I18nProvider';
import { formatDate } from '@/ui/locale/formatDate';
import { inOwnDirection } from '@/ui/locale/locale';
import { formatMoney } from '@/ui/money/formatMoney';
import { SteadyScroll } from '@/ui/page/SteadyScroll';
import { inButtonRow } from '@/ui/widgets/buttonRow';
import { Fact, Facts } from '../kit/Fact';
import { FullScreenSheet } from '../kit/FullScreenSheet';
import { PdfButton } from '../kit/PdfButton';
import { settlementsCopy } from './finance.copy';
import {
  ordersOf,
  type SettledOrder,
  type SettlementPeriod,
  type StoreSettlement,
  type TenantSettlementOverview,
} from './settlements';
import { useShareSettlementPdf } from './settlements.queries';

type Printed = { store: StoreSettlement; period: SettlementPeriod; channel?: string };

export function SettlementPdfButton({ store, period, channel }: Printed) {
  const { language } = useI18n();
  const copy = settlementsCopy[language];
  // mutateAsync returns a promise, which lets PdfButton follow the sharing to its end or failure.
  // Plain mutate would return nothing to wait for.
  const { mutateAsync: share } = useShareSettlementPdf();
  const { storeId, storeName } = store;
  return (
    <PdfButton
      label={copy.exportPdf}
      subject={storeName}
      share={() => share({ storeId, storeName, period, channel })}
      style={inButtonRow(2)}
    />
  );
}

/** A store's sales, and the shares of the store and the operator. */
export function SettlementFacts({ store }: { store: StoreSettlement }) {
  const { language } = useI18n();
  const copy = settlementsCopy[language];
  return (
    <Facts>
      <Fact label={copy.grossSales} value={formatMoney(store.grossEligibleSales, language)} />
      <Fact label={copy.tenantShare} value={formatMoney(store.tenantRevenueShare, language)} />
      <DeliveryFee net={store.merchantNet} sales={store.grossEligibleSales} share={store.tenantRevenueShare} />
      <Fact label={copy.merchantNet} value={formatMoney(store.merchantNet, language)} />
    </Facts>
  );
}

/**
 * A Record has no optional keys, so a caller must pass all three amounts, even one that is
 * undefined.
 */
type DeliveryFeeProps = Record<'net' | 'sales' | 'share', Money | undefined>;

/**
 * The fee is not read from a field of its own: deliveryFeeIn works it out from the other three
 * amounts. The row is left out when there is no fee.
 */
function DeliveryFee({ net, sales, share }: DeliveryFeeProps) {
  const { language } = useI18n();
  const fee = deliveryFeeIn(net, sales, share);
  return fee && <Fact label={settlementsCopy[language].deliveryFee} value={formatMoney(fee, language)} />;
}

type StoreOrdersSheetProps = Printed & { overview: TenantSettlementOverview; onClose: () => void };

/** The orders behind a store's settlement. */
export function StoreOrdersSheet({ overview, onClose, ...printed }: StoreOrdersSheetProps) {
  const { language } = useI18n();
  const copy = settlementsCopy[language];
  // The store, period and channel stay together in one object, so the PDF button below gets
  // exactly what the sheet was opened with.
  const { store } = printed;
  // ordersOf checks every order of the store against a schema and builds a new array. Without the
  // memo each render would repeat that and hand the list new data. A store without orders gives an
  // empty array.
  const orders = useMemo(() => ordersOf(overview, store.storeId), [overview, store.storeId]);
  return (
    <FullScreenSheet visible title={store.storeName || store.storeId} eyebrow={copy.detailTitle} onClose={onClose}>
      <View style={styles.list}>
        <FlashList
          data={orders}
          // An order that was paid in two ways may be listed twice.
          keyExtractor={(_, index) => String(index)}
          renderItem={({ item }) => <OrderCard order={item} />}
          renderScrollComponent={SteadyScroll}
          ItemSeparatorComponent={() => <View style={styles.gap} />}
          ListHeaderComponent={
            <View style={styles.head}>
              <SettlementFacts store={store} />
              <SettlementPdfButton {...printed} />
            </View>
          }
          contentContainerStyle={styles.content}
        />
      </View>
    </FullScreenSheet>
  );
}

function OrderCard({ order }: { order: SettledOrder }) {
  const { language } = useI18n();
  const copy = settlementsCopy[language];
  // Both texts have a fallback by now: orderRef is the order's id when it has no reference, and
  // channel is "-" when neither a channel nor a method is known. A channel without a text in the
  // copy is shown as it came.
  const { orderRef, channel, deliveredAt } = order;
  return (
    <Card small title={inOwnDirection(orderRef)}>
      <Facts>
        <Fact label={copy.paymentChannel} value={knownText(copy, channel) ?? channel} />
        <Fact label={copy.deliveredAt} value={formatDate(deliveredAt, 'dateAndTime', language) || '-'} />
        <Fact label={copy.grossSales} value={formatMoney(order.grossSales, language)} />
        <Fact label={copy.tenantShare} value={formatMoney(order.tenantShare, language)} />
        <DeliveryFee net={order.merchantNet} sales={order.grossSales} share={order.tenantShare} />
        <Fact label={copy.merchantNet} value={formatMoney(order.merchantNet, language)} />
      </Facts>
    </Card>
  );
}

/**
 * FlashList needs a parent of bounded height, which flex: 1 gives it. The gap stands only between
 * orders, so the head brings its own space below.
 */
const styles = StyleSheet.create({
  list: { flex: 1 },
  content: { width: '100%', maxWidth: 720, alignSelf: 'center', padding: 16 },
  head: { gap: 12, paddingBottom: 12 },
  gap: { height: 10 },
});
