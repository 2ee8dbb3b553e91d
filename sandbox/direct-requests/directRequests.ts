/*
 * Models customers' direct requests and builds a starting set of them from a fixed table.
 * createDirectRequests turns each row into a full record and prices it through feeOf, with the
 * rule from createRequestSettings. After that, note records events on a request, while isClosed
 * and dueMinor derive their answers from its status and quote. Amounts whose names end in Minor
 * are hundredths of a pound; the table's prices and fixed fees are in whole pounds.
 */
import type { Customer } from '../accounts/people.ts';
import { TENANT } from '../accounts/tenant.ts';
import { type Clock, DAY, HOUR, timeText } from '../server/clock.ts';

export const requestStatuses = [
  'NEW_DIRECT_REQUEST',
  'UNDER_REVIEW',
  'PENDING_CUSTOMER_APPROVAL',
  'APPROVED_BY_CUSTOMER',
  'REJECTED_BY_CUSTOMER',
  'SOURCING',
  'ON_THE_WAY',
  'DELIVERED',
  'CANCELLED',
] as const;
type RequestStatus = (typeof requestStatuses)[number];

/** How a delivery fee is worked out. `value` is in pounds, or a percentage of the price. */
type FeeRule = { type: 'FIXED' | 'PERCENT' | 'MANUAL'; value: number; currency: string };

/** A customer's request for something that no store lists. */
export type DirectRequest = {
  id: string;
  tenantId: string;
  customerId: string;
  customerName: string;
  customerPhone: string;
  title: string;
  description: string;
  quantityDetails: string;
  deliveryAddress: string;
  notes: string;
  status: RequestStatus;
  /** The operator's price and delivery fee; null before the quote. */
  quote: { baseMinor: number; feeMinor: number; notes: string } | null;
  isApproved: boolean;
  /** Null until the cash has been recorded. */
  collectedMinor: number | null;
  rule: FeeRule;
  timeline: { id: string; type: string; createdAt: string }[];
  createdAt: string;
  updatedAt: string;
};

export type DirectRequestSettings = { rule: FeeRule; updatedAt: string };

export function createRequestSettings(now: number): DirectRequestSettings {
  // The fixed fee is in whole pounds, so feeOf turns 12,000 into 1,200,000 minor units.
  return { rule: { type: 'FIXED', value: 12_000, currency: 'SYP' }, updatedAt: timeText(now - 30 * DAY) };
}

const layla = 'customer-layla';
const mazen = 'customer-mazen';

/**
 * The position of a row decides its id and its age, so inserting one shifts every request after
 * it. A row without a price yields a request without a quote.
 */
const table: [status: RequestStatus, by: string, title: string, description: string, pounds?: number][] = [
  ['NEW_DIRECT_REQUEST', mazen, 'قطعة غيار لغسالة', 'مضخة تصريف لغسالة سبعة كيلو، من سوق الكهرباء.'],
  ['UNDER_REVIEW', layla, 'قالب كاتو بصورة', 'قالب لعشرين شخصًا عليه صورة أرسلها لاحقًا، ليوم الجمعة.'],
  ['PENDING_CUSTOMER_APPROVAL', layla, 'نسخ مفاتيح', 'نسختان من مفتاح الباب الرئيسي، أسلّم الأصل للسائق.', 45_000],
  ['APPROVED_BY_CUSTOMER', mazen, 'Printer ink', 'Black cartridge for a home printer.', 180_000],
  ['SOURCING', layla, 'تصليح نظارة', 'استلام النظارة من المحل في الشعلان بعد تصليحها.', 60_000],
  ['ON_THE_WAY', mazen, 'وثائق من الجامعة', 'استلام مغلف من مكتب التسجيل.', 25_000],
  ['DELIVERED', layla, 'زعتر من حلب', 'كيلو زعتر حلبي من محل معين في سوق البزورية.', 70_000],
  ['REJECTED_BY_CUSTOMER', layla, 'دراجة أطفال مستعملة', 'قياس 16، بحالة جيدة.', 900_000],
  ['CANCELLED', mazen, 'طاولة صغيرة', 'طاولة خشب لا يزيد طولها عن متر.'],
];

export function createDirectRequests(customers: Map<string, Customer>, now: number): DirectRequest[] {
  // All the records share this one rule object, so a change made inside it would show on every
  // request. Replace the object to change a single request.
  const { rule } = createRequestSettings(now);
  return table.map(([status, customerId, title, description, pounds], index) => {
    // Each row is seven hours older than the one before: the first is 7 hours old and the ninth
    // 63, which puts the latest first.
    const createdAt = timeText(now - (index + 1) * 7 * HOUR);
    // A priced request was last changed when its quote was prepared, one hour after it was
    // submitted. The QUOTE_PREPARED event below uses the same time.
    const updatedAt = pounds ? timeText(Date.parse(createdAt) + HOUR) : createdAt;
    return {
      id: `request-${index + 1}`,
      tenantId: TENANT.id,
      customerId,
      title,
      description,
      status,
      rule,
      createdAt,
      customerName: customers.get(customerId)?.name ?? '',
      customerPhone: customers.get(customerId)?.phone ?? '',
      quantityDetails: '',
      deliveryAddress: 'أوتوستراد المزة 14، المزة، دمشق',
      notes: '',
      quote: pounds ? { baseMinor: pounds * 100, feeMinor: feeOf(rule, pounds * 100), notes: '' } : null,
      isApproved: ['APPROVED_BY_CUSTOMER', 'SOURCING', 'ON_THE_WAY', 'DELIVERED'].includes(status),
      collectedMinor: null,
      timeline: [
        { id: `request-${index + 1}-1`, type: 'REQUEST_SUBMITTED', createdAt },
        ...(pounds ? [{ id: `request-${index + 1}-2`, type: 'QUOTE_PREPARED', createdAt: updatedAt }] : []),
      ],
      updatedAt,
    };
  });
}

/**
 * Returns whole minor units. A 10 percent rule on 4,500,000 gives 450,000. MANUAL is computed like
 * FIXED, from the rule's value alone.
 */
export function feeOf(rule: FeeRule, baseMinor: number): number {
  return Math.round(rule.type === 'PERCENT' ? (baseMinor * rule.value) / 100 : rule.value * 100);
}

/** Adds an event to the history and gives the request a new version. */
export function note(request: DirectRequest, event: string, clock: Clock): void {
  // The new version must be set first, because the event takes its time from it.
  request.updatedAt = clock.version(request.updatedAt);
  request.timeline.push({ id: crypto.randomUUID(), type: event, createdAt: request.updatedAt });
}

export function isClosed({ status }: DirectRequest): boolean {
  return status === 'CANCELLED' || status === 'REJECTED_BY_CUSTOMER';
}

export function dueMinor(request: DirectRequest): number {
  // For the key copies this is 4,500,000 plus 1,200,000, or 5,700,000. A closed request owes
  // nothing, even if it still holds a quote, as the rejected bicycle does.
  return request.quote && !isClosed(request) ? request.quote.baseMinor + request.quote.feeMinor : 0;
}
