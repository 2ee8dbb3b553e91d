/*
 * Checks the plain functions behind the sign-up forms: how a failure becomes a sentence, which
 * passwords pass, what proves a new account, how loosely shaped lists are read, and how chosen
 * operators and typed drivers survive changes to the form. Most cases are rows of a table that go
 * through one assertion. No screen is rendered and no request is sent, so a case depends on
 * nothing but its own values.
 */
import { ApiError, apiErrorForStatus } from '@/core/apiError';
import { StorageError } from '@/platform/storage';
import { DocumentRefused } from '../applications/documents.api';
import { customerSignupReceiptSchema } from './customer/customerSignUp';
import { passwordErrors } from './form/PasswordFields';
import { applicantPassword, customerPassword } from './form/person';
import { readCategories, readEntry } from './lists';
import { emptyMerchantForm, tenantsChosen, toggledTenant } from './merchant/merchantForm';
import { driversOf, noOwnDelivery, withDriver } from './merchant/ownDelivery';
import { registrationErrorMessage } from './registrationErrorMessage';

/**
 * Status 422 is one of the three (400, 409, 422) for which the message may add the server's own
 * words below the general sentence.
 */
const refusal = (details: unknown) => apiErrorForStatus(422, 'en', details);

// The rows pin down precedence. COVERAGE_INVALID fits two signs and the earlier one, about
// service, counts. With UNKNOWN_CITY beside "duplicate", the code field wins and the word is not
// looked at. "We open in May." is added for a 422 but left out for a 403.
test.each([
  [refusal({ code: 'COVERAGE_INVALID' }), 'This address is not currently covered by one NOLTO Devid Tenant.'],
  [refusal({ error: 'invalid_duplicate' }), /^An account or application already exists/],
  [refusal({ code: 'UNKNOWN_CITY', error: 'duplicate' }), 'Review the required information and try again.'],
  [refusal({ code: 'TEAPOT' }), 'Registration could not be completed. Please try again.'],
  [refusal('<html>'), 'Registration could not be completed. Please try again.'],
  [refusal({ error: 'We open in May.' }), /^Registration could not be completed. Please try again.\nWe open in May.$/],
  [refusal({ error: 'Validation failed' }), /^Registration could not be completed. Please try again.$/],
  [apiErrorForStatus(403, 'en', { error: 'We open in May.' }), /^Registration could not .* try again.$/],
  [new ApiError('The request took too long.', 'TIMEOUT'), 'The request took too long.'],
  [apiErrorForStatus(429, 'en'), /^There were too many attempts/],
  [new StorageError(), /^This phone cannot store your sign-in/],
  [new DocumentRefused(), 'The file was not uploaded. Choose a PDF, JPEG, PNG or WebP file, up to 5 MB.'],
])('%s is told as %s', (error, sentence) => {
  // A plain string also becomes a pattern here and may match just a part of the message. Rows that
  // must rule out an extra line therefore use a pattern with ^ and $.
  expect(registrationErrorMessage(error, 'en')).toEqual(expect.stringMatching(sentence));
});

// The passwords sit on the limits: 7 characters against a minimum of 8, then 11 and 12 against a
// minimum of 12. The space in "twelve chars" counts as a character. A short password that is
// repeated correctly gets one fault, not two.
test.each([
  [customerPassword, '', '', ['Enter a password.', 'Confirm your password.']],
  [customerPassword, 'seven77', 'seven77', ['Use at least 8 characters.', undefined]],
  [customerPassword, 'eight888', 'eight', [undefined, 'Passwords do not match.']],
  [applicantPassword, 'elevenchars', 'elevenchars', ['Use 12 to 128 characters.', undefined]],
  [applicantPassword, 'twelve chars', 'twelve chars', [undefined, undefined]],
])('with %j, "%s" and "%s" are told as %j', (rule, password, confirmation, told) => {
  const errors = passwordErrors({ password, confirmation }, rule, 'en');
  expect([errors.password, errors.confirmation]).toEqual(told);
});

/**
 * The accepted answer is untidy on purpose of the test: spaces around userId and capitals in the
 * email must not keep it from matching customerId and the address that was typed.
 */
const created = {
  status: 'account_created',
  user: {
    id: 'c1',
    userId: ' c1 ',
    customerId: 'c1',
    email: 'Rasha@Example.com',
    role: 'CUSTOMER',
    isActive: true,
    approvalStatus: 'APPROVED',
    token: 'x',
  },
};

test.each([
  [{}, true],
  [{ customerId: 'c2' }, false],
  [{ email: 'somebody@example.com' }, false],
  [{ approvalStatus: 'PENDING' }, false],
  [{ isActive: undefined }, false],
])('an answer with %j proves that the account is there: %s', (user, isProof) => {
  // The row is merged into the user, not into the answer around it. An explicit undefined replaces
  // the value, so { isActive: undefined } removes the true of the base.
  const answer = { ...created, user: { ...created.user, ...user } };
  expect(customerSignupReceiptSchema('rasha@example.com').safeParse(answer).success).toBe(isProof);
});

// A numeric id becomes text, and a missing code falls back to the id. A name that is a bare string
// is not taken as a label, so entry 7 is labelled "7". Where several names exist, name.en wins
// over nameEn. Null gives empty strings instead of an exception.
test.each([
  [
    { code: 'SY', name: { ar: 'سوريا', en: 'Syria' } },
    { id: 'SY', code: 'SY', label: 'Syria' },
  ],
  [
    { id: 7, name: 'Homs' },
    { id: '7', code: '7', label: '7' },
  ],
  [
    { id: 'a', labels: { ar: 'حمص' }, nameEn: 'Homs', name: { en: 'x' } },
    { id: 'a', code: 'a', label: 'x' },
  ],
  [null, { id: '', code: '', label: '' }],
])('the entry %j is read as %j', (item, entry) => {
  expect(readEntry(item, 'en')).toEqual(entry);
});

test('only the kinds of store that are in use can be chosen', () => {
  // Only "a" may remain: "b" names a parent other than "food", "c" is inactive and the last one
  // has no id. A subcategory without a parent belongs to the category that lists it.
  const subcategories = [{ id: 'a' }, { id: 'b', parentCategoryId: 'other' }, { id: 'c', active: false }, {}];
  const answer = [
    { id: 'food', requiresSubcategory: true, subcategories },
    { id: 'old', active: false },
  ];
  expect(readCategories(answer, 'en')).toEqual([
    expect.objectContaining({
      id: 'food',
      requiresSubcategory: true,
      subcategories: [expect.objectContaining({ id: 'a' })],
    }),
  ]);
});

test('the operator chosen first reviews the store, and where there is one, nobody has to choose', () => {
  // The order of the ids carries meaning, since the first one reviews the store. Taking "a" away
  // moves "b" to the front.
  const chosen = ['a', 'b', 'c'].reduce<string[]>(toggledTenant, []);
  expect(toggledTenant(chosen, 'a')).toEqual(['b', 'c']);
  const form = { ...emptyMerchantForm, tenantIds: ['c', 'gone', 'b'] };
  // The order of the form is kept, not that of the list, and "gone" drops out because it is no
  // longer offered. A single offered operator counts as chosen, while without a list nobody does.
  expect(tenantsChosen(form, [{ id: 'b' }, { id: 'c' }])).toEqual(['c', 'b']);
  expect(tenantsChosen(emptyMerchantForm, [{ id: 'b' }])).toEqual(['b']);
  expect(tenantsChosen(form)).toEqual([]);
});

test('a number of drivers that is typed digit by digit takes no name away', () => {
  const twelve = { ...noOwnDelivery, hasOwnDrivers: true, count: 12 };
  // Position 11 is the last of twelve, so the eleven places before it are filled with blank
  // drivers.
  const named = withDriver(twelve, 11, { name: 'Karam' });
  // On the way from 12 to 13 the number is 1 for a moment. Editing the only driver that counts
  // then must leave the entries behind it in place, Karam's included.
  const onTheWay = withDriver({ ...named, count: 1 }, 0, { name: 'Rami' });
  expect(driversOf(onTheWay)).toEqual([{ name: 'Rami', phone: '', email: '' }]);
  // With 13 the hidden entries count again: Rami, ten blanks, Karam, and one blank for the place
  // that was never filled.
  expect(driversOf({ ...onTheWay, count: 13 }).map(({ name }) => name)).toEqual([
    'Rami',
    ...Array(10).fill(''),
    'Karam',
    '',
  ]);
});
