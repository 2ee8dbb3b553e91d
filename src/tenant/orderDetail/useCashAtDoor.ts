import { normalizePaymentMethod } from '@/business/orders/orderPayment';
import { customerCheckoutLabel } from '@/checkout/orderLabels';
import { readMinor } from '@/core/money';
import { paidByWallet } from '@/payments/paidByWallet.copy';
import { useWalletPayments } from '@/payments/walletPayments.queries';
import { useI18n } from '@/ui/language/I18nProvider';
import { formatMoney } from '@/ui/money/formatMoney';
import { localizeTenantStatusLabel } from '../kit/tenantStatus.copy';
import { isExpected, mayOweDelivery } from '../orders/orderList';
import { paymentMethodLabel } from '../orders/orderList.copy';
import type { TenantOrderDetails } from './orderDetail';

/**
 * Whether the customer still pays in cash at the door, in words. Undefined once the order has arrived, and while the
 * wallet has paid nothing.
 */
export function useCashAtDoor(order: TenantOrderDetails): string | undefined {
  const { language } = useI18n();
  const isByWallet = mayOweDelivery(order);
  const { data } = useWalletPayments(isByWallet);
  const isThis = ({ orderId }: { orderId: string }) => orderId === order.id;

  if (!isByWallet) {
    const isCash = normalizePaymentMethod(order.paymentMethod) === 'COD' && isExpected(order);
    // The amount is the total, which stands above.
    return isCash ? paymentMethodLabel(order.paymentMethod, language) : undefined;
  }
  // An earlier payment may have run out before this one.
  const payment = data?.collections.find(({ verifiedAt, orders }) => verifiedAt && orders.some(isThis));
  const part = payment?.orders.find(isThis);
  const cash = payment && part && readMinor(part.cashMinor, payment.currencyCode);
  if (!cash) return paidByWallet[language];
  return cash.minor > 0n
    ? `${customerCheckoutLabel(language, 'cashAtDoor')}: ${formatMoney(cash, language)}`
    : localizeTenantStatusLabel('PAID', language);
}
