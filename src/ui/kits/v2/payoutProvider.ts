/*
 * Turns the data of a payout account into what a screen can show: texts in a given language,
 * whether a currency is a primary one, and a name for the provider. Codes are normalised before
 * they are compared, so case and outer spaces do not matter.
 */
import type { Language } from '@/core/market';
import { copyByLanguage } from '../../language/copyTable';

/** Account of a store or a driver with a payment provider. */
export type PayoutAccount = {
  exists?: boolean;
  provider?: string | null;
  primaryCurrencies?: string[];
  payoutReady?: boolean;
  payoutsEnabled?: boolean;
  maskedDestination?: string | null;
  institutionName?: string | null;
  accountType?: string | null;
  mode?: string | null;
};

const copy = copyByLanguage({
  primary: { ar: 'أساسي', en: 'Primary' },
  notPrimary: { ar: 'غير أساسي', en: 'Not primary' },
  verified: { ar: 'موثّق', en: 'Verified' },
  action: { ar: 'يحتاج إجراء', en: 'Action required' },
  unavailable: { ar: 'لا توجد وجهة مرتبطة', en: 'No connected destination' },
  provider: { ar: 'مزوّد الدفع', en: 'Payment provider' },
});

export function providerCopy(language: Language) {
  return copy[language];
}

/**
 * A missing account or a missing list counts as not primary, and so does an empty list.
 */
export function isPrimaryForCurrency(account: PayoutAccount | null | undefined, currency: string): boolean {
  const code = plainCode(currency);
  return account?.primaryCurrencies?.some((entry) => plainCode(entry) === code) ?? false;
}

function plainCode(currency: string): string {
  return currency.trim().toUpperCase();
}

type KnownProvider = 'Stripe' | 'PayPal';

/**
 * Keys must be in lower case without outer spaces, as `knownProvider` looks codes up in that form.
 */
const knownProviders = new Map<string, KnownProvider>([
  ['stripe', 'Stripe'],
  ['stripe_connect', 'Stripe'],
  ['paypal', 'PayPal'],
  ['paypal_multiparty', 'PayPal'],
]);

export function knownProvider(code: string | null | undefined): KnownProvider | undefined {
  return knownProviders.get(code?.trim().toLowerCase() ?? '');
}

/**
 * The fallback serves only a null, undefined or empty code. An unknown code is shown itself, with
 * a capital first letter.
 */
export function providerDisplayName(code: string | null | undefined, fallback: string): string {
  if (!code) return fallback;
  return knownProvider(code) ?? code.charAt(0).toUpperCase() + code.slice(1);
}
