import { z } from 'zod';
import { hasApiErrorCode } from '@/core/apiError';
import { call } from '@/core/call';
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

/** Refuses any other answer, such as the error page of a gateway, which would read as an empty basket. */
const cartAnswer = z
  .union([z.array(z.unknown()), z.record(z.string(), z.unknown())])
  .transform((payload): SupportedCustomerCart => normalizeCustomerBackendCart(payload));

export async function fetchCustomerBackendCart(session: MobileSession): Promise<CustomerBackendCart> {
  try {
    return await http({ path: '/api/customer/cart', ...call(session), answer: cartAnswer });
  } catch (error) {
    if (hasApiErrorCode(error, 'NOT_FOUND')) return unsupportedCustomerCart;
    throw error;
  }
}

export function addCustomerCartItem(session: MobileSession, input: CustomerCartAddInput, cartRevision: CartRevision) {
  return http({
    method: 'POST',
    path: '/api/customer/cart/items',
    ...call(session),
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
    ...call(session),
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
    ...call(session),
    answer: cartAnswer,
  });
}

export function clearCustomerCart(session: MobileSession, cartRevision: CartRevision) {
  return http({
    method: 'DELETE',
    ...customerCartClearPath(cartRevision),
    ...call(session),
    answer: cartAnswer,
  });
}

/** Puts the lines of an earlier order into the basket. */
export function reorderCustomerCart(session: MobileSession, orderId: string, expectedCartUpdatedAt: CartRevision) {
  return http({
    method: 'POST',
    path: '/api/customer/orders/{orderId}/reorder',
    values: { orderId },
    ...call(session),
    body: { expectedCartUpdatedAt },
    answer: cartAnswer,
  });
}
