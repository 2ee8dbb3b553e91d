/*
 * Checks the texts of a store card from raw server records to finished wording. Records pass
 * through `mapCustomerStore` first, so the cases also cover the defaults that the mapping fills
 * in, such as a store without `isOpen` counting as open. The tables then pin which fact wins when
 * several compete for the same line.
 */
import { plain } from '@/testing/plain';
import { type CustomerStore, mapCustomerStore } from '../marketplace';
import { getCategoryLabel, getDeliveryText, getDetailText, getStatusText, isOutOfReach } from './storeCardTexts';

/**
 * Returns the English text first, then the Arabic one. The record is spread last, so a case may
 * replace the default id and name.
 */
const textsOf = (record: object, read: (store: CustomerStore, language: 'ar' | 'en') => string) => {
  const store = mapCustomerStore({ id: 'store', name: 'Store', ...record });
  return [plain(read(store, 'en')), plain(read(store, 'ar'))];
};

test.each([
  ['takes orders', {}, 'Available now', 'متاح الآن'],
  ['closed and out of reach', { isOpen: false, canOrder: false }, 'Closed for now', 'مغلق حاليًا'],
  ['out of reach', { canOrder: false }, 'Unavailable right now', 'غير متاح للطلب الآن'],
])('status of a store: %s', (_, record, en, ar) => {
  expect(textsOf(record, getStatusText)).toEqual([en, ar]);
});

// A blank description is trimmed to an empty string and gives way to the delivery text. A known
// server reason is recognised inside a longer sentence and in either case of letters, while an
// unknown one such as "Road works" is shown as it came.
test.each([
  [{ description: ' Fresh bread ' }, 'Fresh bread'],
  [{ description: '  ' }, 'Delivery fee confirmed at checkout'],
  [{ isOpen: false, description: 'Fresh bread' }, 'Closed for now'],
  [{ canOrder: false, outOfRangeReason: 'The STORE is currently closed.' }, 'Closed for now'],
  [
    { canOrder: false, outOfRangeReason: "Store can't accept orders from your current area" },
    'This store cannot accept orders from your current area yet.',
  ],
  [{ canOrder: false, outOfRangeReason: 'Road works' }, 'Road works'],
  [{ canOrder: false, deliveryFee: 12_000 }, 'Delivery 12,000 SYP'],
])('what is worth knowing of the store %j', (record, detail) => {
  expect(textsOf(record, getDetailText)[0]).toBe(detail);
});

// A written reason outranks `isOpen`: a closed store that is "Too far" is out of reach, but a
// closed store without a reason is merely closed.
test.each([
  [{ canOrder: false, outOfRangeReason: 'The store is currently closed.' }, false],
  [{ canOrder: false, isOpen: false }, false],
  [{ canOrder: false, isOpen: false, outOfRangeReason: 'Too far' }, true],
  [{ canOrder: false }, true],
  [{}, false],
])('whether an address is beyond the reach of the store %j: %s', (record, isBeyond) => {
  expect(isOutOfReach(mapCustomerStore(record))).toBe(isBeyond);
});

// The fee of the rate wins over the plain fee, so 9,000 is shown and not 12,000. A fee of 0 is
// still a known fee and is printed, and a percentage without a value counts as no rate.
test.each([
  [{ deliveryRate: { type: 'FIXED', value: 9000 }, deliveryFee: 12_000 }, 'Delivery 9,000 SYP'],
  [{ deliveryRate: { type: 'FIXED', currency: 'USD' }, deliveryFee: 1.5 }, 'Delivery $1.50'],
  [{ deliveryRate: { type: 'PERCENT', value: 5 } }, 'Delivery fee depends on the basket'],
  [{ deliveryRate: { type: 'PERCENT', value: 5 }, deliveryFee: 0 }, 'Delivery 0 SYP'],
  [{ deliveryRate: { type: 'PERCENT' } }, 'Delivery fee confirmed at checkout'],
])('delivery of the store %j', (record, delivery) => {
  expect(textsOf(record, getDeliveryText)[0]).toBe(delivery);
});

// A known category id wins over the label sent with it, hence "Bakery" and not "Bread". An unknown
// id falls back to the label, which is the same in both languages.
test.each([
  [{ storeCategoryId: ' bakery ', storeCategoryLabel: 'Bread' }, 'Bakery', 'المخبوزات'],
  [{ storeCategoryId: 'tenant-7', storeCategoryLabel: 'Lutes' }, 'Lutes', 'Lutes'],
  [{ storeCategoryLabel: '  ' }, 'Store', 'متجر'],
])('category of the store %j', (record, en, ar) => {
  expect(textsOf(record, getCategoryLabel)).toEqual([en, ar]);
});
