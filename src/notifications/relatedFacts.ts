/*
 * Turns a server answer of uncertain shape into labelled lines and a short status history. For the
 * lines, the record is located first, a candidate value is worked out for each label, and whatever
 * is not filled text or a finite number is dropped at the end. The helpers can therefore answer
 * undefined or false for "nothing to show" instead of throwing. The history takes its own way
 * through the answer but shares the status wording, which can depend on the role of the reader.
 * Nothing is kept between calls.
 */
import { describeCustomerOrderStatus } from '@/checkout/orderLabels';
import {
  asArray,
  asNumber,
  asRecord,
  asString,
  financeCurrency,
  firstPresent,
  isRecord,
  isWholeNumber,
  type JsonRecord,
} from '@/core/coercion';
import { DEFAULT_CURRENCY, type Language } from '@/core/market';
import { isDay } from '@/core/marketDay';
import { readMajor, readMinor } from '@/core/money';
import type { MobileRole } from '@/core/session/record';
import { displayFinancialReference } from '@/finance/financialReference';
import { formatCount } from '@/ui/locale/formatCount';
import { formatDate, formatMarketDay } from '@/ui/locale/formatDate';
import { localeValue } from '@/ui/locale/locale';
import { formatMoney } from '@/ui/money/formatMoney';
import { awaitsDriver, fieldLabels, statusLabels } from './relatedFacts.copy';

export type LabelledField = { label: string; value: string };
export type TimelineEntry = { label: string; at: string };

const LAST_STEPS = 12;

/**
 * Labelled values of the record that a notification is about, whatever kind of record it is. `key` is the field of the
 * answer that holds the record; some answers are the record itself.
 */
export function notificationResourceFields(
  answer: unknown,
  key: string,
  language: Language,
  role?: MobileRole,
): LabelledField[] {
  const source = sourceOf(answer, key);
  // Gives false for a field that is not text, which the filter at the end drops. A plain day is
  // formatted without a time, since it does not contain one.
  const date = (name: string) => {
    const at = source[name];
    return typeof at === 'string' && formatDate(at, isDay(at) ? 'date' : 'dateAndTime', language);
  };
  const day = (name: string) => formatMarketDay(asString(source[name]), language);
  // The bare `type` counts only when the record is a promotion, so that the `type` of another kind
  // of record is not read as a promotion type.
  const promotionType = firstPresent(source, 'promotionType', ...(key === 'promotion' ? ['type'] : []));

  // The order of these entries is the order on the screen. The `Record` type makes the compiler
  // demand an entry for each label, so a new label needs a value here too. `??` passes over null
  // and undefined only: a blank `customerName` hides the line even if `customer.name` is filled.
  const values: Record<keyof (typeof fieldLabels)['en'], unknown> = {
    reference:
      key === 'ticket' && source.id
        ? displayFinancialReference(asString(source.id))
        : firstPresent(source, 'orderNumber', 'invoiceNumber', 'statementNumber', 'ticketNumber', 'number'),
    status: statusLabel(source.status, language, role),
    merchant: source.merchantName ?? nameOf(source.merchant),
    operator: source.tenantName ?? nameOf(source.tenant),
    customer: source.customerName ?? nameOf(source.customer),
    driver:
      source.driverName ??
      nameOf(source.driver) ??
      nameOf(source.driverSnapshot) ??
      nameOf(source.driverContactSnapshot),
    subject: source.subject,
    pickupStores: key === 'mission' && source.merchantNames,
    orderCount: key === 'mission' && source.orderCount,
    applicant: source.applicantName,
    decision: key === 'request' && source.rejectionReason,
    paymentStatus: statusLabel(source.paymentStatus, language),
    amount: amountText(source, language),
    promotionType: statusLabel(promotionType, language),
    offer: offerText(source, promotionType, language),
    starts: date('startAt'),
    ends: date('endAt'),
    // Payments have an `expiresAt` too, which means nothing once they are paid.
    offerExpires: key === 'mission' && date('expiresAt'),
    periodStarts: day('periodStart'),
    periodEnds: day('periodEnd'),
    due: date('dueAt'),
  };

  const labels = fieldLabels[language];
  return Object.entries(values).flatMap(([name, value]) => {
    // `Number.isFinite` does not convert its argument, so false, null and arrays are dropped,
    // while an `orderCount` of 0 is still shown.
    const isShown = typeof value === 'string' ? value.trim() !== '' : Number.isFinite(value);
    return isShown ? [{ label: labels[name as keyof typeof labels], value: String(value) }] : [];
  });
}

/** The last statuses of a record with their times, the newest last. Statuses without a label are left out. */
export function notificationTimeline(answer: unknown, language: Language, role?: MobileRole): TimelineEntry[] {
  return historyOf(asRecord(answer))
    .flatMap((step) => {
      const entry = asRecord(step);
      // The first of these names that is present gives the time, so a review time goes before the
      // creation time.
      const at = firstPresent(entry, 'reviewedAt', 'createdAt', 'at', 'timestamp');
      const label = statusLabel(entry.toStatus ?? entry.status, language, role);
      // A step needs both a label and a readable time. Dropping the others before the cut below
      // means they do not use up any of the 12 places.
      return label && typeof at === 'string' && !Number.isNaN(Date.parse(at)) ? [{ label, at }] : [];
    })
    .slice(-LAST_STEPS);
}

/**
 * A `timeline` is taken in the order it has, oldest first, and wins over `history` even when it is
 * empty. `history` is expected newest first and is turned round in a copy, so the answer itself
 * stays unchanged.
 */
function historyOf({ timeline, history, order }: JsonRecord): unknown[] {
  if (Array.isArray(timeline)) return timeline;
  return Array.isArray(history) ? history.toReversed() : asArray(asRecord(order).timeline);
}

/**
 * An absent or empty inner record means that the answer is the record: `{ order: {}, status:
 * 'ready' }` is read from the outside.
 */
function sourceOf(answer: unknown, key: string): JsonRecord {
  const record = asRecord(answer);
  const inner = asRecord(record[key]);
  return Object.keys(inner).length > 0 ? inner : record;
}

/**
 * Undefined for anything but a record, so that a chain of `??` goes on to the next source.
 */
function nameOf(person: unknown): unknown {
  return isRecord(person) ? person.name : undefined;
}

function statusLabel(status: unknown, language: Language, role?: MobileRole): string | undefined {
  // Case does not matter: 'ready' finds the label of 'READY'. A status without a label gives
  // undefined, so no raw server code reaches the screen.
  if (typeof status !== 'string' || !Object.hasOwn(statusLabels, status.toUpperCase())) return undefined;
  // In Arabic, the label of the other roles would tell a customer that she has received her order.
  if (role === 'customer' && status.toUpperCase() === 'PICKED_UP') return describeCustomerOrderStatus(status, language);
  // The driver is the one who has to confirm here, so the general wording would suggest waiting
  // for somebody else.
  if (role === 'driver' && status.toUpperCase() === 'WAITING_APPROVAL') return awaitsDriver[language];
  return statusLabels[status.toUpperCase()]?.[language];
}

/**
 * Fields in major units go first, and those in minor units are read only if that gives nothing. A
 * `totalCents` of 4,500,000 thus reads as 45,000. Mixing up the two groups would be wrong by a
 * factor of 100.
 */
function amountText(source: JsonRecord, language: Language): string | undefined {
  const currency = currencyOf(source);
  if (!currency) return undefined;
  const amount =
    readMajor(firstPresent(source, 'totalAmount', 'amount'), currency) ??
    readMinor(firstPresent(source, 'totalCents', 'totalDueCents', 'grandTotalCents'), currency);
  return amount && formatMoney(amount, language);
}

/**
 * The default stands in for a missing currency only. One that is present but not recognised, such
 * as 'pounds', hides the amount, because guessing would put a wrong price on the screen.
 */
const currencyOf = (source: JsonRecord) =>
  financeCurrency(firstPresent(source, 'currency', 'currencyCode') ?? DEFAULT_CURRENCY);

function offerText(source: JsonRecord, type: unknown, language: Language): string | undefined {
  const percentOff = asNumber(source.percentOff);
  const amountOffMinor = asNumber(source.amountOffMinor);
  const buyQty = asNumber(source.buyQty);
  const getQty = asNumber(source.getQty);
  const isArabic = language === 'ar';
  const count = (value: number) => formatCount(value, language);

  // Each kind of offer has to match exactly, in upper case, unlike the statuses above. An offer
  // whose figures make no sense gets no text.
  switch (type) {
    case 'PERCENT':
    case 'PERCENTAGE_DISCOUNT':
      // Written as a negation so that NaN is refused as well. 15 passes and 140 does not.
      if (!(percentOff > 0 && percentOff <= 100)) return undefined;
      return localeValue(isArabic ? `خصم ${count(percentOff)}%` : `${count(percentOff)}% off`, language);
    case 'FIXED':
    case 'FIXED_DISCOUNT': {
      const currency = currencyOf(source);
      if (!isPositive(amountOffMinor) || !currency) return undefined;
      // The discount is in minor units: 500,000 becomes 5,000 SYP.
      const amount = formatMoney(readMinor(amountOffMinor, currency), language);
      return isArabic ? `خصم ${amount}` : `${amount} off`;
    }
    case 'BUY_X_GET_Y':
    case 'BOGO':
      if (!isPositive(buyQty) || !isPositive(getQty)) return undefined;
      return isArabic
        ? `اشترِ ${count(buyQty)} واحصل على ${count(getQty)} مجانًا`
        : `Buy ${count(buyQty)} Get ${count(getQty)} Free`;
    case 'FREE_DELIVERY':
      return isArabic ? 'توصيل مجاني' : 'Free delivery';
    default:
      return undefined;
  }
}

/**
 * Keeps out zero, which would announce a discount of nothing or a free item for buying none.
 */
function isPositive(value: number): boolean {
  return isWholeNumber(value) && value > 0;
}
