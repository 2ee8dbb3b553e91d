import type { CustomerCartItem } from '../cart';
import type { CheckoutQuoteLine } from '../quote';

type Line = Pick<CustomerCartItem, 'id' | 'productId' | 'quantity' | 'currency'>;
type Part = Omit<Line, 'id'> & { cartItemId: string };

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
 * be quoted in parts, such as one that is paid and one that is free, and a gift may be quoted that is not in the basket.
 * A quoted line with the id of its product stands for all lines of that product whose own id is not quoted.
 */
export function isQuoteOf(lines: readonly Line[], quoted: readonly CheckoutQuoteLine[]): boolean {
  const ids = quoted.map(({ cartItemId }) => cartItemId);
  const own = lines.map((line) => ({ ...line, cartItemId: ids.includes(line.id) ? line.id : line.productId }));
  const count = (all: readonly Part[], part: Part) =>
    all.filter((other) => isSame(other, part)).reduce((sum, { quantity }) => sum + quantity, 0);
  const free = quoted.filter(({ lineTotal, netLineTotal = lineTotal }) => netLineTotal?.minor === 0n);
  return [...own, ...quoted].every((part) => {
    const beyond = count(quoted, part) - count(own, part);
    // Parts of a kilo, such as 0.1 and 0.2, do not add up exactly.
    return beyond > -0.001 && beyond < count(free, part) + 0.001;
  });
}

function isSame(one: Part, other: Part): boolean {
  return one.cartItemId === other.cartItemId && one.productId === other.productId && one.currency === other.currency;
}
