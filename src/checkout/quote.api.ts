import { z } from 'zod';
import { call } from '@/core/call';
import { http } from '@/core/http';
import type { MobileSession } from '@/core/session/record';
import { type CustomerSavedLocation, customerCheckoutLocationPayload } from './addresses';
import { normalizeCheckoutQuote } from './quote';
import type { ShamCashMode } from './shamCash';

export type QuoteRequest = {
  /** Where the order is to go. Without it the basket is priced as far as that is possible. */
  deliveryLocation?: CustomerSavedLocation;
  includeShamCash?: boolean;
  methodId?: string;
  shamCashMode?: ShamCashMode;
};

const quoteAnswer = z.record(z.string(), z.unknown()).transform(normalizeCheckoutQuote);

export function fetchCustomerCheckoutQuote(session: MobileSession, request: QuoteRequest) {
  const { deliveryLocation, includeShamCash, methodId, shamCashMode } = request;
  return http({
    method: 'POST',
    path: '/api/customer/checkout/quote',
    ...call(session),
    body: {
      ...placeOf(deliveryLocation),
      ...(includeShamCash && { includeShamCash }),
      ...(methodId && { methodId }),
      ...(shamCashMode && { shamCashMode }),
    },
    mayAnswerNo: true,
    answer: quoteAnswer,
  });
}

/** The address in a request: an address book entry by its id, any other address in full. */
export function placeOf(deliveryLocation: CustomerSavedLocation | undefined) {
  if (deliveryLocation?.savedAddressId) return { addressId: deliveryLocation.savedAddressId };
  const location = customerCheckoutLocationPayload(deliveryLocation);
  return location && { location };
}
