import type { Clock } from '../server/clock.ts';
import { fingerprint, type Line } from './lines.ts';

export type CartLine = Line & { id: string; storeId: string; updatedAt: string };

/** A customer's basket. `updatedAt` is its version, null until the first change. */
export type Cart = { id: string; updatedAt: string | null; lines: CartLine[] };

const MAX_QUANTITY = 99;

/** Adds a line, or raises the quantity of the line with the same product and extras. */
export function addLine(cart: Cart, storeId: string, line: Line, clock: Clock): void {
  const updatedAt = touch(cart, clock);
  const same = cart.lines.find(
    (other) => other.productId === line.productId && fingerprint(other) === fingerprint(line),
  );
  if (same) Object.assign(same, { quantity: Math.min(MAX_QUANTITY, same.quantity + line.quantity), updatedAt });
  else cart.lines.push({ ...line, id: `line-${crypto.randomUUID()}`, storeId, updatedAt });
}

export function touch(cart: Cart, clock: Clock): string {
  cart.updatedAt = clock.version(cart.updatedAt);
  return cart.updatedAt;
}
