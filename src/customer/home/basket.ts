import type { CustomerBackendCart } from '@/checkout/cart';

/** How many pieces are in the basket. */
export function basketCount(cart: CustomerBackendCart | undefined): number {
  return cart?.supported ? cart.itemCount : 0;
}
