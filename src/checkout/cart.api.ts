import { z } from 'zod';
import { hasApiErrorCode } from '@/core/apiError';
import { localeHeader } from '@/core/business/localeHeader';
import { http } from '@/core/http';
import type { MobileSession } from '@/core/session/record';
import {
  type CustomerBackendCart,
  type CustomerCartAddInput,
  type CustomerCartItem,
  customerCartAddBody,
  customerCartClearPath,
  customerCartItemDeletePath,
  customerCartUpdateBody,
  normalizeCustomerBackendCart,
  type SupportedCustomerCart,
  unsupportedCustomerCart,
} from './cart';

type CartRevision = CustomerBackendCart['updatedAt'];

/** A page that some gateway sends in place of the basket must not read as an empty one. */
const cartAnswer = z
  .union([z.array(z.unknown()), z.record(z.string(), z.unknown())])
  .transform((payload): SupportedCustomerCart => normalizeCustomerBackendCart(payload));

export async function fetchCustomerBackendCart(session: MobileSession): Promise<CustomerBackendCart> {
  try {
    return await http({ path: '/api/customer/cart', session, headers: localeHeader(session), answer: cartAnswer });
  } catch (error) {
    if (hasApiErrorCode(error, 'NOT_FOUND')) return unsupportedCustomerCart;
    throw error;
  }
}

export function addCustomerCartItem(session: MobileSession, input: CustomerCartAddInput, cartRevision: CartRevision) {
  return http({
    method: 'POST',
    path: '/api/customer/cart/items',
    session,
    headers: localeHeader(session),
    body: customerCartAddBody(input, cartRevision),
    answer: cartAnswer,
  });
}

export function updateCustomerCartItem(
  session: MobileSession,
  itemId: string,
  quantity: number,
  line: CustomerCartItem | undefined,
  cartRevision: CartRevision,
) {
  return http({
    method: 'PATCH',
    path: '/api/customer/cart/items/{itemId}',
    values: { itemId },
    session,
    headers: localeHeader(session),
    body: customerCartUpdateBody(quantity, line?.updatedAt, cartRevision),
    answer: cartAnswer,
  });
}

export function removeCustomerCartItem(
  session: MobileSession,
  itemId: string,
  line: CustomerCartItem | undefined,
  cartRevision: CartRevision,
) {
  return http({
    method: 'DELETE',
    ...customerCartItemDeletePath(itemId, line?.updatedAt, cartRevision),
    session,
    headers: localeHeader(session),
    answer: cartAnswer,
  });
}

export function clearCustomerCart(session: MobileSession, cartRevision: CartRevision) {
  return http({
    method: 'DELETE',
    ...customerCartClearPath(cartRevision),
    session,
    headers: localeHeader(session),
    answer: cartAnswer,
  });
}

/** Puts the lines of an earlier order into the basket. */
export function reorderCustomerCart(session: MobileSession, orderId: string, expectedCartUpdatedAt: CartRevision) {
  return http({
    method: 'POST',
    path: '/api/customer/orders/{orderId}/reorder',
    values: { orderId },
    session,
    headers: localeHeader(session),
    body: { expectedCartUpdatedAt },
    answer: cartAnswer,
  });
}
