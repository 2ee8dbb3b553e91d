import type { CustomerBackendCart } from '@/checkout/cart';

/** Number of pieces in the basket. */
export function basketCount(cart: CustomerBackendCart | undefined): number {
  return cart?.supported ? cart.itemCount : 0;
}
