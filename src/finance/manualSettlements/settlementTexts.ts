import type { Language } from '@/core/market';
import { type Explain, unlessChanged } from '@/ui/commands/commandFailure';
import { knownText } from '@/ui/language/copyTable';
import { methodCopy, settlementCopy } from './manualSettlements.copy';

export const methodText = (method: string, language: Language) =>
  knownText(methodCopy[language], method) ?? methodCopy[language].CASH_HANDOVER;

/** Explains a refusal. A conflict is left to the message that all screens share. */
export const settlementRefusal = (language: Language, text = settlementCopy[language].rejected): Explain =>
  unlessChanged(text);
