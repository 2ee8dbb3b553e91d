import type { Customer } from '../accounts/people.ts';
import { discountOf } from '../catalogue/offers.ts';
import type { Store } from '../catalogue/stores.ts';
import { FIRST_NUMBER, type Order } from '../orders/orders.ts';
import { timeText } from '../server/clock.ts';
import type { Market } from '../server/market.ts';
import type { Address } from './addresses.ts';
import type { Cart } from './carts.ts';

/** What goes to one store of a basket, with what its delivery and its offers make of the price. */
export type Part = {
  store: Store;
  lines: Cart['lines'];
  goodsMinor: number;
  deliveryFeeMinor: number;
  discountMinor: number;
};

export function partsOf({ lines }: Cart, { stores, offers }: Market): Part[] {
  return stores.flatMap((store) => {
    const own = lines.filter(({ storeId }) => storeId === store.id);
    if (own.length === 0) return [];
    const goodsMinor = own.reduce((sum, { unitMinor, quantity }) => sum + unitMinor * quantity, 0);
    const { delivery } = store;
    const deliveryFeeMinor =
      delivery.type === 'FIXED' ? delivery.feeMinor : Math.round((goodsMinor * delivery.percent) / 100);
    const running = offers.filter(({ storeId }) => storeId === store.id);
    return {
      store,
      lines: own,
      goodsMinor,
      deliveryFeeMinor,
      discountMinor: discountOf(own, deliveryFeeMinor, running),
    };
  });
}

/** Turns a basket into one order for each of its stores. From here on the stores see them. */
export function placeOrders(market: Market, customer: Customer, cart: Cart, address: Address, notes: string): Order[] {
  const parts = partsOf(cart, market);
  const groupId = parts.length > 1 ? `group-${crypto.randomUUID()}` : null;
  const placedAt = timeText(Date.now());
  const placed = parts.map(({ store, lines, deliveryFeeMinor, discountMinor }, index): Order => {
    const number = FIRST_NUMBER + market.orders.length + index;
    return {
      id: `order-${number}`,
      number: `SY-${number}`,
      groupId,
      tenantId: store.tenantId,
      storeId: store.id,
      customerId: customer.id,
      customerName: customer.name,
      customerPhone: customer.phone,
      driverId: null,
      rejectedDriverIds: [],
      lines: lines.map((line, position) => ({ ...line, id: `order-${number}-${position + 1}` })),
      deliveryFeeMinor,
      discountMinor,
      paymentMethod: 'COD',
      address,
      notes,
      prepMinutes: store.prepMinutes[1],
      steps: [{ status: 'PENDING_STORE_CONFIRMATION', at: placedAt, by: 'CUSTOMER' }],
      driverAcceptedAt: null,
      photoUrl: null,
      signatureUrl: null,
      updatedAt: placedAt,
    };
  });
  market.orders.push(...placed);
  return placed;
}
