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

/** A request holds no names, and perhaps no address: those come from what was on view before. */
export function withRequested(edited: EditedOrder, { items, expectedUpdatedAt: _, ...address }: OrderRevisionInput) {
  const nameOf = (id: string) => edited.items.find(({ productId }) => productId === id)?.productName ?? id;
  return {
    ...edited,
    items: items.map((item, index) => ({
      ...item,
      key: `${item.productId}:pending:${index}`,
      productName: nameOf(item.productId),
    })),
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
  const content = (edited: EditedOrder) => {
    const { items, expectedUpdatedAt: _, ...address } = revisionInput(edited);
    const lines = items.map((item) => JSON.stringify(item)).sort();
    return JSON.stringify([lines, Object.values(address).map((text) => text?.trim())]);
  };
  return content(withRequested(now, input)) === content(now);
}

export function revisionInput({ items, address, expectedUpdatedAt }: EditedOrder): OrderRevisionInput {
  return {
    expectedUpdatedAt,
    items: orderRevisionItemsPayload(items),
    ...address,
    addressCountry: address.addressCountry.trim().toUpperCase(),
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
