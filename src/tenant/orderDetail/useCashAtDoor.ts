import { normalizePaymentMethod } from '@/business/orders/orderPayment';
import { customerCheckoutLabel } from '@/checkout/orderLabels';
import { readMinor } from '@/core/money';
import { paidByWallet } from '@/payments/paidByWallet.copy';
import { useWalletPayments } from '@/payments/walletPayments.queries';
import { useI18n } from '@/ui/language/I18nProvider';
import { formatMoney } from '@/ui/money/formatMoney';
import { isExpected, mayOweDelivery } from '../orders/orderList';
import type { TenantOrderDetails } from './orderDetail';

/** What the driver has to collect, in words. Undefined once the customer has paid it, or while nothing is paid yet. */
export function useCashAtDoor(order: TenantOrderDetails): string | undefined {
  const { language } = useI18n();
  const isByWallet = mayOweDelivery(order);
  const { data } = useWalletPayments(isByWallet);
  const isThis = ({ orderId }: { orderId: string }) => orderId === order.id;
  const inCash = (amount: Parameters<typeof formatMoney>[0]) =>
    `${customerCheckoutLabel(language, 'cashAtDoor')}: ${formatMoney(amount, language)}`;

  if (!isByWallet) {
    const isCash = normalizePaymentMethod(order.paymentMethod) === 'COD' && isExpected(order);
    return isCash ? inCash(order.total) : undefined;
  }
  // An earlier payment may have run out before this one.
  const payment = data?.collections.find(({ verifiedAt, orders }) => verifiedAt && orders.some(isThis));
  const part = payment?.orders.find(isThis);
  if (!payment || !part) return paidByWallet[language];
  return inCash(readMinor(part.cashMinor, payment.currencyCode));
}
