/*
 * Checks how currency codes are matched and how provider codes become names, including missing
 * accounts and codes.
 */
import { isPrimaryForCurrency, providerDisplayName } from './payoutProvider';

// Both sides are trimmed and put in upper case, so ` syp` and `SYP ` meet as `SYP`.
test.each([
  [{ primaryCurrencies: ['USD', ' syp'] }, 'SYP ', true],
  [{ primaryCurrencies: ['USD'] }, 'SYP', false],
  [{}, 'SYP', false],
  [undefined, 'SYP', false],
])('%j is the primary destination for "%s": %s', (account, currency, isPrimary) => {
  expect(isPrimaryForCurrency(account, currency)).toBe(isPrimary);
});

// An unknown code changes only in its first letter: `local_BANK ` keeps its capitals and its
// trailing space.
test.each([
  [' Stripe_Connect ', 'Stripe'],
  ['paypal_multiparty', 'PayPal'],
  ['local_BANK ', 'Local_BANK '],
  ['', 'Payment provider'],
  [undefined, 'Payment provider'],
])('the provider "%s" is called "%s"', (code, name) => {
  expect(providerDisplayName(code, 'Payment provider')).toBe(name);
});
