/*
 * Turns a payment into the answer that the customer gets. Amounts are added up as numbers in minor
 * units and leave as strings. The account to pay to is worked out apart from the payment's own
 * record, so an answer without a payment still has that part.
 */
import { statusOf } from '../orders/orders.ts';
import { urlOf, type Viewer } from '../server/viewer.ts';
import type { World } from '../server/world.ts';
import { type Collection, isOpen, type PaidOrder, paymentStatusOf, refundedOf } from './payments.ts';

const POUND = 100;

export function amountsOf({ orders, verifiedAt, shortReportedAt }: Collection) {
  const sum = (amount: (part: PaidOrder) => number) => orders.reduce((total, part) => total + amount(part), 0);
  const electronic = sum((part) => part.electronicMinor);
  // A verified payment counts as received in full, and a short one as a pound less. Of 50000, a
  // short transfer gives 49900 received and 100 remaining; without either, nothing has been
  // received.
  const received = verifiedAt ? electronic : shortReportedAt ? electronic - POUND : 0;
  return {
    electronicMinor: String(electronic),
    cashMinor: String(sum((part) => part.cashMinor)),
    receivedMinor: String(received),
    remainingMinor: String(electronic - received),
    refundedMinor: String(sum(refundedOf)),
  };
}

/**
 * An id that ends in "1a2b3c4d" gives "SC-1A2B3C4D".
 */
export function referenceOf({ id }: Collection): string {
  return `SC-${id.slice(-8).toUpperCase()}`;
}

/** The account to pay to. It is given only for an open payment, so that nobody pays for one that has ended. */
export function receiverOf(collection: Collection | undefined, { gateway }: World, viewer: Viewer) {
  const { wallet, isConnected, isStopped } = gateway;
  const { holderName, receivingIdentifier, receivingQrUrl } = wallet;
  // A missing payment, a closed one, a lost connection and a stopped wallet all withhold the
  // account. The beneficiary's name is given even then.
  const available = collection !== undefined && isOpen(collection) && isConnected && !isStopped;
  return {
    available,
    beneficiary: holderName,
    holderName: available ? holderName : null,
    receivingAccount: available ? { holderName, receivingIdentifier } : null,
    receivingQrUrl: available && receivingQrUrl ? urlOf(receivingQrUrl, viewer) : null,
  };
}

/** The answer to a customer about one payment. */
export function collectionAnswer(collection: Collection | undefined, world: World, viewer: Viewer) {
  const about = {
    success: true,
    sandbox: true,
    livePaymentAvailable: true,
    payment: receiverOf(collection, world, viewer),
  };
  if (!collection) return { ...about, collection: null };
  const { id, status, mode, orders, createdAt, expiresAt, reportedAt, verifiedAt, reconciledAt } = collection;
  // Money is received per order all or nothing: a short transfer shows in the totals of the
  // payment but as 0 on its orders. A store that is not found gets an empty name.
  return {
    ...about,
    collection: {
      id,
      reference: referenceOf(collection),
      status,
      currency: 'SYP',
      ...amountsOf(collection),
      createdAt,
      expiresAt,
      reportedAt,
      verifiedAt,
      reconciledAt,
      orders: orders.map((part) => ({
        orderId: part.order.id,
        orderNumber: part.order.id,
        tenantId: part.order.tenantId,
        merchantId: part.order.storeId,
        merchantName: world.stores.find((store) => store.id === part.order.storeId)?.name[viewer.language] ?? '',
        mode,
        electronicMinor: String(part.electronicMinor),
        cashMinor: String(part.cashMinor),
        receivedMinor: String(verifiedAt ? part.electronicMinor : 0),
        refundedMinor: String(refundedOf(part)),
        status: statusOf(part.order),
        paymentStatus: paymentStatusOf(part.order, world),
      })),
    },
  };
}
