import type { CustomerCartItem } from '../cart';
import type { CheckoutQuoteLine } from '../quote';

type Line = Pick<CustomerCartItem, 'id' | 'productId' | 'quantity' | 'currency'>;

/** The quote's line for a line of the basket, if it is still about the same product and quantity. */
export function currentCartQuotedLine(
  line: Line,
  quoted: readonly CheckoutQuoteLine[] = [],
): CheckoutQuoteLine | undefined {
  if (!line.id) return undefined;
  const [match, ...others] = quoted.filter((candidate) => isAbout(line, candidate));
  const isPriced = match?.netLineTotal !== undefined && match.netLineTotal.minor >= 0n;
  return isPriced && others.length === 0 ? match : undefined;
}

/**
 * Whether a quote is still about the basket on view. One that was made before a change is not. A line of the basket may
 * be quoted in parts, such as one that is paid and one that is free.
 */
export function isQuoteOf(lines: readonly Line[], quoted: readonly CheckoutQuoteLine[]): boolean {
  const count = (all: readonly { quantity: number }[]) => all.reduce((sum, { quantity }) => sum + quantity, 0);
  function isWhole(part: CheckoutQuoteLine): boolean {
    const parts = quoted.filter(({ cartItemId }) => cartItemId === part.cartItemId);
    const own = lines.filter((line) => isPartOf(line, part));
    // Parts of a kilo, such as 0.1 and 0.2, do not add up exactly.
    return own.length > 0 && Math.abs(count(own) - count(parts)) < 0.001;
  }
  return quoted.every(isWhole) && lines.every((line) => quoted.some((part) => isPartOf(line, part)));
}

function isAbout(line: Line, quoted: CheckoutQuoteLine): boolean {
  return isPartOf(line, quoted) && quoted.cartItemId === line.id && quoted.quantity === line.quantity;
}

/** A quoted line without an id of its own has that of its product, and stands for all lines of that. */
function isPartOf({ id, productId, currency }: Line, quoted: CheckoutQuoteLine): boolean {
  return [id, productId].includes(quoted.cartItemId) && quoted.productId === productId && quoted.currency === currency;
}
