/*
 * These tests pin down how a store's record is read and what a change sends back. `read` passes a
 * raw record through `storeAnswer`, as an answer of the server would go, and its result feeds
 * `merchantStoreUpdate` or `businessIdentityOf`. No test shares state with another.
 */
import type { JsonRecord } from '@/core/coercion';
import { businessIdentityOf, merchantStoreUpdate, storeAnswer } from './storeProfile';

const version = '0a'.repeat(32);
const read = (merchant: JsonRecord) => storeAnswer.parse({ merchant }).merchant;

test('a change names the version that it is for, and sends the rest back as it came', () => {
  const record = { version, name: 'Yasmin', logoUrl: null, storeType: 'grocery', email: 'never sent' };
  // Comparing the JSON text also shows which keys are sent. The absent address drops out as
  // undefined, but the null logo stays null.
  expect(JSON.stringify(merchantStoreUpdate(read(record), { isOpen: false }))).toBe(
    JSON.stringify({ expectedVersion: version, name: 'Yasmin', isOpen: false, logoUrl: null }),
  );
});

test('an older record is saved with its cover, and as open', () => {
  const record = { version, imageUrl: null, coverImageUrl: 'cover' };
  expect(merchantStoreUpdate(read(record), { name: 'New' })).toMatchObject({ imageUrl: 'cover', isOpen: true });
});

// A version must be 64 lower-case hexadecimal digits. The last case has 65.
test.each([undefined, '', version.toUpperCase(), `${version}0`])('nothing can be saved for the version %j', (wrong) => {
  expect(merchantStoreUpdate(read({ version: wrong }), { name: 'New' })).toBeUndefined();
});

test('older records are read under their own names, and only false closes a store', () => {
  expect(read({ coverImageUrl: 'cover', storeType: 'pets', isOpen: null })).toMatchObject({
    imageUrl: 'cover',
    categoryId: 'pets',
    isOpen: true,
    codEnabled: true,
  });
  // "1; 2" gives 1 and 2, the second 2 is a duplicate, and the blank and null entries leave
  // nothing.
  expect(read({ coveredZipCodes: ['1; 2', ' 2 ', '', null, 3] }).postalCodes).toEqual(['1', '2', '3']);
});

test.each<[JsonRecord, string]>([
  [{ storeCategoryId: ' Grocery ', storeCategoryLabel: 'Shop' }, 'Groceries'],
  [{ storeCategoryId: 'made-up', storeCategoryLabel: ' Antiques ' }, 'Antiques'],
  [{ storeCategoryId: 'BOOK_shop-2' }, 'Book Shop 2'],
  [{ vatNumber: ' 77 ' }, '77'],
  [{}, ''],
])('%j is a store of the kind "%s"', (record, identity) => {
  expect(businessIdentityOf(read(record), 'en')).toBe(identity);
});
