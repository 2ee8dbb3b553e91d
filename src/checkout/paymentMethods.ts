import { z } from 'zod';
import { listOf } from '@/core/listOf';
import type { Language } from '@/core/market';
import { paymentCopy } from '@/payments/payment.copy';
import { paymentReasonTexts } from './paymentMethods.copy';
import type { ShamCashMode } from './shamCash';

const text = z.string().trim().catch('');
const texts = listOf(z.string().trim().min(1));
const flag = z.boolean().catch(false);

/** What the server says of one way to pay for the basket as it is. */
const capability = z.object({
  // Everything else that the server may offer cannot be paid with in this market.
  methodId: z
    .string()
    .trim()
    .toUpperCase()
    .pipe(z.enum(['COD', 'SHAM_CASH'])),
  displayName: text,
  provider: text,
  flowType: text,
  captureStrategy: text,
  environment: text,
  supportedCurrencies: texts,
  supportedCountries: texts,
  configured: flag,
  available: flag,
  redirectRequired: flag,
  wallet: flag,
  clientSupported: z.boolean().nullable().catch(null),
  reason: text.transform((reason) => reason || null),
});

type CustomerPaymentMethodCapability = z.infer<typeof capability>;

const capabilities = listOf(capability);

export function normalizeCustomerPaymentMethodCapabilities(list: unknown): CustomerPaymentMethodCapability[] {
  return capabilities.parse(list);
}

export function customerPaymentMethodCapability(
  list: CustomerPaymentMethodCapability[],
  methodId: string,
): CustomerPaymentMethodCapability | undefined {
  return list.find((method) => method.methodId === methodId);
}

/** Why a method cannot be used, in words. The fallback stands for a reason that the app has no words for. */
export function localizeCustomerPaymentCapabilityReason(
  code: string | null | undefined,
  language: Language,
  fallback: string,
): string {
  const reasons = new Map(Object.entries(paymentReasonTexts));
  return reasons.get(code ?? '')?.[language] ?? fallback;
}

/** What the wallet pays for, and what is left for the door. */
export function shamCashModeName(mode: ShamCashMode, language: Language): string {
  const isSplit = mode === 'SHAM_CASH_PRODUCTS_CASH_DELIVERY';
  return paymentCopy(isSplit ? 'productsElectronicallyDeliveryInCash' : 'productsAndDeliveryElectronically', language);
}
