import { build } from '@/platform/build';

/** Settings that are fixed for the market this app is built for. */
export const DEVID = {
  name: 'NOLTO Devid',
  arabicName: 'نولتو سوريا',
  shortName: 'NOLTO SY',
  country: 'SY',
  callingCode: '+963',
  timeZone: 'Asia/Damascus',
  publicOrigin: build.publicOrigin,
  appOrigin: build.appOrigin,
  apiOrigin: build.apiOrigin,
  scheme: 'nolto-sy',
  applicationId: 'com.nolto.devid.app',
  onlinePaymentsEnabled: false,
} as const;

const SUPPORTED_LANGUAGES = ['ar', 'en'] as const;
export type Language = (typeof SUPPORTED_LANGUAGES)[number];
export const DEFAULT_LANGUAGE: Language = 'ar';

export const hasArabicLetters = (text: string) => /(?=\p{L})\p{Script=Arabic}/u.test(text);

export const SUPPORTED_CURRENCIES = ['SYP', 'USD'] as const;
export const DEFAULT_CURRENCY = 'SYP';

/** Hosts of a development server. Subdomains of localhost give each role its own browser storage. */
const DEVELOPMENT_HOST = /^(([a-z\d-]+\.)*localhost|127\.0\.0\.1|\[::1\])$/;

/** Accepts the market's own server and, in a development build, a server on this machine. */
export function resolveDevidApiUrl(value: string, environment: string): string {
  if (value.trim() === '') throw new Error('Missing env: EXPO_PUBLIC_API_BASE_URL');
  const url = new URL(value.trim());
  const local = environment === 'development' && DEVELOPMENT_HOST.test(url.hostname);
  const allowedOrigin = local
    ? url.protocol === 'http:' || url.protocol === 'https:'
    : url.origin === new URL(DEVID.apiOrigin).origin;
  const bareOrigin = !url.username && !url.password && !url.search && !url.hash && url.pathname === '/';
  if (!allowedOrigin || !bareOrigin) {
    throw new Error(`Devid API must use ${DEVID.apiOrigin}; explicit development loopback is allowed.`);
  }
  return url.origin;
}

const ONLINE_PAYMENT_PATHS = [
  /^\/api\/customer\/payments\/intent(\/|$)/,
  /^\/api\/finance\/v2\/payouts$/,
  /\/payout-account\/onboarding(\/|$)/,
  /\/(stripe|paypal)(\/|$)/i,
];

/** Refuses requests that would start an online payment. This market pays in cash or by wallet transfer. */
export function assertDevidPaymentRequest(path: string, method: string, body: unknown): void {
  if (method === 'GET') return;
  const [pathname = ''] = path.split('?');
  if (ONLINE_PAYMENT_PATHS.some((pattern) => pattern.test(pathname))) throw new Error('DEVID_ONLINE_PAYMENTS_DISABLED');
  if (pathname === '/api/customer/checkout/confirm' && !paysInThisMarket(body)) throw new Error('DEVID_COD_REQUIRED');
}

function paysInThisMarket(body: unknown): boolean {
  const { methodId, shamCashQuoteToken } = (body ?? {}) as { methodId?: unknown; shamCashQuoteToken?: unknown };
  if (methodId === 'COD') return true;
  return methodId === 'SHAM_CASH' && typeof shamCashQuoteToken === 'string' && shamCashQuoteToken !== '';
}
