import type { Language } from '@/core/market';
import { paymentCopy } from './payment.copy';

/** Stands for both ways in a choice. It is never sent. */
export const BOTH_MODES = 'BOTH';

export function modeLabel(mode: string, language: Language): string {
  const isFull = mode === 'FULL_SHAM_CASH';
  return paymentCopy(isFull ? 'productsAndDeliveryElectronically' : 'productsElectronicallyDeliveryInCash', language);
}
