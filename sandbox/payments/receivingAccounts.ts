/*
 * Builds the sandbox's initial accounts for manual transfers and holds the operations on them:
 * picking the usable ones, masking a destination, noting an event and approving operator accounts
 * after a delay. The world keeps the records, and changes are made to them in place. Approval
 * counts its delay from `updatedAt`, which `recordEvent` moves on, so an event recorded on a
 * waiting account starts the wait again.
 */
import type { ReceivingMethod } from '../../src/payments/receivingAccounts/receivingAccounts.ts';
import { TENANT } from '../accounts/tenant.ts';
import { DAY, type Due, MINUTE, timeText } from '../server/clock.ts';
import type { World } from '../server/world.ts';

type Owner = { type: 'TENANT' | 'MERCHANT' | 'DRIVER'; id: string };

/** An account to which money is sent outside any payment provider. */
export type ReceivingAccount = {
  id: string;
  owner: Owner;
  /** The operator that the owner works with. */
  tenantId: string;
  method: ReceivingMethod;
  currency: 'SYP' | 'USD';
  displayName: string;
  details: {
    receivingAddress: string;
    accountHolderName: string;
    bankName?: string | undefined;
    iban?: string | undefined;
    branchDetails?: string | undefined;
    receivingInstructions?: string | undefined;
    receivingQrUrl?: string | null | undefined;
  };
  isVerified: boolean;
  isActive: boolean;
  isPrimary: boolean;
  updatedAt: string;
  history: { id: string; at: string; eventType: string; reason?: string }[];
};

export function createReceivingAccounts(now: number): ReceivingAccount[] {
  const at = timeText(now - 60 * DAY);
  const account = (
    owner: Owner,
    method: ReceivingMethod,
    displayName: string,
    details: ReceivingAccount['details'],
    more: Partial<ReceivingAccount> = {},
  ): ReceivingAccount => {
    // Every method other than SHAM_CASH ends in "bank", as in `account-store-qasioun-bank`. An
    // owner can therefore have one account of each kind here; a second of the same kind would get
    // the same id.
    const id = `account-${owner.id}-${method === 'SHAM_CASH' ? 'wallet' : 'bank'}`;
    const history = [{ id: `${id}-1`, at, eventType: 'MANUAL_RECEIVING_ACCOUNT_REGISTERED' }];
    const state = { isVerified: true, isActive: true, isPrimary: method === 'SHAM_CASH', updatedAt: at, history };
    // `more` is spread last so that it overrides the defaults in `state`, as `isVerified: false`
    // does for one store below.
    return { id, owner, tenantId: TENANT.id, method, currency: 'SYP', displayName, details, ...state, ...more };
  };
  const operator: Owner = { type: 'TENANT', id: TENANT.id };
  return [
    account(operator, 'SHAM_CASH', 'محفظة دمشق للتوصيل', {
      receivingAddress: '8c41f7d20b6e93a5',
      accountHolderName: 'رنا العلي',
    }),
    account(operator, 'BANK_TRANSFER', 'الحساب الجاري', {
      receivingAddress: '0100442871003',
      accountHolderName: 'دمشق للتوصيل',
      bankName: 'المصرف التجاري السوري',
      branchDetails: 'فرع المزة',
    }),
    account({ type: 'MERCHANT', id: 'store-yasmin' }, 'SHAM_CASH', 'محفظة الياسمين', {
      receivingAddress: '2b90aa17c4fd5e38',
      accountHolderName: 'سامر الخطيب',
    }),
    account(
      { type: 'MERCHANT', id: 'store-qasioun' },
      'BANK_TRANSFER',
      'Qasioun current account',
      { receivingAddress: '0200118450017', accountHolderName: 'Nour Kassab', bankName: 'Bank of Damascus' },
      { isVerified: false },
    ),
    account({ type: 'DRIVER', id: 'driver-yousef' }, 'SHAM_CASH', 'محفظة يوسف', {
      receivingAddress: 'e613d0859bc27f4a',
      accountHolderName: 'يوسف درويش',
    }),
  ];
}

/** The owner's accounts to which money can be sent now. */
export function usableAccountsOf({ receivingAccounts }: World, ownerId: string): ReceivingAccount[] {
  // Returns the records themselves in a new array, so changing one changes the world. The array is
  // empty when the owner has no account that is both verified and active.
  return receivingAccounts.filter(({ owner, isVerified, isActive }) => owner.id === ownerId && isVerified && isActive);
}

export function maskedDestination({ details: { receivingAddress } }: ReceivingAccount): string {
  // An address of 0100442871003 becomes "•••• 1003".
  return `•••• ${receivingAddress.slice(-4)}`;
}

export function recordEvent(account: ReceivingAccount, { clock }: World, eventType: string, reason?: string): void {
  // Comes before the push, because the history entry takes its time from here. `version` goes at
  // least one millisecond past the previous value, so two events in the same instant still get
  // different times.
  account.updatedAt = clock.version(account.updatedAt);
  // Numbering goes on from the registration entry, which ends in "-1", so the next is "-2". Ids
  // stay unique only while entries are never removed.
  account.history.push({
    id: `${account.id}-${account.history.length + 1}`,
    at: account.updatedAt,
    eventType,
    ...(reason && { reason }),
  });
}

/**
 * Approves the operators' own accounts after a few minutes. That is the task of the platform's staff, for whom the
 * sandbox has no sign-in.
 */
export function accountsDue(world: World): Due[] {
  // Merchants' and drivers' accounts are never approved here. The wait is three minutes divided by
  // the pace: at a pace of 6 it takes 30 seconds.
  return world.receivingAccounts
    .filter(({ owner, isVerified, isActive }) => owner.type === 'TENANT' && !isVerified && isActive)
    .map((account) => ({
      at: Date.parse(account.updatedAt) + (3 * MINUTE) / world.pace,
      act: () => {
        // This also takes the account out of the filter above, so the approval does not fall due a
        // second time.
        account.isVerified = true;
        recordEvent(account, world, 'MANUAL_RECEIVING_ACCOUNT_VERIFY');
      },
    }));
}
