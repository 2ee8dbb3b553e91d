/*
 * Checks the rules of the account form and the words for a refused request, without a server. Two
 * sample forms, a wallet and a bank account built from it, are varied one field at a time and
 * passed to the fault check and to the payload builder. The remaining tests parse an account with
 * an unknown provider and turn error answers into messages.
 */
import { apiErrorForStatus } from '@/core/apiError';
import { accountRefusal } from './accountTexts';
import {
  emptyForm,
  faultsOf,
  type ManualReceivingAccountForm,
  manualReceivingAccountSchema,
  methodOf,
  receivingAccountPayload,
} from './receivingAccounts';

/**
 * The spaces around the address are there to show trimming: the payload must hold "0944 123", with
 * the inner space kept.
 */
const wallet: ManualReceivingAccountForm = {
  ...emptyForm('SHAM_CASH'),
  displayName: 'Wallet',
  accountHolderName: 'Rami',
  receivingAddress: ' 0944 123 ',
};
/**
 * The QR text would be a fault in a wallet. Here it must neither be reported nor reach the
 * payload, since a bank account has no such field.
 */
const bank: ManualReceivingAccountForm = {
  ...wallet,
  method: 'BANK_TRANSFER',
  bankName: 'Bemo',
  receivingQrUrl: 'not looked at',
};

test('a wallet states whether it has a code, a bank account repeats its number', () => {
  // `toEqual` skips keys that are undefined but not those that are null, so this proves that a
  // wallet without a code sends an explicit null. The line break in the instructions has to become
  // a space.
  expect(receivingAccountPayload({ ...wallet, receivingInstructions: 'Floor 2\nAsk for Rami' })).toEqual({
    displayName: 'Wallet',
    accountHolderName: 'Rami',
    receivingAddress: '0944 123',
    receivingQrUrl: null,
    receivingInstructions: 'Floor 2 Ask for Rami',
  });
  // `iban` and `branchDetails` are empty in the form and come out as undefined, which `toEqual`
  // treats as absent. The one address fills both `receivingAddress` and `bankAccountNumber`.
  expect(receivingAccountPayload(bank)).toEqual({
    displayName: 'Wallet',
    accountHolderName: 'Rami',
    receivingAddress: '0944 123',
    bankName: 'Bemo',
    bankAccountNumber: '0944 123',
  });
});

// Faults are expected in the key order of `longest`, as `faultsOf` filters those keys. The empty
// wallet does not report `bankName`, because bank fields are skipped for that method. "My Device
// link" shows that case and a space do not hide a forbidden term. The last address has 23
// characters before the 2048 digits, 2071 in all, and so exceeds the limit of 2048.
test.each<[ManualReceivingAccountForm, string[]]>([
  [wallet, []],
  [bank, []],
  [emptyForm('SHAM_CASH'), ['displayName', 'accountHolderName', 'receivingAddress']],
  [{ ...bank, bankName: ' ' }, ['bankName']],
  [{ ...wallet, receivingAddress: 'My Device link' }, ['receivingAddress']],
  [{ ...wallet, receivingQrUrl: 'https://wallet.example/qr.png?of=1' }, []],
  [{ ...wallet, receivingQrUrl: 'wallet.example' }, ['receivingQrUrl']],
  [{ ...wallet, receivingQrUrl: 'https://wallet.example/Login/1' }, ['receivingQrUrl']],
  [{ ...wallet, receivingQrUrl: `https://wallet.example/${'1'.repeat(2048)}` }, ['receivingQrUrl']],
])('%j is wrong in %j', (form, faults) => {
  // With `false` the form counts as a new account, so the empty reason in all these forms is no
  // fault.
  expect(faultsOf(form, false)).toEqual(faults);
});

test('a change needs a reason of some length', () => {
  // The text is 8 characters long with its spaces but only 4 without them, so counting the raw
  // input would wrongly let it pass. The next reason has 10 and is enough.
  expect(faultsOf({ ...wallet, reason: ' typo   ' }, true)).toEqual(['reason']);
  expect(faultsOf({ ...wallet, reason: 'new number' }, true)).toEqual([]);
});

test('an account of a newer provider is there like one at a bank', () => {
  // Gives only the fields that the schema insists on. The flags, the optional texts and the masked
  // number are left out and must not make parsing fail. An empty `updatedAt` is accepted, while an
  // empty `id` would not be.
  const account = { id: 'a1', provider: 'new_wallet_manual', currency: 'SYP', displayName: 'Wallet', updatedAt: '' };
  expect(methodOf(manualReceivingAccountSchema.parse(account))).toBe('BANK_TRANSFER');
});

// The first answer carries a reason worth showing. "Validation failed" and "Forbidden" do not
// count as one, so the first of these falls through to the general text and the second to the text
// for status 403.
test.each([
  [422, { error: 'A store has at most three accounts.' }, 'A store has at most three accounts.'],
  [422, { error: 'Validation failed' }, /^Request rejected. Refresh the account/],
  [403, { error: 'Forbidden' }, 'You do not have permission to access this financial account.'],
])('a refusal with %i and %j is told in the server’s words, if it gives a reason', (status, answer, told) => {
  // `stringMatching` takes a string as a pattern too, so plain sentences and the regular
  // expression can share one column. It also fails on undefined, which is what a conflict would
  // give.
  expect(accountRefusal('en')(apiErrorForStatus(status, 'en', answer))).toEqual(expect.stringMatching(told));
});
