import type { Language } from '@/core/market';
import { formatDate } from '../locale/formatDate';
import { customerPaymentTexts } from './customerPayment.copy';
import { gatewayConsoleTexts } from './gatewayConsole.copy';
import { gatewayPolicyTexts } from './gatewayPolicies.copy';
import { receivingAccountTexts } from './receivingAccounts.copy';
import { shamCashTexts } from './shamCash.copy';
import { waitingPaymentTexts } from './waitingPayment.copy';

/** Every text of the payment screens. They share words, so they share one set of keys. */
export const paymentTexts = {
  ...waitingPaymentTexts,
  ...customerPaymentTexts,
  ...shamCashTexts,
  ...gatewayConsoleTexts,
  ...gatewayPolicyTexts,
  ...receivingAccountTexts,
};

export type PaymentCopyKey = keyof typeof paymentTexts;

export function paymentCopy(key: PaymentCopyKey, language: Language): string {
  return paymentTexts[key][language];
}

/** When something happened to a payment, on the clock of the device. A dash for a time that is missing or unreadable. */
export function paymentDate(value: string, language: Language): string {
  return formatDate(value, 'dateAndTime', language) || '—';
}
