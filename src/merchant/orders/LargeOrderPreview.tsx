/*
 * Renders one order in full beside the list, or an empty state when there is none. The parent list
 * chooses the order and limits the height of the wrapper, so long contents scroll inside the card
 * while the list keeps its own offset. Status, money, address and date pass through the shared
 * formatters in the language of the app. It changes nothing about the order: its one button hands
 * the order back through `onOpen`.
 */
import { StyleSheet, View } from 'react-native';
import type { Order } from '@/business/orders/order';
import { Button } from '@/ui/controls/Button';
import { Text } from '@/ui/controls/Text';
import { useI18n } from '@/ui/language/I18nProvider';
import { formatDate } from '@/ui/locale/formatDate';
import { localeArrow } from '@/ui/locale/locale';
import { formatMoney } from '@/ui/money/formatMoney';
import { SteadyScroll } from '@/ui/page/SteadyScroll';
import { borderRadius, spacing } from '@/ui/theme/commerceTokens';
import { font } from '@/ui/theme/fonts';
import { useTheme } from '@/ui/theme/useTheme';
import { Badge } from '@/ui/widgets/Badge';
import { EmptyState } from '@/ui/widgets/CommerceEmptyState';
import { AcceptanceBand } from './AcceptanceBand';
import { merchantStatusVariant, statusAtCounter } from './merchantOrders';
import { localizeMerchantOrderStatus, localizeMerchantPaymentMethod, merchantOrdersCopy } from './merchantOrders.copy';
import { OrderContents } from './OrderContents';
import { customerLabel, displayOrderReference, shortAddress } from './orderInbox';

type LargeOrderPreviewProps = { order: Order | undefined; onOpen: (order: Order) => void };

/** Preview of an order beside the list, for wide windows. */
export function LargeOrderPreview({ order, onOpen }: LargeOrderPreviewProps) {
  const { language } = useI18n();
  const { theme } = useTheme();
  const copy = merchantOrdersCopy(language);
  // Border and background are kept apart from the padding in `styles.content`. Below they go on
  // the frame of the scroll view, so the border stands still while the padded contents move.
  const card = [styles.card, { backgroundColor: theme.card, borderColor: theme.cardBorder }];
  const secondary = [styles.label, { color: theme.textSecondary }];
  const value = [styles.value, { color: theme.text }];

  // `InboxWithPreview` passes undefined when it has no rows. The hooks stay above this return, so
  // that they run in the same order with and without an order.
  if (!order) {
    return (
      <View style={[card, styles.content]}>
        <EmptyState icon="receipt-outline" title={copy.noOrders} description={copy.subtitle} />
      </View>
    );
  }

  // Label and colour of the badge both come from this mapped status, as on the list card, so the
  // two cannot disagree.
  const status = statusAtCounter(order.status);
  // The labels also serve as React keys, so they must differ from each other. A date that formats
  // to nothing falls back to the raw `createdAt`.
  const facts = [
    { label: copy.total, text: formatMoney(order.total, language) },
    { label: copy.address, text: shortAddress(order, language) },
    { label: copy.payment, text: localizeMerchantPaymentMethod(order.paymentMethod, language) },
    { label: copy.created, text: formatDate(order.createdAt, 'dayAndTime', language) || order.createdAt },
  ];

  return (
    <SteadyScroll nestedScrollEnabled testID="order-preview" style={card} contentContainerStyle={styles.content}>
      <View>
        <Text style={secondary}>{copy.openDetail.toUpperCase()}</Text>
        <Text role="heading" style={[styles.title, { color: theme.text }]}>
          {displayOrderReference(order.id)}
        </Text>
        <Text style={value}>{customerLabel(order)}</Text>
      </View>
      <AcceptanceBand order={order} />
      <OrderContents isLarge order={order} />
      <Badge size="md" label={localizeMerchantOrderStatus(status, language)} variant={merchantStatusVariant(status)} />
      <View style={styles.facts}>
        {facts.map(({ label, text }) => (
          <View key={label} style={styles.fact}>
            <Text style={secondary}>{label}</Text>
            <Text style={value}>{text}</Text>
          </View>
        ))}
      </View>
      <Button label={copy.openDetail} endIcon={localeArrow(language)} onPress={() => onOpen(order)} />
    </SteadyScroll>
  );
}

/**
 * Two facts of 50% fill a row exactly. The space between them is therefore padding inside each
 * fact: a column gap would push the second one onto a line of its own.
 */
const styles = StyleSheet.create({
  card: { borderWidth: 1, borderRadius: borderRadius.xl },
  content: { gap: spacing.lg, padding: spacing.xxl },
  label: { ...font.regular, fontSize: 13, lineHeight: 21 },
  value: { ...font.semibold, fontSize: 15, lineHeight: 25 },
  title: { ...font.bold, fontSize: 24, lineHeight: 38 },
  facts: { flexDirection: 'row', flexWrap: 'wrap', rowGap: spacing.md },
  fact: { width: '50%', paddingEnd: spacing.sm },
});
