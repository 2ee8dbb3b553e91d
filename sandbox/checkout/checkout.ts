import type { Customer } from '../accounts/people.ts';
import { discountOf } from '../catalogue/offers.ts';
import type { Store } from '../catalogue/stores.ts';
import { FIRST_NUMBER, type Order } from '../orders/orders.ts';
import type { World } from '../server/world.ts';
import type { Address } from './addresses.ts';
import type { Cart } from './carts.ts';
import type { BasketTrip } from './deliveryTrip.ts';
import { type Line, unitPrice } from './lines.ts';
import { retailPrice, taxOn } from './pricing.ts';

/** The part of a basket that one store delivers, with its prices. */
export type StorePart = {
  store: Store;
  lines: Cart['lines'];
  goodsMinor: number;
  deliveryFeeMinor: number;
  discountMinor: number;
  /** The share of the discount that is for the delivery. */
  deliveryDiscountMinor: number;
  isFreeByOffers: boolean;
  /** The share of the goods' price that is the operator's markup. */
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
  const discount = discountOf(lines, isFreeByOffers ? feeMinor : 0, store, world);
  const soldMinor = goodsMinor - discount.discountMinor + discount.deliveryDiscountMinor;
  const added = { markupMinor: markupOn(lines, store, world), taxMinor: taxOn(soldMinor, store, world) };
  return { goodsMinor, deliveryFeeMinor: feeMinor, isFreeByOffers, ...discount, ...added };
}

export function goodsOf(lines: Line[]): number {
  return lines.reduce((sum, { unitMinor, quantity }) => sum + unitMinor * quantity, 0);
}

function markupOn(lines: Line[], store: Store, world: World): number {
  return lines.reduce((sum, line) => {
    const product = store.products.find(({ id }) => id === line.productId);
    if (!product) return sum;
    const priceAt = (priceMinor: number) => unitPrice(product, priceMinor, line);
    const added = priceAt(retailPrice(product.priceMinor, store, world)) - priceAt(product.priceMinor);
    return sum + added * line.quantity;
  }, 0);
}

/** Creates one order for each store of a basket. */
export function createOrders(
  { orders, payments, clock }: World,
  customer: Customer,
  parts: StorePart[],
  address: Address,
  notes: string,
  paymentMethod: 'COD' | 'SHAM_CASH',
): Order[] {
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
