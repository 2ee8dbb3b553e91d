import type { Query } from '@tanstack/react-query';
import { useCustomer } from '@/accounts/useCustomer';
import { qk } from '@/core/queryKeys';
import { serverNow } from '@/core/serverClock';
import { requireUser } from '@/core/session/guard';
import { useRead } from '@/ui/reads/useRead';
import type { CustomerSavedLocation } from './addresses';
import { type CheckoutQuote, checkoutQuoteDeadline } from './quote';
import { fetchCustomerCheckoutQuote, placeOf, type QuoteRequest } from './quote.api';

/** The server's quote for the current basket. It is read again when it expires. */
export function useCustomerCheckoutQuote({ enabled = true, ...request }: QuoteRequest & { enabled?: boolean } = {}) {
  const { user, customer, language, scope } = useCustomer();
  const { deliveryLocation, includeShamCash, methodId = '', shamCashMode = '' } = request;
  const asksShamCash = includeShamCash || methodId === 'SHAM_CASH';
  return useRead({
    queryKey: [
      ...qk.customer.quote(),
      ...scope,
      language,
      locationKey(deliveryLocation),
      ...(asksShamCash ? ['sham-cash', methodId || 'DISCOVER', shamCashMode] : []),
    ],
    queryFn: async () => fetchCustomerCheckoutQuote(requireUser(user), request),
    enabled: customer !== null && enabled,
    refetchInterval: untilQuoteRunsOut,
    refetchOnWindowFocus: ({ state }) => hasRunOut(state.data),
  });
}

/**
 * Part of the query key of every read that depends on the delivery address. An entry of the address book counts by its
 * id and version, because the server adds details to what the phone shows right after the customer's choice.
 */
export function locationKey(location: CustomerSavedLocation | undefined): string {
  return location?.hasValidAddress ? JSON.stringify([placeOf(location), location.addressUpdatedAt]) : 'no-address';
}

const MAX_TIMER_MS = 2 ** 31 - 1;
const PAUSE = 30_000;

/**
 * Milliseconds until the quote expires. One that had expired when it arrived, or could not be renewed, is read again
 * after a pause: without it the screen would send requests without end. So is the refusal of a basket, as its store may
 * open again at any time.
 */
function untilQuoteRunsOut(query: Pick<Query<CheckoutQuote>, 'state'>): number | false {
  const { data, dataUpdatedAt, errorUpdatedAt, fetchStatus } = query.state;
  if (!data || fetchStatus === 'fetching') return false;
  if (!data.checkoutAvailable && data.items.length > 0) return PAUSE;
  const deadline = checkoutQuoteDeadline(data);
  if (deadline === undefined) return false;
  const sinceLastAnswer = Date.now() - Math.max(dataUpdatedAt, errorUpdatedAt);
  const left = deadline - serverNow();
  const ranOutSince = left + sinceLastAnswer > 0;
  return Math.min(MAX_TIMER_MS, Math.max(1, ranOutSince ? left + 1 : PAUSE - sinceLastAnswer));
}

export function hasRunOut(quote: CheckoutQuote | undefined): boolean {
  const deadline = quote && checkoutQuoteDeadline(quote);
  return deadline !== undefined && deadline <= serverNow();
}
