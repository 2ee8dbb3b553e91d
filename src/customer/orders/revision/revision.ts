import type { CustomerOrder } from '@/business/orders/customerOrders';
import type { OrderRevisionInput } from '@/business/orders/customerOrders.api';
import { isLost } from '@/business/orders/orderStatus';
import type { CustomerProduct } from '@/catalogue/marketplace';
import {
  type OrderRevisionDraftItem,
  orderRevisionDraftItems,
  orderRevisionItemsPayload,
} from '@/checkout/revision/revisionDraft';
import type { OrderRevisionAddress } from '@/checkout/revision/storedRevision';
import { ApiError, refusalDetails } from '@/core/apiError';
import { asString, isRecord } from '@/core/coercion';
import { DEVID } from '@/core/market';
import { sameText } from '@/core/sameText';

/** An order with the customer's unsaved changes. */
export type EditedOrder = {
  items: OrderRevisionDraftItem[];
  address: OrderRevisionAddress;
  /** The version of the order from which the changes start. */
  expectedUpdatedAt: string;
};

/** The product of a line, unless the store has stopped selling it. */
export function productOf({ productId }: OrderRevisionDraftItem, catalogue: CustomerProduct[] | undefined) {
  return catalogue?.find(({ id, isAvailable }) => id === productId && isAvailable);
}

export function editOrder(order: CustomerOrder): EditedOrder {
  return {
    items: orderRevisionDraftItems(order),
    address: {
      address: order.deliveryAddress ?? '',
      addressHouseNumber: order.deliveryHouseNumber ?? '',
      addressLine2: order.deliveryAddressLine2 ?? '',
      addressCity: order.deliveryCity ?? '',
      addressRegion: order.deliveryRegion ?? '',
      addressZip: order.deliveryZip ?? '',
      addressCountry: order.deliveryCountry ?? DEVID.country,
      addressNotes: order.notes ?? '',
    },
    expectedUpdatedAt: order.updatedAt,
  };
}

/**
 * The order as a request would change it. A request without lines leaves those of the order; product names, and an
 * address that the request lacks, come from `edited`.
 */
export function withRequested(edited: EditedOrder, input: OrderRevisionInput, order: CustomerOrder): EditedOrder {
  const { items, expectedUpdatedAt: _, ...address } = input;
  const nameOf = (id: string) => edited.items.find(({ productId }) => productId === id)?.productName ?? id;
  const requested = items?.map((item, index) => ({
    ...item,
    key: `${item.productId}:pending:${index}`,
    productName: nameOf(item.productId),
  }));
  return {
    ...edited,
    items: requested ?? orderRevisionDraftItems(order),
    address: { ...edited.address, ...address },
  };
}

export function isChanged(edited: EditedOrder, order: CustomerOrder): boolean {
  const content = ({ items, address }: EditedOrder) => JSON.stringify([orderRevisionItemsPayload(items), address]);
  return content(edited) !== content(editOrder(order));
}

/** Why an order can no longer be changed. */
export function whyClosed({ status }: CustomerOrder): 'lost' | 'locked' {
  return isLost(status) ? 'lost' : 'locked';
}

/** Whether the order is as the request wanted it. Tells the outcome of a request whose answer was lost. */
export function isAsRequested(order: CustomerOrder, input: OrderRevisionInput): boolean {
  const now = editOrder(order);
  const content = ({ items, address }: EditedOrder) => [linesOf(items), addressInput(address)];
  return sameText(content(withRequested(now, input, order)), content(now));
}

/** The lines as sorted texts, so that their order does not count in a comparison. */
function linesOf(items: OrderRevisionDraftItem[]): string[] {
  return orderRevisionItemsPayload(items)
    .map((item) => JSON.stringify(item))
    .sort();
}

/** Whether the lines are still those of the order. Only then does the server not check them again. */
export function haveSameLines(items: OrderRevisionDraftItem[], order: CustomerOrder): boolean {
  return JSON.stringify(linesOf(items)) === JSON.stringify(linesOf(orderRevisionDraftItems(order)));
}

/**
 * The request for a change. `base` is the version of the order from which the change started, `asOffered` removes
 * extras that have run out.
 */
export function revisionInput(
  { items, address, expectedUpdatedAt }: EditedOrder,
  base: CustomerOrder,
  asOffered: (line: OrderRevisionDraftItem) => OrderRevisionDraftItem,
): OrderRevisionInput {
  return {
    expectedUpdatedAt,
    items: haveSameLines(items, base) ? undefined : orderRevisionItemsPayload(items.map(asOffered)),
    ...addressInput(address),
  };
}

function addressInput(address: OrderRevisionAddress): OrderRevisionAddress {
  return { ...address, addressCountry: address.addressCountry.trim().toUpperCase() };
}

/**
 * The customer's changes, moved onto the current version of the order. Lines, an address or instructions that the
 * customer has not changed are taken from it.
 */
export function rebase(edited: EditedOrder, base: CustomerOrder, now: CustomerOrder): EditedOrder {
  return {
    items: haveSameLines(edited.items, base) ? orderRevisionDraftItems(now) : edited.items,
    address: rebaseAddress(edited.address, editOrder(base).address, editOrder(now).address),
    expectedUpdatedAt: now.updatedAt,
  };
}

export function rebaseAddress(
  edited: OrderRevisionAddress,
  before: OrderRevisionAddress,
  now: OrderRevisionAddress,
): OrderRevisionAddress {
  const isSamePlace = (one: OrderRevisionAddress, other: OrderRevisionAddress) =>
    sameText({ ...addressInput(one), addressNotes: '' }, { ...addressInput(other), addressNotes: '' });
  const hasMoved = !isSamePlace(edited, before) && !isSamePlace(edited, now);
  // Instructions lead to the door for which they were written, so those for another new address are of no use.
  const keepsNotes = !sameText(edited.addressNotes, before.addressNotes) || (hasMoved && !isSamePlace(now, before));
  return { ...(hasMoved ? edited : now), addressNotes: (keepsNotes ? edited : now).addressNotes };
}

/**
 * Whether the address has all required fields. House number and postal code are required only where the order already
 * has them: many addresses have none.
 */
export function isAddressComplete(
  { address, addressCity, addressCountry, addressHouseNumber, addressZip }: OrderRevisionAddress,
  { deliveryHouseNumber, deliveryZip }: Pick<CustomerOrder, 'deliveryHouseNumber' | 'deliveryZip'>,
): boolean {
  const required = [address, addressCity, addressCountry];
  if (deliveryHouseNumber) required.push(addressHouseNumber);
  if (deliveryZip) required.push(addressZip);
  return required.every((text) => text.trim() !== '');
}

/**
 * Whether the request may have changed the order in spite of the error, or may still do so once a payment has moved.
 * The same request is then sent again. When that is refused, too, only a payment under way leaves it open, as the
 * customer could otherwise never change the order again.
 */
export function pendingRequestNeedsReplay(error: unknown, isFirst: boolean): boolean {
  const status = error instanceof ApiError ? (error.status ?? 0) : 0;
  if (status === 0 || status === 408 || status >= 500) return true;
  if (!isFirst) return retryablePaymentError(error);
  const { code, revision } = refusalDetails(error);
  return isRecord(revision) || /PAYMENT|REFUND|PROVIDER/.test(asString(code));
}

const PAYMENT_UNDER_WAY = [
  'ORDER_REVISION_PAYMENT_NOT_READY',
  'PAYMENT_PROVIDER_REQUIRES_ACTION',
  'PAYMENT_PROVIDER_PENDING',
];

export function retryablePaymentError(error: unknown): boolean {
  return PAYMENT_UNDER_WAY.includes(asString(refusalDetails(error).code));
}
