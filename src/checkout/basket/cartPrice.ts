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
  const isWhole = (line: Line) =>
    quoted.reduce((sum, part) => (isPartOf(line, part) ? sum + part.quantity : sum), 0) === line.quantity;
  return lines.every(isWhole) && quoted.every((part) => lines.some((line) => isPartOf(line, part)));
}

function isAbout(line: Line, quoted: CheckoutQuoteLine): boolean {
  return isPartOf(line, quoted) && quoted.quantity === line.quantity;
}

function isPartOf(line: Line, quoted: CheckoutQuoteLine): boolean {
  return quoted.cartItemId === line.id && quoted.productId === line.productId && quoted.currency === line.currency;
}
