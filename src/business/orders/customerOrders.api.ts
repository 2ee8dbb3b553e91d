/*
 * Sends the customer's requests about orders and hands back what the mappers of the neighbouring
 * modules make of the answers. A read gives the result of its schema, and tracking and live
 * location then take one more step here. A command may be answered without the order:
 * `orderAfterStep` then yields nothing and the order is fetched again through
 * `getCustomerOrderDetails`, wrapped in `afterSending` because the command itself has already gone
 * out. Changes to a placed order also carry the `updatedAt` that the customer saw and an
 * idempotency key.
 */
import { z } from 'zod';
import { afterSending } from '@/core/apiError';
import { call } from '@/core/call';
import { asRecord } from '@/core/coercion';
import { recordWithId } from '@/core/fields';
import { http } from '@/core/http';
import { eachOnce, listAnswer } from '@/core/listOf';
import type { MobileSession } from '@/core/session/record';
import { randomUuid } from '@/platform/randomId';
import { type CustomerOrder, mapCustomerOrder } from './customerOrders';
import { readFinishedOnce } from './finishedOrders';
import { type CustomerLiveLocation, liveLocationSchema } from './liveLocation';
import { orderAfterCommand } from './orderRecord';
import {
  type CustomerOrderRevisionResult,
  mapRevisionDetails,
  requireCustomerOrderExpectedUpdatedAt,
} from './orderRevision';
import { type CustomerOrderTracking, mapCustomerOrderTracking } from './orderTracking';

/**
 * The id is checked before mapping, because `mapCustomerOrder` fills gaps with defaults and would
 * make an order even of an answer that holds none.
 */
const customerOrder = recordWithId.transform(mapCustomerOrder);
// What was read for the list stays there, as it may hold less than the order's own answer.
const customerOrders = listAnswer(recordWithId.transform(readFinishedOnce(mapCustomerOrder))).transform(eachOnce);
/**
 * May yield no order, so whoever uses it needs a fallback after `??`.
 */
const orderAfterStep = orderAfterCommand(customerOrder);
/**
 * Two readers go over the same raw answer, which is why it enters as unknown. The revision is read
 * on its own, so it is kept even when the answer holds no order.
 */
const revisedOrder = z.unknown().transform((answer) => ({
  order: orderAfterStep.parse(answer),
  revision: mapRevisionDetails(asRecord(answer).revision),
}));

/**
 * A finished order may be the very object that an earlier call returned, so callers must not
 * modify what they get.
 */
export async function listCustomerOrders(session: MobileSession): Promise<CustomerOrder[]> {
  return http({ path: '/api/customer/orders', ...call(session), answer: customerOrders });
}

export async function getCustomerOrderDetails(session: MobileSession, orderId: string): Promise<CustomerOrder> {
  return http({
    path: '/api/customer/orders/{orderId}',
    values: { orderId },
    ...call(session),
    answer: customerOrder,
  });
}

/**
 * Only `status` is required of the answer; the rest is left to `mapCustomerOrderTracking`.
 */
export async function getCustomerOrderTracking(
  session: MobileSession,
  orderId: string,
): Promise<CustomerOrderTracking> {
  // A loose object keeps the fields that the schema doesn't name. A plain `z.object` would strip
  // them, and the mapper would find neither position nor mode.
  const answer = await http({
    path: '/api/customer/orders/{orderId}/tracking',
    values: { orderId },
    ...call(session),
    answer: z.looseObject({ status: z.string() }),
  });
  // The id comes from the request, so the result names its order even if the answer doesn't.
  return mapCustomerOrderTracking(answer, orderId);
}

/**
 * Gives the position as it was answered, without judging its age. `sanitizeCustomerLocation` does
 * that, as it needs the current time and the order's driver.
 */
export async function getCustomerOrderLiveLocation(
  session: MobileSession,
  orderId: string,
): Promise<CustomerLiveLocation> {
  const location = await http({
    path: '/api/customer/orders/{orderId}/live-location',
    values: { orderId },
    ...call(session),
    answer: liveLocationSchema,
  });
  // A position that belongs to another order must not reach this customer's map, so a different id
  // fails the call instead of giving an empty position.
  if (location.orderId !== orderId) throw new Error('Live location scope mismatch');
  return location;
}

/**
 * A choice is named by its group and its own id, the same pair without which `mapSelection` drops
 * a choice.
 */
type ChosenChoice = { groupId: string; id: string };

export type OrderRevisionInput = {
  /** `updatedAt` of the order as the customer saw it when changing it. */
  expectedUpdatedAt: string;
  /**
   * All lines of the order, or undefined if none has changed: the server prices and checks anew every line that it is
   * sent.
   */
  items?: {
    productId: string;
    quantity: number;
    variantId: string | null;
    /**
     * Options and add-ons go out as two lists, whereas an order that was read holds both in
     * `selectedOptions`, told apart by `kind`.
     */
    options: ChosenChoice[];
    addOns: ChosenChoice[];
  }[];
  address?: string;
  addressHouseNumber?: string;
  addressLine2?: string;
  addressCity?: string;
  addressRegion?: string;
  addressZip?: string;
  addressCountry?: string;
  addressNotes?: string;
};

/** Changes a placed order. A retry of the same change must use the same idempotency key, so that it counts once. */
export async function reviseCustomerOrder(
  session: MobileSession,
  orderId: string,
  input: OrderRevisionInput,
  idempotencyKey: string,
): Promise<CustomerOrderRevisionResult> {
  // Checked before anything is sent. The body below spreads `input` first, so this result replaces
  // the raw field of the same name.
  const expectedUpdatedAt = requireCustomerOrderExpectedUpdatedAt(input.expectedUpdatedAt);
  // Without lines, this is the same command as `updateCustomerOrderDelivery`, whose key has another header.
  const keyHeader = input.items ? 'idempotency-key' : 'x-idempotency-key';
  const revised = await http({
    method: 'PATCH',
    path: '/api/customer/orders/{orderId}',
    values: { orderId },
    ...call(session, { [keyHeader]: idempotencyKey }),
    body: { ...input, idempotencyKey, expectedUpdatedAt },
    answer: revisedOrder,
  });
  // Awaited here, unlike in the other commands, since the next line spreads the order and a
  // promise has no order fields to spread.
  const order = revised.order ?? (await afterSending(getCustomerOrderDetails(session, orderId)));
  // An answer with only a revision thus gives the order as read again plus that revision; one
  // without a revision gives the order alone.
  return revised.revision ? { ...order, revision: revised.revision } : order;
}

export type CustomerDeliveryUpdate = {
  expectedUpdatedAt: string;
  street: string;
  houseNumber: string;
  extraDetails?: string;
  cityName: string;
  regionName?: string;
  zipCode: string;
  countryCode: string;
  notes?: string;
};

/**
 * Changes where an order goes and leaves its lines out of the body. The key is made anew on every
 * call, so a second call carries another key; a caller that wants to repeat the same change under
 * one key needs `reviseCustomerOrder`.
 */
export async function updateCustomerOrderDelivery(
  session: MobileSession,
  orderId: string,
  update: CustomerDeliveryUpdate,
): Promise<CustomerOrder> {
  const idempotencyKey = `customer-order-revision:${randomUuid()}`;
  // Optional parts that are missing go out as empty text, so the body names the whole address.
  // With no `regionName`, for example, `addressRegion` is ''.
  const order = await http({
    method: 'PATCH',
    path: '/api/customer/orders/{orderId}',
    values: { orderId },
    ...call(session, { 'x-idempotency-key': idempotencyKey }),
    body: {
      idempotencyKey,
      expectedUpdatedAt: requireCustomerOrderExpectedUpdatedAt(update.expectedUpdatedAt),
      address: update.street,
      addressHouseNumber: update.houseNumber,
      addressLine2: update.extraDetails ?? '',
      addressCity: update.cityName,
      addressRegion: update.regionName ?? '',
      addressZip: update.zipCode,
      addressCountry: update.countryCode,
      addressNotes: update.notes ?? '',
    },
    answer: orderAfterStep,
  });
  return order ?? afterSending(getCustomerOrderDetails(session, orderId));
}

export async function cancelCustomerOrder(session: MobileSession, orderId: string): Promise<CustomerOrder> {
  const order = await http({
    method: 'POST',
    path: '/api/customer/orders/{orderId}/cancel',
    values: { orderId },
    ...call(session),
    body: {},
    answer: orderAfterStep,
  });
  return order ?? afterSending(getCustomerOrderDetails(session, orderId));
}

export async function confirmCustomerOrderReceipt(session: MobileSession, orderId: string): Promise<CustomerOrder> {
  const order = await http({
    method: 'POST',
    path: '/api/orders/{orderId}/confirm-received',
    values: { orderId },
    ...call(session),
    answer: orderAfterStep,
  });
  return order ?? afterSending(getCustomerOrderDetails(session, orderId));
}
