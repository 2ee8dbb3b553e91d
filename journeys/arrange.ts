import assert from 'node:assert/strict';
import { cartOf } from '../sandbox/checkout/cart.routes.ts';
import { addLine } from '../sandbox/checkout/carts.ts';
import { configure, usualConfiguration } from '../sandbox/checkout/lines.ts';
import type { Order } from '../sandbox/orders/orders.ts';
import type { Sandbox } from '../sandbox/server/sandbox.ts';
import type { Phone } from './phone.ts';

/** The items in the cart of Layla, the customer who is signed in by default. */
export function basketOf({ server }: Phone) {
  return server.world.carts.get('customer-layla')?.lines ?? [];
}

/** Puts two pieces of a product into a customer's cart. Returns the product. */
export function fillBasket({ server }: Phone, storeId = 'store-yasmin', customerId = 'customer-layla') {
  const { world } = server;
  const product = world.stores.find(({ id }) => id === storeId)?.products.find(({ isActive }) => isActive);
  assert(product);
  const line = configure(product, product.priceMinor, 2, usualConfiguration(product));
  addLine(cartOf(world, customerId), storeId, line, world.clock);
  return product;
}

/** Opens the checkout with a payment method. The cart and the delivery address have to be set already. */
export async function openCheckout(phone: Phone, way = 'paymentMethod=COD') {
  await phone.start({ link: `/checkout?${way}` });
  await phone.control(/^(Place cash|Review Sham)/).waitFor();
}

/** Resets an order to the moment at which its store received it. */
export function placedNow({ server }: { server: Sandbox }, order: Order): Order {
  order.steps = [{ ...order.steps[0], at: server.world.clock.text() }];
  return order;
}

/** The latest order of a customer, reset to the moment at which its store received it. */
export function newOrderOf(phone: Phone, customer: string): Order {
  const order = phone.server.world.orders.findLast(({ customerId }) => customerId === customer);
  assert(order);
  return placedNow(phone, order);
}
