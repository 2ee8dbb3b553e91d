import type { Language } from '@/core/market';
import { displayFinancialPeriod } from '@/finance/financeLabels';
import { methodCopy } from '@/finance/manualSettlements/manualSettlements.copy';
import type { MerchantSettlementOrder } from '@/finance/statements/merchantSettlements';
import type { SettlementQuery } from '@/finance/statements/settlementAnswer';
import { knownText } from '@/ui/language/copyTable';
import { isCash } from './billing';
import { billingChannelCopy, billingRangeCopy } from './billing.copy';

/** Text of the period to which the figures on view belong. The filters may already show another choice. */
export function periodText({ range, from, to }: SettlementQuery, language: Language): string {
  if (range === 'custom') return displayFinancialPeriod(from, to, language);
  return knownText(billingRangeCopy[language], range ?? '') ?? '-';
}

const online = ['ONLINE', 'CARD', 'BANCONTACT', 'PAYPAL', 'BANK_TRANSFER', 'STRIPE'];

/** Name of a payment method. An unknown one keeps the server's name. */
export function localizeSettlementPaymentValue(method: string, language: Language): string {
  const code = method.toUpperCase();
  if (['COD', 'CASH', 'CASH_ON_DELIVERY'].includes(code)) return billingChannelCopy[language].COD;
  if (code === 'SHAM_CASH') return methodCopy[language].SHAM_CASH;
  return online.includes(code) ? billingChannelCopy[language].ONLINE : method;
}

export const channelText = (order: MerchantSettlementOrder, language: Language) =>
  billingChannelCopy[language][isCash(order) ? 'COD' : 'ONLINE'];
