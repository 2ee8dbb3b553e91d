/*
 * Tests the way from the typed form to the request, and the check that a stored promotion matches
 * that request. The tables change a few fields of a valid new form and expect either a request or
 * faults by field. The last table compares one request with stored versions that differ in picture
 * or name.
 */
import type { MerchantPromotion } from './promotion';
import {
  isPromotionStored,
  type MerchantPromotionForm,
  type MerchantPromotionInput,
  readPromotionForm,
  toForm,
} from './promotionForm';

/**
 * Valid as it stands: the defaults give a percentage of 10, and a new promotion needs a name and a
 * picture. The spaces around the name show that it is trimmed.
 */
const filledIn = { ...toForm(undefined, undefined), name: ' Lunch ', imageUrl: 'https://devid.example/1.png' };
const read = (changes: Partial<MerchantPromotionForm>) =>
  readPromotionForm({ ...filledIn, ...changes }, { currency: 'SYP', isNew: true });

// Rows list only what matters to them, as `toMatchObject` ignores the other fields. Values left
// over from another type or scope, such as a coupon code on a PERCENT promotion, must not reach
// the request.
test.each<[Partial<MerchantPromotionForm>, object]>([
  [{}, { name: 'Lunch', percentOff: 10, minSubtotal: '0.00', couponCode: null, startAt: null }],
  [
    { percentOff: '١٢٫٥', couponCode: 'left over' },
    { percentOff: 12.5, couponCode: null },
  ],
  [
    { type: 'COUPON', couponCode: ' ahlan١٠ ' },
    { couponCode: 'AHLAN10', percentOff: 10 },
  ],
  [{ percentOff: String(100 / 3) }, { percentOff: 100 / 3 }],
  [{ type: 'FIXED', amountOff: '15000' }, { amountOff: '15000.00' }],
  [
    { type: 'BUNDLE_N_FOR_PRICE', bundlePrice: '0.5', minSubtotal: '7,25' },
    { bundlePrice: '0.50', minSubtotal: '7.25' },
  ],
  [
    { appliesTo: 'PRODUCT', productIds: ['b', 'a'], categoryIds: ['c'] },
    { productIds: ['a', 'b'], categoryIds: [] },
  ],
  // Free delivery always applies to the whole store.
  [
    { type: 'FREE_DELIVERY', appliesTo: 'PRODUCT', productIds: ['a'] },
    { appliesTo: 'STORE_WIDE', productIds: [] },
  ],
])('%j is sent as %j', (changes, input) => {
  expect(read(changes)).toMatchObject({ input });
});

test('only the values of its type are sent', () => {
  // The form still holds the default percentage and a typed amount here, so their absence below
  // shows that the type decides what is sent.
  const { input } = read({ type: 'BUY_X_GET_Y', amountOff: '5' }) as { input: object };
  expect(input).toMatchObject({ buyQty: 2, getQty: 1 });
  expect(input).not.toHaveProperty('percentOff');
  expect(input).not.toHaveProperty('amountOff');
});

// The comma in '15,000' must not be taken for a decimal point and sent as 15. In the last row both
// moments are 10:00 UTC, and an end equal to the start is too soon.
test.each<[Partial<MerchantPromotionForm>, object]>([
  [
    { name: '  ', imageUrl: '' },
    { name: 'nameRequired', imageUrl: 'imageRequired' },
  ],
  [{ percentOff: '100.01' }, { percentOff: 'percentUnreadable' }],
  [{ percentOff: '0' }, { percentOff: 'percentUnreadable' }],
  [{ type: 'COUPON' }, { couponCode: 'couponRequired' }],
  [{ type: 'COUPON', couponCode: '-ten' }, { couponCode: 'couponUnreadable' }],
  [{ type: 'FIXED' }, { amountOff: 'amountRequired' }],
  [{ type: 'FIXED', amountOff: '15,000' }, { amountOff: 'amountRequired' }],
  [{ type: 'FIXED', amountOff: '0.00' }, { amountOff: 'amountRequired' }],
  [{ type: 'BUY_X_GET_Y', getQty: '1001' }, { getQty: 'piecesUnreadable' }],
  [{ minSubtotal: 'a lot' }, { minSubtotal: 'minimumUnreadable' }],
  [{ appliesTo: 'PRODUCT' }, { productIds: 'productRequired' }],
  [{ appliesTo: 'CATEGORY', productIds: ['a'] }, { categoryIds: 'categoryRequired' }],
  [{ startAt: '2026-05-02T10:00:00Z', endAt: '2026-05-02T12:00:00+02:00' }, { endAt: 'endsTooSoon' }],
])('%j is refused at the field', (changes, faults) => {
  // Compares the whole result, so a second fault in any other field would fail the row.
  expect(read(changes)).toEqual({ faults });
});

const [oldPicture, moved] = ['https://devid.example/old.png', 'https://pictures.example/7.png'];

// The third column holds what differed before the change. The picture counts if it was changed or
// if nothing was; otherwise another address is tolerated. With only the name changed from
// 'Dinner', a moved picture still counts as saved.
test.each<[string, boolean, Partial<MerchantPromotion> | undefined, string]>([
  ['a new campaign whose picture the server has moved', true, undefined, moved],
  ['a campaign with the picture that was sent', true, { imageUrl: oldPicture }, filledIn.imageUrl],
  ['a campaign that still has its old picture', false, { imageUrl: oldPicture }, oldPicture],
  ['a campaign with the picture of a colleague', false, { imageUrl: oldPicture, name: 'Dinner' }, moved],
  ['an unchanged campaign with the picture of a colleague', false, {}, moved],
  ['a renamed campaign whose picture the server lists with a new address each time', true, { name: 'Dinner' }, moved],
])('%s counts as saved: %s', (_, isStored, before, imageUrl) => {
  const { input } = read({}) as { input: MerchantPromotionInput };
  // A stored promotion holds its minimum as money, while the request has the text '0.00'.
  const sent = { ...input, minSubtotal: { minor: 0n, currency: 'SYP' } } as MerchantPromotion;
  // Without `before`, the promotion is new, and a picture at another address is accepted.
  expect(isPromotionStored(input, { ...sent, imageUrl }, before && { ...sent, ...before })).toBe(isStored);
});
