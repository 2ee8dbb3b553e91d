import { emptyDraftItem, emptyOrderForm, hasUnreadablePrice, previewOf, requestOf, typedQuantity } from './newOrder';

const custom = (unitPrice: string, quantity = '1') => ({ ...emptyDraftItem('custom'), unitPrice, quantity });
const draft = (...items: ReturnType<typeof custom>[]) => ({ ...emptyOrderForm(), items });

test.each([
  ['25000', 2_500_000],
  ['٢٥٠٠٠', 2_500_000],
  ['12,5', 1250],
  ['1.05', 105],
  ['', 0],
  ['25,000', undefined],
  ['12.345', undefined],
  ['-5', undefined],
  ['five', undefined],
])('a unit price typed as "%s" is sent as %s hundredths, or not at all', (typed, priceCents) => {
  expect(hasUnreadablePrice(custom(typed))).toBe(priceCents === undefined);
  if (priceCents !== undefined) expect(requestOf(draft(custom(typed))).items).toMatchObject([{ priceCents }]);
});

test.each([
  ['٣', 3],
  ['12abc', 12],
  ['', 1],
  ['0', 1],
  ['-3', 1],
])('a quantity typed as "%s" is %d', (typed, quantity) => {
  expect(requestOf(draft(custom('1', typedQuantity(typed)))).items).toMatchObject([{ quantity }]);
});

test.each([
  [undefined, 0],
  [{ type: 'PERCENT', value: 10 }, 101],
  [{ type: 'FIXED', value: 2500 }, 250_000],
  [{ type: 'NONE', value: 10 }, 0],
])('goods for 10.05 with a delivery rate of %j cost %d hundredths to bring', (rate, fee) => {
  const preview = previewOf(draft(custom('10.05')), [], rate && { ...rate, currency: 'SYP' });
  expect(preview).toEqual({ subtotal: 1005, fee, total: 1005 + fee });
});
