import type { Language } from '@/core/market';
import { marketTime } from '@/core/marketDay';
import { type Money, sumOf } from '@/core/money';
import { inParagraphDirection } from '@/platform/paragraphDirection';
import { finds } from '@/ui/input/finds';
import { localeDirection, localeValue } from '@/ui/locale/locale';
import { formatExactMoney } from '@/ui/money/formatMoney';
import type { Batch, CodCurrency, CodOverview, CustodyOrder } from './cashNetwork';
import { codLabel, codReportCopy } from './codNetwork.copy';

const MINUTE = 60_000;

/** Minutes since the cash was collected, or undefined when that time is unknown. */
export function custodyAgeMinutes({ collectedAt }: CustodyOrder, now: number): number | undefined {
  const minutes = Math.floor((now - Date.parse(collectedAt ?? '')) / MINUTE);
  return Number.isNaN(minutes) ? undefined : Math.max(0, minutes);
}

/** Whether a driver has held this cash for longer than the policy allows. */
export function isOverdue(order: CustodyOrder, { policy }: CodOverview, now: number): boolean {
  return order.held.minor > 0n && (custodyAgeMinutes(order, now) ?? -1) >= policy.maxCustodyAgeMinutes;
}

export type CustodyHolder = { type: string; id: string | undefined; held: Money; orders: number };

/** The cash of each holder and currency, in the order in which they first appear. */
export function custodyHolders(custodyOrders: CustodyOrder[]): CustodyHolder[] {
  const holding = custodyOrders.filter(({ held }) => held.minor > 0n);
  const positions = Map.groupBy(holding, ({ holderType, holderId = '', currencyCode }) =>
    JSON.stringify([holderType, holderId, currencyCode]),
  );
  return [...positions.values()].flatMap((orders) => {
    const [first] = orders;
    const held = sumOf(orders.map((order) => order.held));
    return first && held ? { type: first.holderType, id: first.holderId, held, orders: orders.length } : [];
  });
}

/** The server's time as the market has it. A text that is no time stays as it is. */
const timeOf = (moment: string) => (Number.isNaN(Date.parse(moment)) ? moment : marketTime(moment));

export type BatchFilter = { search: string; currency: '' | CodCurrency; status: string; from: string; to: string };

/** `driverNameOf` gives the names on the cards, so that a driver can be found by name. */
export function filterBatches(
  batches: Batch[],
  { search, currency, status, from, to }: BatchFilter,
  driverNameOf: (id: string) => string,
): Batch[] {
  return batches.filter((batch) => {
    const day = timeOf(batch.createdAt).slice(0, 10);
    const { id, driverId, cashPoint, receiptReference, evidenceReference, items } = batch;
    const words = [id, driverId, driverNameOf(driverId), cashPoint?.name, receiptReference, evidenceReference];
    return (
      (!currency || currency === batch.currencyCode) &&
      (!status || status === batch.status) &&
      (!from || day >= from) &&
      (!to || day <= to) &&
      finds(search, [...words, ...items.map(({ orderId }) => orderId)])
    );
  });
}

const DAY = /^\d{4}-\d{2}-\d{2}$/;

export function isDayRange(from: string, to: string): boolean {
  const isDay = (text: string) => text === '' || DAY.test(text);
  return isDay(from) && isDay(to) && (!from || !to || from <= to);
}

/** The report as plain text for a messenger. It holds no handover code. */
export function codReportText(
  overview: CodOverview,
  batches: Batch[],
  language: Language,
  generatedAt: string,
): string {
  const copy = codReportCopy[language];
  const line = ({ id, currencyCode, status, expected, actual, difference, createdAt }: Batch) =>
    [
      id,
      currencyCode,
      codLabel(status, language),
      `${copy.expected}=${formatExactMoney(expected, language)}`,
      `${copy.actual}=${formatExactMoney(actual, language)}`,
      `${copy.difference}=${formatExactMoney(difference, language)}`,
      timeOf(createdAt),
    ]
      .map((field) => localeValue(field, language))
      .join(' | ');
  const lines = [
    copy.title,
    localeValue(marketTime(generatedAt), language),
    copy.note,
    ...overview.heldByCurrency.map(
      (held) => `${localeValue(held.currency, language)}: ${formatExactMoney(held, language)}`,
    ),
    copy.batches,
    ...batches.map(line),
  ];
  // Messengers lay out each line by its first letter, which may be that of a Latin id.
  return inParagraphDirection(lines.join('\n'), localeDirection(language));
}
