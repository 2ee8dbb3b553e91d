import type { CustomerCartItem } from '../cart';
import type { CheckoutQuoteLine } from '../quote';

type Line = Pick<CustomerCartItem, 'id' | 'productId' | 'quantity' | 'currency'>;
type Part = Pick<CheckoutQuoteLine, 'cartItemId' | 'productId' | 'quantity' | 'currency'>;

/** The quote's line for a line of the basket, if it is still about the same product and quantity. */
export function currentCartQuotedLine(
  line: Line,
  quoted: readonly CheckoutQuoteLine[] = [],
): CheckoutQuoteLine | undefined {
  if (!line.id) return undefined;
  const own = { ...line, cartItemId: line.id };
  const [match, ...others] = quoted.filter((part) => isSame(part, own) && part.quantity === line.quantity);
  const isPriced = match?.netLineTotal !== undefined && match.netLineTotal.minor >= 0n;
  return isPriced && others.length === 0 ? match : undefined;
}

/**
 * Whether a quote is still about the basket on view. One that was made before a change is not. A line of the basket may
 * be quoted in parts, such as one that is paid and one that is free. A quoted line with the id of its product stands for
 * all lines of that product whose own id is not quoted.
 */
export function isQuoteOf(lines: readonly Line[], quoted: readonly Part[]): boolean {
  const ids = quoted.map(({ cartItemId }) => cartItemId);
  const own = lines.map((line) => ({ ...line, cartItemId: ids.includes(line.id) ? line.id : line.productId }));
  const count = (all: readonly Part[], part: Part) =>
    all.filter((other) => isSame(other, part)).reduce((sum, { quantity }) => sum + quantity, 0);
  // Parts of a kilo, such as 0.1 and 0.2, do not add up exactly.
  return [...own, ...quoted].every((part) => Math.abs(count(own, part) - count(quoted, part)) < 0.001);
}

function isSame(one: Part, other: Part): boolean {
  return one.cartItemId === other.cartItemId && one.productId === other.productId && one.currency === other.currency;
}
