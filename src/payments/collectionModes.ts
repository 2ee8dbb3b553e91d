import type { Language } from '@/core/market';
import { paymentCopy } from './payment.copy';

/** Choice that stands for both modes. It is never sent to the server. */
export const BOTH_MODES = 'BOTH';

/** The same text for the same modes, whatever their order. */
export const inOrder = (modes: readonly string[]) => [...modes].sort().join();

export function modeLabel(mode: string, language: Language): string {
  const isFull = mode === 'FULL_SHAM_CASH';
  return paymentCopy(isFull ? 'productsAndDeliveryElectronically' : 'productsElectronicallyDeliveryInCash', language);
}
