/*
 * Turns a stored order into the record that the routes send. The amounts come from `shares`, the
 * store's decision from `storeDecision`, and most times from the order's steps, so that little is
 * worked out here. Store and driver are looked up at each call and show their present names and
 * phones, while customer and address are those kept in the order. `timelineOf` lists the steps as
 * events, which the routes for a single order's details add to the record.
 */
import type { OrderItem, Order as OrderOfTheApp } from '../../src/business/orders/order.ts';
import { logoOf, streetOf } from '../catalogue/storefront.ts';
import { selectionRecords } from '../checkout/lines.ts';
import { paymentStatusOf } from '../payments/payments.ts';
import { MINUTE, timeText } from '../server/clock.ts';
import { urlOf, type Viewer } from '../server/viewer.ts';
import type { World } from '../server/world.ts';
import {
  createdAt,
  DECISION_TIME,
  deliveredAt,
  isLost,
  type Order,
  reachedAt,
  shares,
  statusOf,
  storeDecision,
  UNDECIDED,
} from './orders.ts';

/** The fields of an order that every role receives. Each role's routes add its own. */
export function orderRecord(order: Order, world: World, viewer: Viewer) {
  const { language } = viewer;
  const money = shares(order);
  // The clock matters only for the countdown: 5 minutes after creation 600 of the 900 seconds
  // remain, and after the deadline zero. Passing the deadline does not change the state, which
  // stays `PENDING` until a step is recorded.
  const decision = storeDecision(order, world.clock.now());
  // A store or driver that is not found leaves its fields undefined instead of failing. An order
  // without a driver takes the same path.
  const store = world.stores.find(({ id }) => id === order.storeId);
  const driver = world.drivers.find(({ id }) => id === order.driverId);
  const status = statusOf(order);
  // Taken from the status and not from `decision`. An order cancelled before the store answered
  // still has the decision `PENDING`, but its countdown must be zero.
  const isUndecided = UNDECIDED.includes(status);
  // The driver's word is not enough. While the customer has yet to confirm,
  // `driverDeliveredConfirmed` is already true and `customerDeliveredConfirmed` still false.
  const paid = status === 'DELIVERED' || status === 'COMPLETED';
  const paymentStatus = paymentStatusOf(order, world);
  // All three are optional in an order. Without the zeros the sums below would become `NaN`.
  const { deliveryDiscountMinor = 0, reductionMinor = 0, taxMinor = 0 } = order;
  // The delivery's share of the discount is taken off the fee instead, so it must not count twice.
  // With goods of 10,000, a fee of 2,000 and a discount of 1,000, of which 400 is for the
  // delivery, the record shows a discount of 600 and a fee of 1,600. The total is 11,000 either
  // way.
  const discountMinor = order.discountMinor - deliveryDiscountMinor;

  // Fields that are `undefined` vanish from the JSON, while `null` is sent, hence the many `??
  // undefined`. The price breakdown adds `reductionMinor` to both goods and discount: goods of
  // 9,000 after a reduction of 1,000 appear as 10,000 less 1,000.
  return {
    id: order.id,
    orderNumber: order.id,
    orderGroupId: order.groupId ?? undefined,
    tenantId: order.tenantId,
    customerId: order.customerId || undefined,
    customerName: order.customerName,
    customerPhone: order.customerPhone,
    merchantId: order.storeId,
    merchantName: store?.name[language],
    merchantLogoUrl: store && logoOf(store, viewer),
    merchantAddress: store && streetOf(store, viewer),
    merchantPhone: store?.phone,
    status,
    items: order.lines.map((line) => ({
      id: line.id,
      // An item that the operator has typed in is no product of the store.
      productId: line.productId || undefined,
      merchantId: order.storeId,
      name: line.name[language],
      quantity: line.quantity,
      unitPrice: line.unitMinor / 100,
      unitPriceMinor: line.unitMinor,
      lineTotalMinor: line.unitMinor * line.quantity,
      imageUrl: line.image && urlOf(line.image, viewer),
      variantId: line.variantId,
      variantName: line.variantName?.[language] ?? null,
      selectedOptions: selectionRecords(line, language),
    })) satisfies (Partial<Omit<OrderItem, 'unitPrice'>> & Record<string, unknown>)[],
    subtotalCents: money.goods,
    deliveryFeeCents: order.deliveryFeeMinor - deliveryDiscountMinor,
    discountCents: discountMinor,
    taxCents: taxMinor,
    totalCents: money.total,
    payoutToStoreCents: isLost(order) ? 0 : money.store,
    customerPriceBreakdown: {
      itemsSubtotalMinor: money.goods + reductionMinor,
      discountMinor: discountMinor + reductionMinor,
      taxMinor,
    },
    currency: 'SYP',
    geography: order.address.geography,
    deliveryAddress: order.address.street,
    deliveryHouseNumber: order.address.houseNumber,
    deliveryAddressLine2: order.address.addressLine2,
    deliveryCity: order.address.city,
    deliveryRegion: order.address.region,
    deliveryCountry: order.address.countryCode,
    notes: order.notes,
    paymentMethod: order.paymentMethod,
    paymentStatus,
    merchantAcceptedAt: reachedAt(order, 'ACCEPTED') ?? undefined,
    // A store never sees an unpaid order, so there is nothing for it to decide.
    ...(paymentStatus !== 'UNPAID' &&
      paymentStatus !== 'CANCELED' && {
        storeDecisionAt: decision.at ?? undefined,
        storeDecisionDeadlineAt: decision.deadlineAt,
        storeDecisionTimeoutSeconds: DECISION_TIME / 1000,
        storeDecisionRuleSource: 'PLATFORM',
        storeDecisionState: decision.state,
        storeDecisionReason: decision.reason ?? undefined,
        storeDecisionLegacy: false,
        // Only while the countdown runs, because it makes each answer differ from the last one.
        storeDecisionRemainingSeconds: isUndecided ? decision.remainingSeconds : 0,
        serverNow: isUndecided ? world.clock.text() : undefined,
      }),
    prepTimeMinutes: order.prepMinutes,
    driverId: order.driverId ?? undefined,
    rejectedDrivers: order.rejectedDriverIds,
    assignedAt: reachedAt(order, 'ASSIGNED') ?? undefined,
    driverAcceptedAt: order.driverAcceptedAt ?? undefined,
    pickedUpAt: reachedAt(order, 'PICKED_UP') ?? undefined,
    deliveredAt: deliveredAt(order) ?? undefined,
    deliveredByDriverAt: reachedAt(order, 'DELIVERED_BY_DRIVER_PENDING_CUSTOMER_CONFIRMATION') ?? undefined,
    expectedDeliveryAt: timeText(Date.parse(createdAt(order)) + (order.prepMinutes + 25) * MINUTE),
    driverContactSnapshot: driver && { name: driver.name, phone: driver.phone, vehicle: driver.vehicle },
    driverConfirmed: order.driverAcceptedAt !== null,
    driverDeliveredConfirmed: deliveredAt(order) !== null,
    customerDeliveredConfirmed: paid,
    financialCompleted: status === 'COMPLETED',
    signatureUrl: order.signatureUrl ? urlOf(order.signatureUrl, viewer) : undefined,
    deliveryPhotoUrl: order.photoUrl ? urlOf(order.photoUrl, viewer) : undefined,
    createdAt: createdAt(order),
    updatedAt: order.updatedAt,
  } satisfies Partial<Omit<OrderOfTheApp, 'items' | 'customerPriceBreakdown'>> & Record<string, unknown>;
}

/**
 * The ids count from one by position, so they stay the same as long as steps are only appended.
 * The first event has no earlier status and gets `null`.
 */
export function timelineOf(order: Order) {
  return order.steps.map(({ status, at, by }, index) => ({
    id: `${order.id}-event-${index + 1}`,
    eventType: index === 0 ? 'ORDER_CREATED' : 'STATUS_CHANGED',
    fromStatus: order.steps[index - 1]?.status ?? null,
    toStatus: status,
    actorType: by,
    note: null,
    createdAt: at,
  }));
}
