import { z } from 'zod';
import { asString } from '@/core/coercion';
import { figure, optionalText } from '@/core/fields';
import { listAnswer, listOf } from '@/core/listOf';

// What the platform bills the operator.

/**
 * An invoice states its total several times, in pounds and in hundredths. Each amount and currency stays as it was sent:
 * one that is wrong must be seen beside those that are right, not dropped.
 */
const asSent = z.unknown().optional();

/** Empty once the operator has taken away what it had written. */
const written = z
  .unknown()
  .optional()
  .transform((text) => (text == null ? undefined : asString(text)));

const line = z.object({
  id: optionalText,
  description: optionalText,
  label: optionalText,
  merchantDisplayName: optionalText,
  amount: asSent,
  totalMinor: asSent,
  amountCents: asSent,
});

/** What one store's orders have brought the operator, and the platform of it. */
const merchantRow = z.object({
  id: optionalText,
  merchantId: optionalText,
  merchantName: optionalText,
  deliveredOrdersCount: figure,
  tenantDeliveryRevenue: asSent,
  platformCommission: asSent,
});

/** The invoice as it is printed. */
const printed = z.object({
  /** Named amounts, in the order in which they are printed. */
  summary: z.record(z.string(), z.unknown()).catch({}),
  merchantRows: listOf(merchantRow),
  lineItems: listOf(line),
  sender: z.object({ name: optionalText }).optional().catch(undefined),
  recipient: z.object({ companyName: optionalText }).optional().catch(undefined),
  issueDateISO: optionalText,
  dueDateISO: optionalText,
  period: optionalText,
  note: optionalText,
  paymentReference: optionalText,
  currency: asSent,
  totalAmount: asSent,
});

export const tenantInvoiceSchema = z.object({
  id: z.string(),
  invoiceNumber: optionalText,
  status: optionalText,
  /** Mostly a month, such as "2026-05". */
  period: optionalText,
  createdAt: optionalText,
  dueDate: optionalText,
  /** The version that a change names. */
  updatedAt: optionalText,
  paymentReference: written,
  tenantNote: written,
  currency: asSent,
  /** In pounds. */
  totalAmount: asSent,
  total: asSent,
  totalInclVat: asSent,
  finalSettlement: asSent,
  /** In the smallest unit of the currency. */
  totalMinor: asSent,
  /** In hundredths, whatever the currency. */
  totalAmountCents: asSent,
  totalInclVatCents: asSent,
  grandTotalCents: asSent,
  finalSettlementCents: asSent,
  lines: listOf(line),
  /** Only an invoice that is read by itself has it. */
  detailModel: printed.optional().catch(undefined),
});

export type TenantInvoice = z.infer<typeof tenantInvoiceSchema>;
export type InvoiceLine = z.infer<typeof line>;

export const tenantInvoicesSchema = listAnswer(tenantInvoiceSchema);

/** There need not be one: then the answer is null, or empty. */
export const currentInvoiceSchema = z
  .literal('')
  .transform(() => null)
  .or(tenantInvoiceSchema.nullable());
