/*
 * Turns the amounts due into one line of text, with separate wording for an empty list.
 */
import type { Language } from '@/core/market';
import type { Money } from '@/core/money';
import { formatMoney } from '@/ui/money/formatMoney';
import { missionCardCopy } from './missionCard.copy';

/** What the driver asks for at the door. */
export function cashText(cash: Money[] | undefined, language: Language): string {
  // An empty list means that nothing is due, while `undefined` means that the amounts are not
  // known and goes on to `formatMoney`.
  if (cash?.length === 0) return missionCardCopy[language].nothingToCollect;
  return cash ? cash.map((amount) => formatMoney(amount, language)).join(' · ') : formatMoney(undefined, language);
}
