import { z } from 'zod';
import { figure, optionalText } from '@/core/fields';
import { listAnswer, listOf } from '@/core/listOf';
import { DEFAULT_CURRENCY } from '@/core/market';
import { minorUnits, money } from '@/core/money';

const text = z.string().catch('');
const amount = minorUnits.optional().catch(undefined);

/** How the fee for the delivery is reckoned: whole units of the currency, or a percentage of the price. */
const pricingRule = z.object({ type: text, value: z.number(), currency: text });
export type DirectRequestPricingRule = z.infer<typeof pricingRule>;

const timelineEvent = z.object({ id: z.string(), type: text, createdAt: optionalText });
export type DirectRequestTimelineEvent = z.infer<typeof timelineEvent>;

/** Something that no store lists, in the customer's own words, with the operator's price for it. */
export const directRequestSchema = z
  .object({
    id: z.string().min(1),
    customerId: text,
    customerName: text,
    customerPhone: text,
    title: text,
    description: text,
    quantityDetails: text,
    deliveryAddress: text,
    notes: text,
    status: text,
    customerApprovalState: text,
    accountingStatus: text,
    codCollectionStatus: text,
    baseQuoteAmountCents: amount,
    quotedDeliveryFeeCents: amount,
    quotedTotalCents: amount,
    codExpectedCents: amount,
    codCollectedCents: amount,
    quoteCurrency: text,
    defaultRuleSnapshot: pricingRule.optional().catch(undefined),
    timeline: listOf(timelineEvent),
    createdAt: text,
    /** The version that a command on the request names. */
    updatedAt: text,
  })
  .transform((record) => {
    const { baseQuoteAmountCents, quotedDeliveryFeeCents, quotedTotalCents, codExpectedCents, ...request } = record;
    const { codCollectedCents, quoteCurrency, ...words } = request;
    const currency = quoteCurrency || DEFAULT_CURRENCY;
    return {
      ...words,
      baseQuote: money(baseQuoteAmountCents, currency),
      deliveryFee: money(quotedDeliveryFeeCents, currency),
      quotedTotal: money(quotedTotalCents, currency),
      codExpected: money(codExpectedCents, currency),
      codCollected: money(codCollectedCents, currency),
    };
  });
export type DirectRequest = z.infer<typeof directRequestSchema>;

export const directRequestsSchema = listAnswer(directRequestSchema);

export const directRequestAccountingSchema = z.object({
  summary: z.object({
    totalRequests: figure,
    awaitingApproval: figure,
    readyForCollection: figure,
    collected: figure,
    expectedCodCents: amount,
    collectedCodCents: amount,
  }),
  requests: listOf(directRequestSchema),
});

export const directRequestSettingsSchema = z.object({
  /** The rule for every quote that names no other. */
  defaultRule: pricingRule,
  currency: text,
  updatedAt: text,
});
export type DirectRequestSettings = z.infer<typeof directRequestSettingsSchema>;

const CLOSED = ['REJECTED_BY_CUSTOMER', 'CANCELLED', 'DELIVERED'];

/** There is a price, and the customer has not said yes or no to it. Nobody agrees to what was cancelled meanwhile. */
export function awaitsCustomer({ status, customerApprovalState, quotedTotal }: DirectRequest): boolean {
  return customerApprovalState === 'PENDING' && quotedTotal !== undefined && !CLOSED.includes(status);
}

/** Whether the operator may still name a price. One that is over stays over. */
export function canBeQuoted({ status, customerApprovalState }: DirectRequest): boolean {
  const isNew = status === 'NEW_DIRECT_REQUEST' || status === 'UNDER_REVIEW';
  return isNew || (customerApprovalState === 'NOT_REQUESTED' && !CLOSED.includes(status));
}

/** What the operator may do with a request next. Whether it still can is for the server to say. */
export function nextTenantStatuses({ status, customerApprovalState }: DirectRequest): string[] {
  if (CLOSED.includes(status)) return [];
  const steps = customerApprovalState === 'APPROVED' ? ['SOURCING', 'ON_THE_WAY', 'DELIVERED'] : [];
  return [...steps, 'CANCELLED'];
}
