import { normalizeCheckoutQuote } from '../quote';
import { currentCartQuotedLine } from './cartPrice';

const line = { id: 'l1', productId: 'p1', quantity: 2, currency: 'SYP' };
const quoted = { cartItemId: 'l1', productId: 'p1', quantity: 2, currency: 'SYP', netLineTotal: 0 };

test.each([
  ['free of charge', [quoted], true, 0n],
  ['with another quantity', [{ ...quoted, quantity: 3 }], true, undefined],
  ['of another product', [{ ...quoted, productId: 'p2' }], true, undefined],
  ['in another currency', [{ ...quoted, currency: 'USD' }], true, undefined],
  ['quoted twice', [quoted, quoted], true, undefined],
  ['below nothing', [{ ...quoted, netLineTotal: -1 }], true, undefined],
  ['without a price', [{ ...quoted, netLineTotal: undefined }], true, undefined],
  ['in a quote that has failed', [quoted], false, undefined],
])('a line has the price of its quote only if that is about it: %s', (_, items, isUsable, price) => {
  const quote = normalizeCheckoutQuote({ items });
  expect(currentCartQuotedLine(line, quote.items, isUsable)?.netLineTotal?.minor).toBe(price);
});
