/** An online payment that the customer has prepared for the current basket. It is held in memory only. */
type PendingCustomerPaymentSession = Readonly<{
  methodId: string;
  paymentId: string;
  clientSecret: string;
  publishableKey: string;
  merchantCountryCode: string;
  environment: 'test' | 'live';
  currency: string;
  amountMinor: number;
  quoteFingerprint: string;
  deliveryAddressId: string | null;
  deliveryAddressFingerprint: string;
  providerConfirmed: boolean;
  preparedAt: string;
}>;

/**
 * One slot for the whole module: preparing another payment replaces the one before.
 */
let pending: PendingCustomerPaymentSession | undefined;

export function getPendingCustomerPaymentSession(): PendingCustomerPaymentSession | undefined {
  return pending;
}

export function setPendingCustomerPaymentSession(session: PendingCustomerPaymentSession): void {
  // The copy cuts the tie to the caller's object, and freezing it keeps readers from changing what
  // they share.
  pending = Object.freeze({ ...session });
}

export function markPendingCustomerPaymentConfirmed(): void {
  // The frozen session is replaced, not changed, so an object read earlier still says
  // providerConfirmed false.
  if (pending) setPendingCustomerPaymentSession({ ...pending, providerConfirmed: true });
}

export function clearPendingCustomerPaymentSession(): void {
  pending = undefined;
}

export function isCustomerPaymentProviderConfirmed(methodId: string, state: string | null | undefined): boolean {
  // A missing state gives undefined here, which equals neither word.
  return state?.trim().toUpperCase() === (methodId === 'BANCONTACT' ? 'PAID' : 'AUTHORIZED');
}
