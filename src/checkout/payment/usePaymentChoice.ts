import { skipToken, useQuery, useQueryClient } from '@tanstack/react-query';
import { useCustomer } from '@/accounts/useCustomer';
import { qk } from '@/core/queryKeys';
import type { ShamCashMode } from '../shamCash';

type PaymentChoice = { method: 'COD' | 'SHAM_CASH'; mode: ShamCashMode };

const usual: PaymentChoice = { method: 'COD', mode: 'FULL_SHAM_CASH' };

/**
 * How the person wants to pay for the basket as it is. It outlives the screen: whoever goes back to change the address
 * need not choose again. Like everything about the payment, it goes with a change of the basket and with the order.
 */
export function usePaymentChoice() {
  const { scope } = useCustomer();
  const cache = useQueryClient();
  const queryKey = [...qk.customer.paymentIntent(), ...scope, 'choice'];
  const { data: choice = usual } = useQuery({ queryKey, queryFn: skipToken, initialData: usual });
  return { choice, choose: (next: PaymentChoice) => void cache.setQueryData(queryKey, next) };
}
