import { normalizePaymentMethod } from '@/business/orders/orderPayment';
import { customerCheckoutLabel } from '@/checkout/orderLabels';
import type { Language } from '@/core/market';
import { readMinor } from '@/core/money';
import type { CentralGateway } from '@/payments/centralGateway';
import { paidByWallet } from '@/payments/paidByWallet.copy';
import { useWalletPayments } from '@/payments/walletPayments.queries';
import { useI18n } from '@/ui/language/I18nProvider';
import { formatMoney } from '@/ui/money/formatMoney';
import { localizeTenantStatusLabel } from '../kit/tenantStatus.copy';
import { isExpected, mayOweDelivery } from './orderList';
import { paymentMethodLabel } from './orderList.copy';
import type { TenantOrderRow } from './tenantOrders';

/** What is left to pay in cash at the door for an order that the wallet has paid, in words. */
export function cashBesideWallet(id: string, payments: CentralGateway | undefined, language: Language): string {
  const isThis = ({ orderId }: { orderId: string }) => orderId === id;
  // An earlier payment may have run out before this one.
  const payment = payments?.collections.find(({ verifiedAt, orders }) => verifiedAt && orders.some(isThis));
  const part = payment?.orders.find(isThis);
  const cash = payment && part && readMinor(part.cashMinor, payment.currencyCode);
  if (!cash) return paidByWallet[language];
  return cash.minor > 0n
    ? `${customerCheckoutLabel(language, 'cashAtDoor')}: ${formatMoney(cash, language)}`
    : localizeTenantStatusLabel('PAID', language);
}

/**
 * Whether the customer still pays in cash at the door, in words. Undefined once the order has arrived, and while the
 * wallet has paid nothing.
 */
export function useCashAtDoor(order: TenantOrderRow): string | undefined {
  const { language } = useI18n();
  const isByWallet = mayOweDelivery(order);
  const { data } = useWalletPayments(isByWallet);
  if (isByWallet) return cashBesideWallet(order.id, data, language);
  const isCash = normalizePaymentMethod(order.paymentMethod) === 'COD' && isExpected(order);
  // The amount is the total, which stands above.
  return isCash ? paymentMethodLabel(order.paymentMethod, language) : undefined;
}
