import type { CustomerOrder } from '@/business/orders/customerOrders';
import { useI18n } from '@/ui/language/I18nProvider';
import { waitsForCustomer } from './orderGroup';
import { useCustomerOrderGroup } from './orderGroup.queries';
import { groupCopy } from './tracking.copy';

/**
 * For the card of an order under way: what waits for the customer's answer, after another store of her basket has
 * refused. The order's page asks the question itself.
 */
export function useGroupQuestion(order: CustomerOrder): string | undefined {
  const { language } = useI18n();
  const { group } = useCustomerOrderGroup(order);
  return group && waitsForCustomer(group) ? groupCopy[language].title : undefined;
}
