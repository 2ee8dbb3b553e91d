import { z } from 'zod';
import { flag, optionalText } from '@/core/fields';
import { listAnswer, listOf } from '@/core/listOf';
import { type ManualCurrency, plainLine, readReason } from '../manualAmounts';
import { genuineReceivingQr } from '../receivingQr';

// Accounts that people have registered for transfers outside any payment provider.

export const receivingMethods = ['SHAM_CASH', 'BANK_TRANSFER'] as const;
export type ReceivingMethod = (typeof receivingMethods)[number];

export const manualAccountCapabilitiesSchema = z.object({
  accountsEnabled: flag,
  /** Whether the server can store account details safely. Otherwise it shows no accounts. */
  encryptionReady: flag,
  canManageAccounts: flag,
});
export type ManualAccountCapabilities = z.infer<typeof manualAccountCapabilitiesSchema>;
export type ManualAccountCapabilitiesAnswer = z.input<typeof manualAccountCapabilitiesSchema>;

export const manualReceivingAccountSchema = z.object({
  id: z.string().min(1),
  /** "sham_cash_manual", "bank_transfer_manual", or a newer one, which is shown like a bank. */
  provider: z.string(),
  currency: z.string(),
  displayName: z.string(),
  /** The account number with most characters hidden. */
  maskedDestination: z.string().catch(''),
  bankName: optionalText,
  accountHolderName: optionalText,
  ownerType: optionalText,
  verificationStatus: optionalText,
  active: flag,
  primary: flag,
  canManage: flag,
  canVerify: flag,
  /** Version that is sent back with every change, so that the server refuses it after a colleague's change. */
  updatedAt: z.string(),
});
export type ManualReceivingAccount = z.infer<typeof manualReceivingAccountSchema>;

export const manualReceivingAccountPageSchema = z.object({
  accounts: listAnswer(manualReceivingAccountSchema),
  nextCursor: optionalText,
  canManage: flag,
});

export const manualReceivingAccountDetailSchema = z.object({
  account: manualReceivingAccountSchema,
  details: z.object({
    /** The identifier in the wallet, or the account number at the bank. */
    receivingAddress: z.string(),
    accountHolderName: optionalText,
    bankName: optionalText,
    iban: optionalText,
    branchDetails: optionalText,
    receivingInstructions: optionalText,
    receivingQrUrl: optionalText,
  }),
  history: listOf(z.object({ id: z.string(), at: z.string(), eventType: z.string(), reason: optionalText })),
});
export type ManualReceivingAccountDetail = z.infer<typeof manualReceivingAccountDetailSchema>;
export type ManualReceivingAccountDetailAnswer = z.input<typeof manualReceivingAccountDetailSchema>;

export const isVerified = ({ verificationStatus }: Pick<ManualReceivingAccount, 'verificationStatus'>) =>
  verificationStatus === 'MANUALLY_VERIFIED';

export const methodOf = ({ provider }: Pick<ManualReceivingAccount, 'provider'>): ReceivingMethod =>
  provider === 'sham_cash_manual' ? 'SHAM_CASH' : 'BANK_TRANSFER';

export type ManualReceivingAccountForm = {
  method: ReceivingMethod;
  currency: ManualCurrency;
  displayName: string;
  accountHolderName: string;
  receivingAddress: string;
  bankName: string;
  iban: string;
  branchDetails: string;
  receivingInstructions: string;
  receivingQrUrl: string;
  /** Reason for a change. A new account needs none. */
  reason: string;
};

export type AccountText = Exclude<keyof ManualReceivingAccountForm, 'method' | 'currency'>;

/** Greatest length of each text. */
export const longest = {
  displayName: 120,
  accountHolderName: 120,
  receivingAddress: 160,
  bankName: 120,
  iban: 64,
  branchDetails: 300,
  receivingInstructions: 1000,
  receivingQrUrl: 2048,
  reason: 500,
} satisfies Record<AccountText, number>;

export function emptyForm(method: ReceivingMethod): ManualReceivingAccountForm {
  const none = { displayName: '', accountHolderName: '', receivingAddress: '', bankName: '', iban: '' };
  return {
    method,
    currency: 'SYP',
    ...none,
    branchDetails: '',
    receivingInstructions: '',
    receivingQrUrl: '',
    reason: '',
  };
}

const NAMES_A_SECRET = /password|private[ ._-]?key|recovery|otpauth:|login[ ._-]?token|device[ ._-]?link/i;

const needed: AccountText[] = ['displayName', 'accountHolderName', 'receivingAddress', 'bankName'];
const ofBank: AccountText[] = ['bankName', 'iban', 'branchDetails'];

/** The fields that keep the form from being sent. With `isChange`, a reason is required, too. */
export function faultsOf(form: ManualReceivingAccountForm, isChange: boolean): AccountText[] {
  const isBank = form.method === 'BANK_TRANSFER';
  return (Object.keys(longest) as AccountText[]).filter((name) => {
    if (name === 'reason') return isChange && !readReason(form.reason);
    if (name === 'receivingQrUrl') return !isBank && !isPublicCode(form.receivingQrUrl.trim());
    if (!isBank && ofBank.includes(name)) return false;
    const text = plainLine(form[name], longest[name]);
    if (text === undefined || (text === '' && needed.includes(name))) return true;
    return name === 'receivingAddress' && NAMES_A_SECRET.test(text);
  });
}

const isPublicCode = (address: string) =>
  address === '' || (address.length <= longest.receivingQrUrl && genuineReceivingQr(address) !== null);

/** The request body for a form without faults. */
export function receivingAccountPayload(form: ManualReceivingAccountForm) {
  const text = (name: AccountText) => plainLine(form[name], longest[name]) ?? '';
  const given = (name: AccountText) => text(name) || undefined;
  const receivingAddress = text('receivingAddress');
  return {
    displayName: text('displayName'),
    accountHolderName: text('accountHolderName'),
    receivingAddress,
    // Null removes a QR code that the account had.
    ...(form.method === 'SHAM_CASH' && { receivingQrUrl: form.receivingQrUrl.trim() || null }),
    receivingInstructions: given('receivingInstructions'),
    ...(form.method === 'BANK_TRANSFER' && {
      bankName: text('bankName'),
      bankAccountNumber: receivingAddress,
      iban: given('iban'),
      branchDetails: given('branchDetails'),
    }),
  };
}

export type ManualReceivingAccountBody = ReturnType<typeof receivingAccountPayload>;

export const accountActions = ['VERIFY', 'PRIMARY', 'DISABLE'] as const;
export type ManualAccountReviewAction = (typeof accountActions)[number];
