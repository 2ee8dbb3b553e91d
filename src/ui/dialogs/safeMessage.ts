import { isForPeople, isReadableIn } from '@/core/apiError';
import type { Language } from '@/core/market';
import { premiumDialogCopy } from './dialogCopy';

/** Messages by which phones, browsers and servers report a failed connection. */
const networkFailure = new RegExp(
  [
    '^([A-Z]*ERROR: )?(NETWORK REQUEST FAILED|NETWORK ERROR|FAILED TO FETCH|FETCH FAILED|DEVICE IS OFFLINE)$',
    '\\bTIMEOUT OF \\d+',
    '\\b(ECONN|ENOTFOUND|ETIMEDOUT)',
    '\\b(NETWORK|FETCH|TIMEOUT|CONNECTION|OFFLINE)_[A-Z]',
    '[A-Z]_(NETWORK|FETCH|TIMEOUT|CONNECTION|OFFLINE)\\b',
  ].join('|'),
);

/**
 * Matches a status code that stands alone: not a part of a ticket reference such as NL-7A401C2E, or of an amount such
 * as 40,123.
 */
function statusCode(code: string): string {
  const touching = '[A-Z0-9\\u0600-\\u06FF.,-]';
  return `(?<!${touching})${code}(?!${touching})`;
}

/** Sentences for known errors. The first pattern that matches the message in capitals counts. */
const knownFailures = [
  { copy: 'session', pattern: new RegExp(`${statusCode('401')}|UNAUTHORIZED|SESSION_EXPIRED|INVALID_SESSION`) },
  { copy: 'forbidden', pattern: new RegExp(`${statusCode('403')}|FORBIDDEN|ROLE_MISMATCH`) },
  { copy: 'busyDriver', pattern: /DRIVER_BUSY|ACTIVE_(DELIVERIES|MISSIONS|ORDERS)/ },
  {
    copy: 'invalidState',
    pattern: /INVALID_STATE|ORDER_STATE|LIFECYCLE|ASSIGNMENT_NOT_ACCEPTED|INVALID_(ORDER_)?TRANSITION/,
  },
] as const;

/**
 * The message of a thrown error as a user may read it: text for developers becomes a plain sentence. It is only for
 * errors: in the app's own sentences, a glue called "401" or an amount of 401 would look like an error code.
 */
export function safeMessage(message: string, language: Language): string {
  const copy = premiumDialogCopy[language];
  const text = message.trim();
  const capitals = text.toUpperCase();

  if (networkFailure.test(capitals)) return copy.network;
  const known = knownFailures.find(({ pattern }) => pattern.test(capitals));
  if (known) return copy[known.copy];
  return isForPeople(text) ? text : copy.genericBody;
}

/** What a screen says about an error. Undefined when there is no error, or it has no message. */
export function errorText(error: unknown, language: Language): string | undefined {
  const text = error instanceof Error && safeMessage(error.message, language);
  if (!text) return undefined;
  return isReadableIn(language, text, error) ? text : premiumDialogCopy[language].genericBody;
}
