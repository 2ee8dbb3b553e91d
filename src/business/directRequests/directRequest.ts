import { z } from 'zod';
import { figure, optionalText } from '@/core/fields';
import { listAnswer, listOf } from '@/core/listOf';
import { DEFAULT_CURRENCY } from '@/core/market';
import { majorUnits, money, optionalMinorUnits } from '@/core/money';

const text = z.string().catch('');
/** How a delivery fee is worked out. `value` is in whole units of the currency, or a percentage of the price. */
const pricingRule = z.object({ type: text, value: majorUnits, currency: text });
export type DirectRequestPricingRule = z.infer<typeof pricingRule>;

const timelineEvent = z.object({ id: z.string(), type: text, createdAt: optionalText });
export type DirectRequestTimelineEvent = z.infer<typeof timelineEvent>;

/** A customer's request for something that no store lists, with the operator's quote. */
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
    baseQuoteAmountCents: optionalMinorUnits,
    quotedDeliveryFeeCents: optionalMinorUnits,
    quotedTotalCents: optionalMinorUnits,
    codExpectedCents: optionalMinorUnits,
    codCollectedCents: optionalMinorUnits,
    quoteCurrency: text,
    defaultRuleSnapshot: pricingRule.optional().catch(undefined),
    timeline: listOf(timelineEvent),
    createdAt: text,
    /** Sent with every command as the version that the user has seen. */
    updatedAt: text,
  })
  .transform((record) => {
    const { baseQuoteAmountCents, quotedDeliveryFeeCents, quotedTotalCents, codExpectedCents, ...request } = record;
    const { codCollectedCents, quoteCurrency, ...words } = request;
    const currency = quoteCurrency || DEFAULT_CURRENCY;
    return {
      ...words,
      currency,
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
    expectedCodCents: optionalMinorUnits,
    collectedCodCents: optionalMinorUnits,
  }),
  requests: listOf(directRequestSchema),
});

export const directRequestSettingsSchema = z.object({
  /** The fee rule for quotes that name none. */
  defaultRule: pricingRule,
  currency: text,
  updatedAt: text,
});
export type DirectRequestSettings = z.infer<typeof directRequestSettingsSchema>;

const CLOSED = ['REJECTED_BY_CUSTOMER', 'CANCELLED', 'DELIVERED'];

/** Whether the customer can approve or reject the quote. A request that was cancelled meanwhile no longer asks. */
export function awaitsCustomer({ status, customerApprovalState, quotedTotal }: DirectRequest): boolean {
  return customerApprovalState === 'PENDING' && quotedTotal !== undefined && !CLOSED.includes(status);
}

/** Whether the operator may still send a quote. */
export function canBeQuoted({ status, customerApprovalState }: DirectRequest): boolean {
  const isNew = status === 'NEW_DIRECT_REQUEST' || status === 'UNDER_REVIEW';
  return isNew || (customerApprovalState === 'NOT_REQUESTED' && !CLOSED.includes(status));
}

/** The statuses that the operator can set next. The server has the last word. */
export function nextTenantStatuses({ status, customerApprovalState }: DirectRequest): string[] {
  if (CLOSED.includes(status)) return [];
  const steps = customerApprovalState === 'APPROVED' ? ['SOURCING', 'ON_THE_WAY', 'DELIVERED'] : [];
  return [...steps, 'CANCELLED'];
}
