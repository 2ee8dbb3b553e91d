/*
 * Parses the operator's subscription so that a malformed part costs only itself: each nested
 * object falls back to undefined on its own, and whoever reads the result must expect gaps at
 * every level.
 */
import { z } from 'zod';
import { optionalNumber } from '@/core/coercion';
import { flag, optionalText } from '@/core/fields';
import { optionalMinorUnits } from '@/core/money';

/**
 * Prices here are in minor units, whereas the amount of the next invoice is in major units, so the
 * two cannot be compared or added without a conversion.
 */
const plan = z.object({
  name: optionalText,
  code: optionalText,
  description: optionalText,
  currency: optionalText,
  monthlyPriceMinor: optionalMinorUnits,
  yearlyPriceMinor: optionalMinorUnits,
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
