import type { Language } from '@/core/market';
import { premiumDialogCopy, resolveLocalizedValue } from './dialogCopy';

const networkFailure = /NETWORK|FETCH|TIMEOUT|CONNECTION|ECONN|ENOTFOUND/;

/** "Offline" is also what a driver is who takes no offers; such a text is no report of a failure. */
const driverAvailability = /^OFFLINE$|GO OFFLINE|NEW OFFERS/;

/** The number by itself: not a piece of a ticket reference such as NL-7A401C2E, nor of an amount such as 40,123. */
function statusCode(code: string): string {
  const touching = '[A-Z0-9\\u0600-\\u06FF.,-]';
  return `(?<!${touching})${code}(?!${touching})`;
}

/** Read in this order against the text in capitals. */
const knownFailures = [
  { copy: 'session', pattern: new RegExp(`${statusCode('401')}|UNAUTHORIZED|SESSION_EXPIRED|INVALID_SESSION`) },
  { copy: 'forbidden', pattern: new RegExp(`${statusCode('403')}|FORBIDDEN|ROLE_MISMATCH`) },
  { copy: 'busyDriver', pattern: /DRIVER_BUSY|ACTIVE_(DELIVERIES|MISSIONS|ORDERS)/ },
  {
    copy: 'invalidState',
    pattern: /INVALID_STATE|ORDER_STATE|LIFECYCLE|ASSIGNMENT_NOT_ACCEPTED|INVALID_(ORDER_)?TRANSITION/,
  },
] as const;

const technicalText = new RegExp(
  [
    'HTTPS?://',
    '/API/',
    'STACK TRACE|PRISMA|TASKMANAGER|MUTATION|BEARER|SQLSTATE|INTERNAL SERVER',
    '(ACCESS|REFRESH)[_\\s-]?TOKEN',
    '\\{\\s*"',
  ].join('|'),
);

/** A server's code such as ORDER_NOT_FOUND. Only capitals make it one, so the text is read as it was written. */
const codeWord = /\b[A-Z][A-Z0-9]+(_[A-Z0-9]+){2,}\b/;

function tellsOfNetwork(capitals: string): boolean {
  return networkFailure.test(capitals) || (capitals.includes('OFFLINE') && !driverAvailability.test(capitals));
}

/**
 * Puts a plain sentence in place of a text that was written for developers. A disclosure speaks of being online and
 * offline as its subject, so its words about the network stay.
 */
export function safeMessage(
  value: string | undefined,
  language: Language,
  isTitle = false,
  isDisclosure = false,
): string {
  const copy = premiumDialogCopy[language];
  const text = resolveLocalizedValue(value, language).trim();
  const capitals = text.toUpperCase();

  if (!isDisclosure && tellsOfNetwork(capitals)) return copy.network;
  const known = knownFailures.find(({ pattern }) => pattern.test(capitals));
  if (known) return copy[known.copy];
  if (technicalText.test(capitals) || codeWord.test(text)) return isTitle ? copy.genericTitle : copy.genericBody;
  return text;
}
