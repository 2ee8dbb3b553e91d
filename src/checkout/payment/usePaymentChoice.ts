import { skipToken, useQueryClient } from '@tanstack/react-query';
import { useCustomer } from '@/accounts/useCustomer';
import { useRead } from '@/ui/reads/useRead';
import type { ShamCashMode } from '../shamCash';

type PaymentChoice = { method: 'COD' | 'SHAM_CASH'; mode: ShamCashMode };

const usual: PaymentChoice = { method: 'COD', mode: 'FULL_SHAM_CASH' };

/** The payment method that the customer has chosen. It stays chosen when the basket changes, and for the next order. */
export function usePaymentChoice() {
  const { scope } = useCustomer();
  const cache = useQueryClient();
  const queryKey = ['customer-payment-choice', ...scope];
  const { data: choice = usual } = useRead({ queryKey, queryFn: skipToken, initialData: usual });
  return { choice, choose: (next: PaymentChoice) => void cache.setQueryData(queryKey, next) };
}
