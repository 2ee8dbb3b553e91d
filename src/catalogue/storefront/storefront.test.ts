/*
 * Checks the texts that a store's record leads to: delivery terms, the reason for not ordering,
 * and the category. Records pass through mapCustomerStore first, so the tables cover the mapping
 * and the wording together.
 */
import { plain } from '@/testing/plain';
import { mapCustomerStore } from '../marketplace';
import { resolveDeliveryText, storeCategoryLabel, storefrontNotice } from './storefront';

const store = (record: object) => mapCustomerStore({ id: 's', ...record });
// A fee of 0 must still be printed as an amount, not treated as missing. A known deliveryFee wins
// over a percentage: 10 percent with a fee of 700 reads as fixed.
test.each([
  [{ deliveryRate: { type: 'FIXED', value: 5000 } }, 'Fixed delivery fee: 5,000 SYP'],
  [{ deliveryRate: { type: 'FIXED' }, deliveryFee: 0 }, 'Fixed delivery fee: 0 SYP'],
  [{ deliveryRate: { type: 'PERCENT', value: 10 } }, 'Delivery fee depends on the basket'],
  [{ deliveryRate: { type: 'PERCENT', value: 10 }, deliveryFee: 700 }, 'Fixed delivery fee: 700 SYP'],
  [{ deliveryRate: { type: 'PERCENT' } }, 'Delivery fee confirmed at checkout'],
  [{}, 'Delivery fee confirmed at checkout'],
])('delivery by %j reads "%s"', (record, text) => {
  expect(plain(resolveDeliveryText(store(record), 'en'))).toBe(text);
});

// Closed outranks the given reason, and a reason is ignored while ordering is possible. Rows
// without isOpen expect the store to count as open.
test.each([
  [{ isOpen: true, canOrder: true, outOfRangeReason: 'Far away' }, undefined],
  [{ isOpen: false, canOrder: false, outOfRangeReason: 'Far away' }, 'Closed'],
  [{ canOrder: false }, 'Ordering is currently unavailable for this store.'],
  [{ canOrder: false, outOfRangeReason: '  ' }, 'Ordering is currently unavailable for this store.'],
  [{ canOrder: false, outOfRangeReason: 'We move house today.' }, 'We move house today.'],
  [{ canOrder: false, outOfRangeReason: 'The Store Is Currently Closed.' }, 'Closed'],
  [
    { canOrder: false, outOfRangeReason: "We CAN'T accept orders from your current area." },
    'This store cannot accept orders from your current area yet.',
  ],
])('a store with %j says "%s"', (record, notice) => {
  expect(storefrontNotice(store(record), 'en')).toBe(notice);
});

// Blanks and capitals in a known category do not matter; unknown and absent ones get the general
// word for a store.
test.each([
  [' Restaurant ', 'المطاعم'],
  ['something else', 'متجر'],
  [undefined, 'متجر'],
])('the category %s is called %s', (category, label) => {
  expect(storeCategoryLabel(category, 'ar')).toBe(label);
});
