import { z } from 'zod';
import { asString } from '@/core/coercion';
import { figure, optionalText } from '@/core/fields';
import { eachOnce, listAnswer, listOf } from '@/core/listOf';
import { DEFAULT_CURRENCY } from '@/core/market';

// Invoices of the platform to the operator.

/**
 * Amounts and currencies are kept as sent, without a check: an invoice contains its total several times, and a wrong
 * one must be noticed, not dropped.
 */
const unchecked = z.unknown().optional();

/** A text of the operator. An empty one is kept, because the operator has removed the text. */
const operatorText = z
  .unknown()
  .optional()
  .transform((text) => (text == null ? undefined : asString(text)));

const line = z.object({
  id: optionalText,
  description: optionalText,
  label: optionalText,
  merchantDisplayName: optionalText,
  amount: unchecked,
  totalMinor: unchecked,
  amountCents: unchecked,
});

/** The operator's revenue from the orders of one store, and the platform's commission on it. */
const merchantRow = z.object({
  id: optionalText,
  merchantId: optionalText,
  merchantName: optionalText,
  deliveredOrdersCount: figure,
  tenantDeliveryRevenue: unchecked,
  platformCommission: unchecked,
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
  currency: unchecked,
  totalAmount: unchecked,
});

export const tenantInvoiceSchema = z.object({
  id: z.string(),
  invoiceNumber: optionalText,
  status: optionalText,
  /** Usually a month, such as "2026-05". */
  period: optionalText,
  createdAt: optionalText,
  dueDate: optionalText,
  /** Sent back with a change, so that the server can refuse an outdated one. */
  updatedAt: optionalText,
  paymentReference: operatorText,
  tenantNote: operatorText,
  currency: unchecked,
  totalAmount: unchecked,
  total: unchecked,
  totalInclVat: unchecked,
  finalSettlement: unchecked,
  /** In the smallest unit of the currency. */
  totalMinor: unchecked,
  /** In hundredths, whatever the currency. */
  totalAmountCents: unchecked,
  totalInclVatCents: unchecked,
  grandTotalCents: unchecked,
  finalSettlementCents: unchecked,
  lines: listOf(line),
  /** Only the answer for a single invoice contains it. */
  detailModel: printed.optional().catch(undefined),
});

export type TenantInvoice = z.infer<typeof tenantInvoiceSchema>;
export type InvoiceLine = z.infer<typeof line>;

/** Where an invoice is to be paid, the server may leave out its currency if it is the market's own. */
export const withCurrency = (invoice: TenantInvoice): TenantInvoice => ({
  ...invoice,
  currency: invoice.currency || invoice.detailModel?.currency || DEFAULT_CURRENCY,
});

const listedInvoice = tenantInvoiceSchema.transform(withCurrency);

export const tenantInvoicesSchema = listAnswer(listedInvoice).transform(eachOnce);

/** Without a current invoice, the answer is null or empty. */
export const currentInvoiceSchema = z.preprocess((answer) => answer || null, listedInvoice.nullable());
