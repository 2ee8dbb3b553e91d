import type { Language } from '@/core/market';
import { methodCopy } from '@/finance/manualSettlements/manualSettlements.copy';
import type { MerchantSettlementOrder } from '@/finance/statements/merchantSettlements';
import { isCash } from './billing';
import { billingChannelCopy } from './billing.copy';

const online = ['ONLINE', 'CARD', 'BANCONTACT', 'PAYPAL', 'BANK_TRANSFER', 'STRIPE'];

/** How an order was paid. A way that the app does not know keeps the server's name. */
export function methodText(method: string, language: Language): string {
  const code = method.toUpperCase();
  if (['COD', 'CASH', 'CASH_ON_DELIVERY'].includes(code)) return billingChannelCopy[language].COD;
  if (code === 'SHAM_CASH') return methodCopy[language].SHAM_CASH;
  return online.includes(code) ? billingChannelCopy[language].ONLINE : method;
}

export const channelText = (order: MerchantSettlementOrder, language: Language) =>
  billingChannelCopy[language][isCash(order) ? 'COD' : 'ONLINE'];
