import { skipToken, useQueryClient } from '@tanstack/react-query';
import { useCustomer } from '@/accounts/useCustomer';
import { qk } from '@/core/queryKeys';
import { useRead } from '@/ui/reads/useRead';
import type { ShamCashMode } from '../shamCash';

type PaymentChoice = { method: 'COD' | 'SHAM_CASH'; mode: ShamCashMode };

const usual: PaymentChoice = { method: 'COD', mode: 'FULL_SHAM_CASH' };

/**
 * The payment method that the customer has chosen for the current basket. The query cache holds it beside the payment
 * intent: it survives a visit to the address screen, and is dropped when the basket changes or is ordered.
 */
export function usePaymentChoice() {
  const { scope } = useCustomer();
  const cache = useQueryClient();
  const queryKey = [...qk.customer.paymentIntent(), ...scope, 'choice'];
  const { data: choice = usual } = useRead({ queryKey, queryFn: skipToken, initialData: usual });
  return { choice, choose: (next: PaymentChoice) => void cache.setQueryData(queryKey, next) };
}
