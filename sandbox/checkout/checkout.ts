import type { Customer } from '../accounts/people.ts';
import { discountOf, priceOf } from '../catalogue/offers.ts';
import type { Store } from '../catalogue/stores.ts';
import { FIRST_NUMBER, type Order } from '../orders/orders.ts';
import type { World } from '../server/world.ts';
import type { Address } from './addresses.ts';
import type { Cart } from './carts.ts';
import type { BasketTrip } from './deliveryTrip.ts';
import { type Line, unitPrice } from './lines.ts';
import { inPounds, markupRule, taxOn } from './pricing.ts';

/** The part of a basket that one store delivers, with its prices. */
export type StorePart = {
  store: Store;
  lines: Cart['lines'];
  goodsMinor: number;
  /** What offers have taken off the prices of the goods. */
  reductionMinor: number;
  deliveryFeeMinor: number;
  discountMinor: number;
  /** The share of the discount that is for the delivery. */
  deliveryDiscountMinor: number;
  isFreeByOffers: boolean;
  /** The operator's markup in what the goods cost after all offers. */
  markupMinor: number;
  taxMinor: number;
};

/** A confirmation by its request text, with the orders that it created. `orders` is empty if it was closed instead. */
export type Confirmation = { request: string; orders: Order[]; collectionId: string | null };

/** The basket by store. The stores share the price of the trip. */
export function partsOf({ lines }: Cart, world: World, trip: BasketTrip | null): StorePart[] {
  const stores = storesOf({ lines }, world);
  return stores.map((store, index) => {
    const own = lines.filter(({ storeId }) => storeId === store.id);
    const feeMinor = shareOf(trip?.totalMinor ?? 0, index, stores.length);
    return { store, lines: own, ...priceGoods(store, own, { feeMinor, isFreeByOffers: trip?.isFreeByOffers }, world) };
  });
}

export function storesOf({ lines }: Pick<Cart, 'lines'>, { stores }: World): Store[] {
  return stores.filter(({ id }) => lines.some(({ storeId }) => storeId === id));
}

/** One store's share of an amount, in whole pounds. The first store bears the remainder. */
function shareOf(totalMinor: number, index: number, count: number): number {
  const share = Math.floor(totalMinor / count / 100) * 100;
  return index === 0 ? totalMinor - share * (count - 1) : share;
}

type Delivery = { feeMinor: number; isFreeByOffers?: boolean };

/** Prices the goods of one store: delivery fee, best discount, the operator's markup and tax. */
export function priceGoods(store: Store, lines: Line[], { feeMinor, isFreeByOffers = true }: Delivery, world: World) {
  const goodsMinor = goodsOf(lines);
  const bought = lines.map((line) => ({ ...line, ...partsOfPrice(line, store, world) }));
  const sum = (amount: (line: (typeof bought)[number]) => number) =>
    bought.reduce((total, line) => total + amount(line) * line.quantity, 0);
  const discount = discountOf(bought, isFreeByOffers ? feeMinor : 0, store, world);
  const soldMinor = goodsMinor - discount.discountMinor + discount.deliveryDiscountMinor;
  return {
    goodsMinor,
    reductionMinor: sum(({ full, unitMinor }) => full.unitMinor - unitMinor),
    deliveryFeeMinor: feeMinor,
    isFreeByOffers,
    ...discount,
    // An offer on the basket takes its part of the markup, too, which the store would otherwise pay for.
    markupMinor: inPounds((sum(({ markupMinor }) => markupMinor) * soldMinor) / (goodsMinor || 1)),
    taxMinor: taxOn(soldMinor, store, world),
  };
}

export function goodsOf(lines: Line[]): number {
  return lines.reduce((sum, { unitMinor, quantity }) => sum + unitMinor * quantity, 0);
}

/** What offers have to know of a line's price, and the operator's markup in it. */
function partsOfPrice(line: Line, store: Store, world: World) {
  const { unitMinor } = line;
  const product = store.products.find(({ id }) => id === line.productId);
  // The operator has typed in an item that is no product of the store.
  if (!product) {
    return { plainMinor: unitMinor, full: { unitMinor, plainMinor: unitMinor }, stacks: true, markupMinor: 0 };
  }
  const price = priceOf(product, store, world);
  const full = { unitMinor: unitPrice(product, price.fullMinor, line), plainMinor: price.fullMinor };
  // An order by phone is sold at the full price.
  const isReduced = unitMinor < full.unitMinor;
  const ownMinor = isReduced ? price.ownMinor : product.priceMinor;
  return {
    plainMinor: isReduced ? price.priceMinor : price.fullMinor,
    full,
    stacks: price.stacks,
    markupMinor: unitMinor - unitPrice(product, ownMinor, line),
  };
}

/** Creates one order for each store of a basket. */
export function createOrders(
  world: World,
  customer: Customer,
  parts: StorePart[],
  address: Address,
  notes: string,
  paymentMethod: 'COD' | 'SHAM_CASH',
): Order[] {
  const { orders, payments, clock } = world;
  const groupId = parts.length > 1 ? `group-${crypto.randomUUID()}` : null;
  const placedAt = clock.text();
  return parts.map(({ store, lines, goodsMinor: _, ...prices }, index): Order => {
    const number = FIRST_NUMBER + orders.length + payments.unpaidOrders.length + index;
    return {
      id: `ORD-${number}`,
      groupId,
      tenantId: store.tenantId,
      storeId: store.id,
      customerId: customer.id,
      customerName: customer.name,
      customerPhone: customer.phone,
      driverId: null,
      rejectedDriverIds: [],
      lines: lines.map((line, position) => ({ ...line, id: `ORD-${number}-${position + 1}` })),
      ...prices,
      markup: markupRule(store, world),
      storePercent: store.terms?.merchantRevenueShareOverride?.value,
      paymentMethod,
      address,
      notes,
      prepMinutes: store.prepMinutes[1],
      // A store sees a cash order at once, a wallet order only when it is paid.
      steps: [
        { status: paymentMethod === 'COD' ? 'PENDING_STORE_CONFIRMATION' : 'CREATED', at: placedAt, by: 'CUSTOMER' },
      ],
      driverAcceptedAt: null,
      photoUrl: null,
      signatureUrl: null,
      updatedAt: placedAt,
    };
  });
}
