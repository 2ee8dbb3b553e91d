/*
 * Draws one badge for an order's status and, if it has a payment status, a second one beside it.
 * Label and colour of a badge are worked out from the same value, so they cannot drift apart.
 */
import { StyleSheet, View } from 'react-native';
import type { Order } from '@/business/orders/order';
import { useI18n } from '@/ui/language/I18nProvider';
import { spacing } from '@/ui/theme/commerceTokens';
import { Badge } from '@/ui/widgets/Badge';
import { merchantPaymentStatusVariant, merchantStatusVariant, statusAtCounter } from './merchantOrders';
import { localizeMerchantOrderStatus, localizeMerchantPaymentStatus } from './merchantOrders.copy';

/** The status of an order and of its payment. */
export function OrderBadges({ order }: { order: Order }) {
  // Checked before drawing, because the localizer would name a missing payment status
  // 'Authorized'.
  const { paymentStatus } = order;
  const { language } = useI18n();
  const status = statusAtCounter(order.status);
  return (
    <View style={styles.badges}>
      <Badge label={localizeMerchantOrderStatus(status, language)} variant={merchantStatusVariant(status)} />
      {paymentStatus && (
        <Badge
          label={localizeMerchantPaymentStatus(paymentStatus, language)}
          variant={merchantPaymentStatusVariant(paymentStatus)}
        />
      )}
    </View>
  );
}

/**
 * On a narrow row the second badge wraps below the first, and the gap then separates the two
 * lines.
 */
const styles = StyleSheet.create({
  badges: { flexDirection: 'row', flexWrap: 'wrap', alignItems: 'center', gap: spacing.sm },
});
