import { z } from 'zod';
import { hasApiErrorCode } from '@/core/apiError';
import { call } from '@/core/call';
import { asRecord } from '@/core/coercion';
import { anyRecord } from '@/core/fields';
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
  unsupportedCustomerCart,
} from './cart';

type CartRevision = CustomerBackendCart['updatedAt'];

/**
 * Where a customer has no basket yet, some servers answer with nothing. Any other answer is refused, such as the error page
 * of a gateway, which would read as an empty basket.
 */
const cartAnswer = z
  .union([z.array(z.unknown()), anyRecord, z.literal([null, undefined, ''])])
  .transform(normalizeCustomerBackendCart);

/** Some servers answer a change with no more than a word, which would read as an empty basket. The basket is then read. */
const changedCart = z
  .custom<unknown>((answer) => Array.isArray(answer) || ['items', 'cart'].some((name) => name in asRecord(answer)))
  .transform(normalizeCustomerBackendCart);

export async function fetchCustomerBackendCart(session: MobileSession): Promise<CustomerBackendCart> {
  try {
    return await http({ path: '/api/customer/cart', ...call(session), mayAnswerNo: true, answer: cartAnswer });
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
    answer: changedCart,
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
    answer: changedCart,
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
    answer: changedCart,
  });
}

export function clearCustomerCart(session: MobileSession, cartRevision: CartRevision) {
  return http({
    method: 'DELETE',
    ...customerCartClearPath(cartRevision),
    ...call(session),
    answer: changedCart,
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
    answer: changedCart,
  });
}
