import { z } from 'zod';
import { optionalNumber, optionalString } from '@/core/coercion';
import { flag, minorAmount, optionalText } from '@/core/fields';

/** Some servers send the price as a number. */
const price = z.unknown().optional().transform(optionalString).pipe(minorAmount.optional().catch(undefined));

const plan = z.object({
  name: optionalText,
  code: optionalText,
  description: optionalText,
  currency: optionalText,
  monthlyPriceMinor: price,
  yearlyPriceMinor: price,
});

const nextInvoice = z.object({
  invoiceWillBeCreated: flag,
  /** In major units (pounds). */
  amount: z.unknown().optional().transform(optionalNumber),
  currency: optionalText,
  dueDate: optionalText,
  periodEnd: optionalText,
});

/** The operator's plan and next invoice. The server may leave out any of it. */
export const tenantSubscriptionSummarySchema = z.object({
  tenant: z.object({ name: optionalText, plan: optionalText }).optional().catch(undefined),
  subscription: z
    .object({ status: optionalText, billingCycle: optionalText, plan: plan.optional().catch(undefined) })
    .optional()
    .catch(undefined),
  nextInvoicePreview: z
    .object({ nextInvoice: nextInvoice.optional().catch(undefined) })
    .optional()
    .catch(undefined),
  /** Instructions for paying the invoices. */
  platformInvoicePayment: z.object({ message: optionalText }).optional().catch(undefined),
});

export type TenantSubscriptionSummary = z.infer<typeof tenantSubscriptionSummarySchema>;
