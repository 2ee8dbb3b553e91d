import { refusalDetails } from '@/core/apiError';
import type { Language } from '@/core/market';
import type { Explain } from '@/ui/commands/commandFailure';
import { methodCopy, settlementCopy, settlementsCopy } from './manualSettlements.copy';

/** The text of a code, or the fallback for one that the app does not know. */
export function textOf(texts: Record<string, string>, code: string | undefined, fallback: string): string {
  return (code !== undefined && Object.hasOwn(texts, code) && texts[code]) || fallback;
}

export const methodText = (method: string, language: Language) =>
  textOf(methodCopy[language], method, methodCopy[language].CASH_HANDOVER);

/** Why a statement, or the list of them, cannot be shown. */
export function readFailure(error: unknown, unavailable: string, language: Language): string {
  const { code } = refusalDetails(error);
  return code === 'MANUAL_SETTLEMENTS_DISABLED' ? settlementsCopy[language].disabled : unavailable;
}

/** That somebody else was faster is said in the same words everywhere. */
export const settlementRefusal =
  (language: Language, text = settlementCopy[language].rejected): Explain =>
  (refusal) =>
    refusalDetails(refusal).code === 'CONFLICT' ? undefined : text;
