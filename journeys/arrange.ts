import assert from 'node:assert/strict';
import { cartOf } from '../sandbox/checkout/cart.routes.ts';
import { addLine } from '../sandbox/checkout/carts.ts';
import { configure, usualConfiguration } from '../sandbox/checkout/lines.ts';
import type { Order } from '../sandbox/orders/orders.ts';
import type { Sandbox } from '../sandbox/server/sandbox.ts';
import type { Phone } from './phone.ts';

/** What the server holds for Layla, the first customer. */
export function basketOf({ server }: Phone) {
  return server.world.carts.get('customer-layla')?.lines ?? [];
}

/** Puts a product of the store into the basket, twice. Without a name, it is Layla's. */
export function fillBasket({ server }: Phone, storeId = 'store-yasmin', customerId = 'customer-layla') {
  const { world } = server;
  const product = world.stores.find(({ id }) => id === storeId)?.products.find(({ isActive }) => isActive);
  assert(product);
  const line = configure(product, product.priceMinor, 2, usualConfiguration(product));
  addLine(cartOf(world, customerId), storeId, line, world.clock);
  return product;
}

/** With a basket and an address, the way to pay chosen. */
export async function openCheckout(phone: Phone, way = 'paymentMethod=COD') {
  await phone.start({ link: `/checkout?${way}` });
  await phone.control(/^(Place cash|Review Sham)/).waitFor();
}

/** The order as if it had just come to its store. */
export function placedNow({ server }: { server: Sandbox }, order: Order): Order {
  order.steps = [{ ...order.steps[0], at: server.world.clock.text() }];
  return order;
}

/** The latest order of a customer, as if it had just come to its store. */
export function newOrderOf(phone: Phone, customer: string): Order {
  const order = phone.server.world.orders.findLast(({ customerId }) => customerId === customer);
  assert(order);
  return placedNow(phone, order);
}
