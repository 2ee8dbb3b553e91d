import type { Clock } from '../server/clock.ts';
import { fingerprint, type Line } from './lines.ts';

export type CartLine = Line & { id: string; storeId: string; updatedAt: string };

/** A basket has a version from its first change on. */
export type Cart = { id: string; updatedAt: string | null; lines: CartLine[] };

const MOST = 99;

/** The same thing again makes its line longer. */
export function addLine(cart: Cart, storeId: string, line: Line, clock: Clock): void {
  const updatedAt = touch(cart, clock);
  const same = cart.lines.find(
    (other) => other.productId === line.productId && fingerprint(other) === fingerprint(line),
  );
  if (same) Object.assign(same, { quantity: Math.min(MOST, same.quantity + line.quantity), updatedAt });
  else cart.lines.push({ ...line, id: `line-${crypto.randomUUID()}`, storeId, updatedAt });
}

export function touch(cart: Cart, clock: Clock): string {
  cart.updatedAt = clock.version(cart.updatedAt);
  return cart.updatedAt;
}
