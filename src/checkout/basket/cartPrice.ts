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
  const rest = (line: Line) =>
    quoted.reduce((left, part) => (isPartOf(line, part) ? left - part.quantity : left), line.quantity);
  // Parts of a kilo, such as 0.1 and 0.2, do not add up exactly.
  const isWhole = (line: Line) => Math.abs(rest(line)) < 0.001;
  return lines.every(isWhole) && quoted.every((part) => lines.some((line) => isPartOf(line, part)));
}

function isAbout(line: Line, quoted: CheckoutQuoteLine): boolean {
  return isPartOf(line, quoted) && quoted.quantity === line.quantity;
}

function isPartOf(line: Line, quoted: CheckoutQuoteLine): boolean {
  return quoted.cartItemId === line.id && quoted.productId === line.productId && quoted.currency === line.currency;
}
