import { z } from 'zod';
import { isForPeople } from '@/core/apiError';
import { listOf } from '@/core/listOf';
import type { Language } from '@/core/market';
import { paymentCopy } from '@/payments/payment.copy';
import { paymentReasonTexts } from './paymentMethods.copy';
import type { ShamCashMode } from './shamCash';

const text = z.string().trim().catch('');
const texts = listOf(z.string().trim().min(1));
const flag = z.boolean().catch(false);

/** What the server says about one payment method for the current basket. */
const capability = z.object({
  // Other methods that the server may list cannot be used in this market.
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

/**
 * Message that says why a method cannot be used. The server gives a code or the reason in words. The fallback is for codes
 * without a text in the app.
 */
export function localizeCustomerPaymentCapabilityReason(
  reason: string | null | undefined,
  language: Language,
  fallback: string,
): string {
  const reasons = new Map(Object.entries(paymentReasonTexts));
  const known = reasons.get(reason ?? '')?.[language];
  return known ?? (reason && isForPeople(reason) ? reason : fallback);
}

/** Says whether the wallet pays for the delivery too, or the delivery is paid in cash. */
export function shamCashModeName(mode: ShamCashMode, language: Language): string {
  const isSplit = mode === 'SHAM_CASH_PRODUCTS_CASH_DELIVERY';
  return paymentCopy(isSplit ? 'productsElectronicallyDeliveryInCash' : 'productsAndDeliveryElectronically', language);
}
