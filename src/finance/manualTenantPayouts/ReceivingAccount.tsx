/*
 * Shows the details of a receiving account, in the form before a payout is requested and on the
 * payout afterwards.
 */
import { CodText } from '@/ui/kits/cod/CodParts';
import { inOwnDirection } from '@/ui/locale/locale';
import type { ManualTenantPayout } from './manualTenantPayouts';

/** All that says where the money of a payout goes. */
export function ReceivingAccount({ account }: { account: NonNullable<ManualTenantPayout['receivingAccount']> }) {
  // Missing names are dropped before joining, so no separator is left over. A bank account number
  // takes the place of the receiving address.
  return (
    <>
      <CodText>
        {[account.displayName, account.bankName].flatMap((name) => (name ? inOwnDirection(name) : [])).join(' · ')}
      </CodText>
      <CodText selectable>{inOwnDirection(account.bankAccountNumber ?? account.receivingAddress)}</CodText>
      {account.accountHolderName && <CodText muted>{account.accountHolderName}</CodText>}
      {account.iban && <CodText selectable>{inOwnDirection(`IBAN: ${account.iban}`)}</CodText>}
    </>
  );
}
