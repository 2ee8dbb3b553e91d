/*
 * Draws one order of the list as a card, with its reference, status, facts, total and buttons.
 * Everything comes from the order row except the note under a wallet payment, which is looked up
 * in the payments that the screen reads once for all cards of the page. The buttons lead either to
 * the order's own route, with the tab to open, or to the dispatch screen with the order's id. The
 * card keeps no state and changes nothing in the order.
 */
import { StyleSheet, View } from 'react-native';
import type { CentralGateway } from '@/payments/centralGateway';
import { Button } from '@/ui/controls/Button';
import { Card } from '@/ui/controls/Card';
import { Text } from '@/ui/controls/Text';
import { useI18n } from '@/ui/language/I18nProvider';
import { formatDate } from '@/ui/locale/formatDate';
import { inOwnDirection } from '@/ui/locale/locale';
import { formatMoney } from '@/ui/money/formatMoney';
import { openScreen } from '@/ui/openScreen';
import { font } from '@/ui/theme/fonts';
import { useTheme } from '@/ui/theme/useTheme';
import { Badge } from '@/ui/widgets/Badge';
import { Fact } from '../kit/Fact';
import { localizeTenantStatusLabel } from '../kit/tenantStatus.copy';
import { cashBesideWallet } from './cashAtDoor';
import {
  canOpenDispatch,
  customerNameOf,
  mayOweDelivery,
  orderAddress,
  orderLocation,
  orderReference,
  statusVariant,
} from './orderList';
import { copyFor, paymentMethodLabel } from './orderList.copy';
import { driverIdOf, type TenantOrderRow } from './tenantOrders';

type TenantOrderCardProps = {
  order: TenantOrderRow;
  /** Undefined while they are read, and for whoever may not see them. */
  payments: CentralGateway | undefined;
};

export function TenantOrderCard({ order, payments }: TenantOrderCardProps) {
  const { language } = useI18n();
  const { theme } = useTheme();
  const copy = copyFor(language);
  // Kept without inOwnDirection because the spoken labels use it as it is. The list repeats the
  // same four buttons on each card, so the reference in the label tells them apart for a screen
  // reader.
  const reference = orderReference(order);

  // The payment note depends on mayOweDelivery. If it is true, cashBesideWallet finds the verified
  // payment that holds this order: 800,000 minor units of cash read as 8,000 to pay at the door,
  // and 0 reads as paid. While payments is undefined it gives the general text for paid by wallet,
  // so no amount is claimed too early. Otherwise the note is the order's own payment status.
  return (
    <Card>
      <View style={styles.head}>
        <View style={styles.rest}>
          <Text style={[styles.reference, { color: theme.text }]}>{inOwnDirection(reference)}</Text>
          <Text style={[styles.note, { color: theme.textSecondary }]}>
            {`${copy.createdAt}: ${formatDate(order.createdAt, 'dateAndTime', language)}`}
          </Text>
        </View>
        <Badge
          size="md"
          label={localizeTenantStatusLabel(order.status, language)}
          variant={statusVariant(order.status)}
        />
      </View>
      <View style={styles.facts}>
        <Fact label={copy.store} value={order.merchantName ?? '-'} />
        <Fact
          label={copy.customer}
          value={customerNameOf(order) ?? copy.customer}
          note={order.customer.phone ? inOwnDirection(order.customer.phone) : copy.noPhone}
        />
        <Fact
          label={copy.destination}
          value={orderAddress(order, language) || '-'}
          note={orderLocation(order, language) || '-'}
        />
        <Fact label={copy.driver} value={order.driverName ?? (driverIdOf(order) ? '-' : copy.waitingForDispatch)} />
        <Fact
          label={copy.payment}
          value={paymentMethodLabel(order.paymentMethod, language)}
          note={
            mayOweDelivery(order)
              ? cashBesideWallet(order.id, payments, language)
              : `${copy.paymentStatus}: ${localizeTenantStatusLabel(order.paymentStatus, language)}`
          }
        />
      </View>
      <Text style={[styles.total, { color: theme.text }]}>
        {`${copy.total}: ${formatMoney(order.total, language)}`}
      </Text>
      <View style={styles.buttons}>
        {(['view', 'timeline', 'about'] as const).map((tab) => (
          <View key={tab} style={styles.button}>
            <Button
              kind="secondary"
              label={copy[tab]}
              spokenLabel={`${copy[tab]} ${reference}`}
              onPress={() => openScreen({ pathname: '/(tenant)/orders/[id]', params: { id: order.id, tab } })}
            />
          </View>
        ))}
        <View style={styles.button}>
          <Button
            label={copy.dispatch}
            spokenLabel={`${copy.dispatch} ${reference}`}
            disabled={!canOpenDispatch(order)}
            onPress={() => openScreen({ pathname: '/(tenant)/dispatch', params: { orderId: order.id } })}
          />
        </View>
      </View>
    </Card>
  );
}

/**
 * The buttons share the width by their basis of 120. In a row of 300 points two fit (120 + 8 + 120
 * = 248) and a third does not, so they stand two by two, each grown to 146.
 */
const styles = StyleSheet.create({
  head: { flexDirection: 'row', flexWrap: 'wrap', alignItems: 'flex-start', gap: 12 },
  // On a narrow phone, a long status moves below the reference, which must not be broken.
  rest: { flexGrow: 1, flexShrink: 1, flexBasis: 130 },
  reference: { ...font.bold, fontSize: 16, lineHeight: 25 },
  note: { ...font.regular, fontSize: 12, lineHeight: 20 },
  facts: { flexDirection: 'row', flexWrap: 'wrap', gap: 8 },
  total: { ...font.bold, fontSize: 15, lineHeight: 24 },
  buttons: { flexDirection: 'row', flexWrap: 'wrap', gap: 8 },
  button: { flexGrow: 1, flexBasis: 120 },
});
