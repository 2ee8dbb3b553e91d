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

/** Whether a quote is still about the basket on view. One that was made before a change is not. */
export function isQuoteOf(lines: readonly Line[], quoted: readonly CheckoutQuoteLine[]): boolean {
  return lines.length === quoted.length && lines.every((line) => quoted.some((candidate) => isAbout(line, candidate)));
}

function isAbout(line: Line, quoted: CheckoutQuoteLine): boolean {
  return (
    quoted.cartItemId === line.id &&
    quoted.productId === line.productId &&
    quoted.quantity === line.quantity &&
    quoted.currency === line.currency
  );
}
