/*
 * Turns account data into short texts in the reader's language: a state line, the message for a
 * refused request and the title of a history entry. The functions only pick entries from the copy
 * table and hold no state. A refusal is tried against the server's own reason first, then against
 * its status, and ends at a general text.
 */
import { hasStatus } from '@/core/apiError';
import type { Language } from '@/core/market';
import { type Explain, reasonBesidesChange } from '@/ui/commands/commandFailure';
import { isVerified, type ManualReceivingAccount } from './receivingAccounts';
import { receivingAccountsCopy } from './receivingAccounts.copy';

/** How far an account has come: "Independent review pending · Active". */
export function stateOf(account: ManualReceivingAccount, language: Language): string {
  const copy = receivingAccountsCopy[language];
  const state = [isVerified(account) ? copy.ownershipApprovedManually : copy.independentReviewPending];
  state.push(account.active ? copy.active : copy.inactive);
  if (account.primary) state.push(copy.primary);
  return state.join(' · ');
}

export const accountRefusal =
  (language: Language): Explain =>
  (refusal) => {
    const copy = receivingAccountsCopy[language];
    // Comes before the status checks so that a usable reason from the server wins over the fixed
    // texts. A 422 with "A store has at most three accounts." is told in those words.
    const said = reasonBesidesChange(refusal, language);
    if (said) return said;
    if (hasStatus(refusal, 403)) return copy.youDoNotHavePermissionToAccessThisFinancialAccount;
    // A conflict has the same message on all screens.
    if (hasStatus(refusal, 409)) return undefined;
    return copy.requestRejectedRefreshTheAccountAndCheckDetailsPermissionsAndIndependentApproval;
  };

/**
 * Pairs a part of an event type with its key in the copy table. The first pair that fits wins, so
 * the order decides for a type that contains two of these parts.
 */
const events = [
  ['REGISTERED', 'accountRegistered'],
  ['EDIT', 'accountDetailsChanged'],
  ['VERIFY', 'ownershipApproved'],
  ['PRIMARY', 'primaryAccountChanged'],
  ['DISABLE', 'accountDeactivated'],
] as const;

export function eventText(eventType: string, language: Language): string {
  // The match is case-sensitive and may lie anywhere in the type. Without one, the empty array
  // leaves `key` at its default, so an unknown event still gets a general title. `as const` keeps
  // that default a literal key, which the lookup in the copy table needs.
  const [, key = 'accountHistoryEvent' as const] = events.find(([part]) => eventType.includes(part)) ?? [];
  return receivingAccountsCopy[language][key];
}
