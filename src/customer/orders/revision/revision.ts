import type { CustomerOrder } from '@/business/orders/customerOrders';
import { isLost } from '@/business/orders/orderStatus';
import {
  type OrderRevisionDraftItem,
  type OrderRevisionInput,
  orderRevisionDraftItems,
  orderRevisionItemsPayload,
} from '@/checkout/revision/revisionDraft';
import type { OrderRevisionAddress } from '@/checkout/revision/storedRevision';
import { ApiError, refusalDetails } from '@/core/apiError';
import { asString, isRecord } from '@/core/coercion';

/** An order as the person wants to have it. */
export type EditedOrder = {
  items: OrderRevisionDraftItem[];
  address: OrderRevisionAddress;
  /** The version of the order that the change starts from. */
  expectedUpdatedAt: string;
};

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
      addressCountry: order.deliveryCountry ?? '',
      addressNotes: order.notes ?? '',
    },
    expectedUpdatedAt: order.updatedAt,
  };
}

/**
 * The order as a request wants it. Names of products, and perhaps the address, come from what was on view before; lines
 * that the request leaves out are those of the order.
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

/** Whether an order is as a request wanted it, which tells what became of one whose answer was lost. */
export function isAsRequested(order: CustomerOrder, input: OrderRevisionInput): boolean {
  const now = editOrder(order);
  const content = ({ items, address }: EditedOrder) =>
    JSON.stringify([linesOf(items), Object.values(addressInput(address)).map((text) => text.trim())]);
  return content(withRequested(now, input, order)) === content(now);
}

/** The lines in an order of their own, so that only what they hold is compared. */
function linesOf(items: OrderRevisionDraftItem[]): string[] {
  return orderRevisionItemsPayload(items)
    .map((item) => JSON.stringify(item))
    .sort();
}

function haveSameLines(items: OrderRevisionDraftItem[], order: CustomerOrder): boolean {
  return JSON.stringify(linesOf(items)) === JSON.stringify(linesOf(orderRevisionDraftItems(order)));
}

/** The request for a change. `base` is the order in the version that the change started from. */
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

/** What the person has changed, on top of the order as it is now. Lines that they left alone are those of the order. */
export function rebase(edited: EditedOrder, base: CustomerOrder, now: CustomerOrder): EditedOrder {
  return {
    items: haveSameLines(edited.items, base) ? orderRevisionDraftItems(now) : edited.items,
    address: edited.address,
    expectedUpdatedAt: now.updatedAt,
  };
}

/** Many addresses here have no house number and no postal code. Only an order that has them must keep them. */
export function isAddressComplete(
  { address, addressCity, addressCountry, addressHouseNumber, addressZip }: OrderRevisionAddress,
  { deliveryHouseNumber, deliveryZip }: Pick<CustomerOrder, 'deliveryHouseNumber' | 'deliveryZip'>,
): boolean {
  const required = [address, addressCity, addressCountry];
  if (deliveryHouseNumber) required.push(addressHouseNumber);
  if (deliveryZip) required.push(addressZip);
  return required.every((text) => text.trim() !== '');
}

/** The server may have changed the order, or may still do so once a payment has moved. */
export function isOutcomeOpen(error: unknown): boolean {
  const status = error instanceof ApiError ? (error.status ?? 0) : 0;
  if (status === 0 || status === 408 || status >= 500) return true;
  const { code, revision } = refusalDetails(error);
  return isRecord(revision) || /PAYMENT|REFUND|PROVIDER/.test(asString(code));
}

const PAYMENT_UNDER_WAY = [
  'ORDER_REVISION_PAYMENT_NOT_READY',
  'PAYMENT_PROVIDER_REQUIRES_ACTION',
  'PAYMENT_PROVIDER_PENDING',
];

export function isPaymentUnderWay(error: unknown): boolean {
  return PAYMENT_UNDER_WAY.includes(asString(refusalDetails(error).code));
}
