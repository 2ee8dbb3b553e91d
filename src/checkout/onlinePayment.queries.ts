/*
 * Offers the payment intent as a cached read whose key ties it to the customer, language, method,
 * place and price it was requested for.
 */
import { useCustomer } from '@/accounts/useCustomer';
import { qk } from '@/core/queryKeys';
import { requireUser } from '@/core/session/guard';
import { useRead } from '@/ui/reads/useRead';
import type { CustomerSavedLocation } from './addresses';
import { customerPaymentIntentFingerprintSegment } from './cart';
import type { OnlineMethod } from './onlinePayment';
import { requestCustomerPaymentIntent } from './onlinePayment.api';
import { locationKey, useCustomerCheckoutQuote } from './quote.queries';

const TWO_HOURS = 2 * 60 * 60 * 1000;

type IntentOptions = { enabled?: boolean; methodId?: OnlineMethod; deliveryLocation?: CustomerSavedLocation };

/** An online payment for the basket at its present price. It is requested only through `refetch`. */
export function useCustomerPaymentIntent({ enabled, methodId = 'CARD', deliveryLocation }: IntentOptions = {}) {
  const { user, language, scope } = useCustomer();
  // `enabled` governs only this quote, whose fingerprint goes into the key below. A changed price
  // thus leads to another cache entry instead of reusing a payment for the old amount.
  const { data: quote } = useCustomerCheckoutQuote({ enabled, deliveryLocation });
  // The key must begin with the payment intent key and the scope: a successful confirmation
  // removes the entries under exactly that prefix.
  return useRead({
    queryKey: [
      ...qk.customer.paymentIntent(),
      ...scope,
      language,
      methodId,
      locationKey(deliveryLocation),
      customerPaymentIntentFingerprintSegment(quote?.quoteFingerprint),
    ],
    queryFn: async () => requestCustomerPaymentIntent(requireUser(user), methodId, deliveryLocation),
    enabled: false,
    staleTime: TWO_HOURS,
    gcTime: TWO_HOURS,
  });
}
