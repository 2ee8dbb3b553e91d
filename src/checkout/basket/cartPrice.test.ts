/*
 * Checks when a quoted price may stand beside a line of the basket, and when a quote as a whole is
 * still about that basket. The quotes pass through `normalizeCheckoutQuote` first, so both
 * functions get the shape and the defaults that it gives to raw answers.
 */
import { normalizeCheckoutQuote } from '../quote';
import { currentCartQuotedLine, isQuoteOf } from './cartPrice';

const line = { id: 'l1', productId: 'p1', quantity: 2, currency: 'SYP' };
/**
 * Agrees with `line` in id, product, quantity and currency. The net total of 20 is expected as
 * 2000n in minor units.
 */
const quoted = { cartItemId: 'l1', productId: 'p1', quantity: 2, currency: 'SYP', netLineTotal: 20 };
const free = { ...quoted, netLineTotal: 0 };

test.each([
  ['as it is', [quoted], 2000n],
  ['free of charge', [free], 0n],
  ['with another quantity', [{ ...quoted, quantity: 3 }], undefined],
  ['of another product', [{ ...quoted, productId: 'p2' }], undefined],
  ['in another currency', [{ ...quoted, currency: 'USD' }], undefined],
  ['quoted twice', [quoted, quoted], undefined],
  ['below nothing', [{ ...quoted, netLineTotal: -1 }], undefined],
  ['without a price', [{ ...quoted, netLineTotal: undefined }], undefined],
])('a line has the price of its quote only if that is about it: %s', (_, items, price) => {
  const quote = normalizeCheckoutQuote({ items });
  // A price of 0n is a real price, while undefined means that no quoted line may be used.
  expect(currentCartQuotedLine(line, quote.items)?.netLineTotal?.minor).toBe(price);
});

/**
 * One of the line's 2 pieces: with a free one beside it the line is complete, alone it leaves one
 * piece unquoted.
 */
const part = { ...quoted, quantity: 1 };
test.each([
  ['as it is', [quoted], true],
  ['with one piece paid and one free', [part, { ...free, quantity: 1 }], true],
  ['with a gift beside it', [quoted, { ...free, cartItemId: 'gift', productId: 'p2' }], true],
  ['with another piece for free', [quoted, { ...free, quantity: 1 }], true],
  ['with another quantity', [part], false],
  ['with a line that has been taken out', [quoted, { ...quoted, cartItemId: 'l2' }], false],
  ['without this line', [], false],
])('the total of a quote counts if it is about the whole basket: %s', (_, items, counts) => {
  expect(isQuoteOf([line], normalizeCheckoutQuote({ items }).items)).toBe(counts);
});

test('a quote whose lines have no ids counts if it holds as many of each product', () => {
  const { cartItemId: _, ...unnamed } = quoted;
  // The quote holds 2 + 1 = 3 pieces, as many as both lines together. Against the first line
  // alone, one paid piece is left over.
  const { items } = normalizeCheckoutQuote({ items: [unnamed, { ...unnamed, quantity: 1 }] });
  const spicy = { ...line, id: 'l2', quantity: 1 };
  expect(isQuoteOf([line, spicy], items)).toBe(true);
  expect(isQuoteOf([line], items)).toBe(false);
});

test('a quote may name a plain dish by its product, and the spicy one beside it by an id of its own', () => {
  const plain = { ...line, id: 'p1', quantity: 1 };
  // Each id is counted apart, so the swapped quantities below fail although they also add up to 3.
  const named = [{ ...quoted, cartItemId: 'p1', quantity: 1 }, quoted];
  const { items } = normalizeCheckoutQuote({ items: named });
  expect(isQuoteOf([plain, line], items)).toBe(true);
  expect(
    isQuoteOf(
      [
        { ...plain, quantity: 2 },
        { ...line, quantity: 1 },
      ],
      items,
    ),
  ).toBe(false);
});

test('a quote in dollars may leave out the currency of its lines', () => {
  const { currency: _, ...unnamed } = quoted;
  const { items } = normalizeCheckoutQuote({ pricing: { currency: 'USD' }, items: [unnamed] });
  expect(isQuoteOf([{ ...line, currency: 'USD' }], items)).toBe(true);
});

test('a line of 300 grams may be quoted as 100 and 200', () => {
  // In floating point 0.1 + 0.2 is slightly more than 0.3, so an exact comparison would reject
  // this quote.
  const items = [0.1, 0.2].map((quantity) => ({ ...quoted, quantity }));
  expect(isQuoteOf([{ ...line, quantity: 0.3 }], normalizeCheckoutQuote({ items }).items)).toBe(true);
});
