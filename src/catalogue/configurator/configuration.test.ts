/*
 * Checks the price and validity of an order line, and the order of a product's photos. Each row of
 * the table turns a raw record into a product, starts a new draft line from it and lays its own
 * changes over that line before pricing it.
 */
import { newOrderRevisionDraftItem, type OrderRevisionDraftItem } from '@/checkout/revision/revisionDraft';
import { mapCustomerProduct } from '../marketplace';
import { productConfigurationPresentation, productPhotos } from './configuration';

/**
 * The choice `c` has no price of its own and adds nothing, so taking all three gives 1250 + 200 -
 * 5000 = -3550.
 */
const choices = [{ id: 'a', priceDeltaMinor: 200 }, { id: 'b', priceDeltaMinor: -5000 }, { id: 'c' }];
const sizes = {
  variants: [
    { id: 'small', unitPriceMinor: 0 },
    { id: 'large', unitPriceMinor: 900 },
  ],
};
const sauces = { addOnGroups: [{ id: 'sauces', maxSelections: 2, choices }] };
const sauce = (...ids: string[]) => ({ addOns: ids.map((id) => ({ groupId: 'sauces', id })) });

// Totals are in minor units and are expected for invalid lines too. The first row is (1250 + 200)
// * 3 = 4350.
test.each<[string, object, Partial<OrderRevisionDraftItem>, [total: number, valid: boolean]]>([
  ['a price in pounds with an extra in hundredths', sauces, { quantity: 3, ...sauce('a') }, [4350, true]],
  ['a variant that costs nothing', sizes, {}, [0, true]],
  ['a variant that the store has dropped', sizes, { variantId: 'huge' }, [1250, true]],
  ['a variant that is asked for and does not exist', { variantRequired: true }, {}, [1250, false]],
  ['a price below zero', sauces, sauce('b'), [-3750, false]],
  ['too many choices', sauces, sauce('a', 'b', 'c'), [-3550, false]],
  ['a choice that the group does not have', sauces, sauce('a', 'z'), [1450, false]],
  ['a group that the product does not have', {}, sauce('a'), [1250, true]],
  [
    'a group that asks for more than it has',
    { optionGroups: [{ id: 'o', minSelections: 4, choices }] },
    {},
    [-3550, false],
  ],
  ['a hundred pieces', {}, { quantity: 100 }, [125_000, false]],
  ['a currency that is none', { currency: 'ل.س' }, {}, [1250, true]],
])('%s', (_, record, changes, [total, valid]) => {
  const product = mapCustomerProduct({ id: 'p', priceCents: 1250, ...record }, 's');
  // A new line already holds choices: without changes, the product with sizes costs 0, the price
  // of its first variant, and the group that asks for four of its three choices costs -3550, the
  // price with all three.
  const item = { ...newOrderRevisionDraftItem(product, 'line'), ...changes };
  const priced = productConfigurationPresentation(product, item);
  expect([Number(priced.total?.minor), priced.valid]).toEqual([total, valid]);
});

test('each photo is shown once, the main one first', () => {
  expect(productPhotos({ imageUrl: '/2', imageUrls: ['/1', '/2', '/3'] })).toEqual(['/2', '/1', '/3']);
  expect(productPhotos({ imageUrl: undefined, imageUrls: undefined })).toEqual([]);
});
