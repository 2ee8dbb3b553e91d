/*
 * Reads the tenant's invoices and subscription, saves the operator's notes on an invoice and
 * shares an invoice as a PDF. Reads go through useSessionQuery, which hands the session to a
 * function that calls the server and names the schema for the answer. Saving goes through
 * useCommand, whose plan sends the change and can read the invoice again to judge what became of
 * it. The query keys share one beginning, which ties a saved note to the reads it may affect.
 */
import { useMutation } from '@tanstack/react-query';
import { useAuth } from '@/core/auth/AuthProvider';
import { call } from '@/core/call';
import { http } from '@/core/http';
import type { Language } from '@/core/market';
import { requireUser } from '@/core/session/guard';
import type { MobileSession } from '@/core/session/record';
import { pdfCall, useSharePdf } from '@/finance/pdfDocument';
import { useCommand } from '@/ui/commands/useCommand';
import { useSessionQuery } from '@/ui/reads/useSessionQuery';
import { getStatusBucket, type InvoiceNotes, sameNotes, storedNotes } from './invoiceRules';
import { currentInvoiceSchema, type TenantInvoice, tenantInvoiceSchema, tenantInvoicesSchema } from './invoices';
import { tenantSubscriptionSummarySchema } from './subscription';

/**
 * Each query key in this file starts with these parts, so naming them alone in `changes` covers
 * the lists, single invoices and the subscription. A key built differently would be left out.
 */
const BILLING = ['tenant', 'billing'];
const invoiceKey = (invoiceId: string) => [...BILLING, 'invoices', invoiceId];

export function useTenantInvoices() {
  return useSessionQuery({
    role: 'tenant',
    key: [...BILLING, 'invoices'],
    read: (tenant) => http({ path: '/api/tenant/billing/invoices', ...call(tenant), answer: tenantInvoicesSchema }),
  });
}

/** The invoice of the current period, or null if there is none. */
export function useTenantCurrentInvoice() {
  return useSessionQuery({
    role: 'tenant',
    key: [...BILLING, 'invoice', 'current'],
    read: (tenant) =>
      http({ path: '/api/tenant/billing/invoice/current', ...call(tenant), answer: currentInvoiceSchema }),
  });
}

export function useTenantInvoiceDetails(invoiceId: string) {
  return useSessionQuery({
    role: 'tenant',
    key: invoiceKey(invoiceId),
    read: (tenant) => getInvoice(tenant, invoiceId),
    needs: invoiceId,
  });
}

function getInvoice(tenant: MobileSession, invoiceId: string): Promise<TenantInvoice> {
  return http({
    path: '/api/tenant/billing/invoices/{invoiceId}',
    values: { invoiceId },
    ...call(tenant),
    answer: tenantInvoiceSchema,
  });
}

type NoteChange = { invoice: TenantInvoice; notes: InvoiceNotes };

export function useSaveInvoiceNotes(invoiceId: string) {
  return useCommand<NoteChange, TenantInvoice>({
    role: 'tenant',
    shownBy: invoiceKey(invoiceId),
    plan: (session, { invoice, notes }) => ({
      record: `invoice ${invoiceId}`,
      intent: notes,
      before: invoice,
      send: async (before) => {
        await http({
          method: 'PATCH',
          path: '/api/tenant/billing/invoices/{invoiceId}',
          values: { invoiceId },
          ...call(session),
          body: { ...notes, expectedUpdatedAt: before.updatedAt },
        });
        // The answer to the PATCH is not used. This result keeps the status and `updatedAt` from
        // before the change; new ones come only from reading again.
        return { ...before, ...notes };
      },
      read: () => getInvoice(session, invoiceId),
      // Compares the invoice's own fields, not storedNotes. After a reference is cleared,
      // storedNotes could fall back to the printed one and the change would look undone.
      isDone: ({ paymentReference = '', tenantNote = '' }) => sameNotes({ paymentReference, tenantNote }, notes),
      // A new status or `updatedAt` alone does not count as a conflict, unless the invoice is now
      // paid. Different notes do.
      stillHolds: (now, before) =>
        getStatusBucket(now.status) !== 'paid' && sameNotes(storedNotes(now), storedNotes(before)),
    }),
    // Saving a reference may change the status, which the lists show.
    changes: () => [BILLING],
  });
}

export function useTenantSubscriptionSummary() {
  return useSessionQuery({
    role: 'tenant',
    key: [...BILLING, 'subscription'],
    read: (tenant) =>
      http({ path: '/api/tenant/billing/subscription', ...call(tenant), answer: tenantSubscriptionSummarySchema }),
  });
}

/** The platform's payment instructions, or the given text if there are none. Undefined while they are being read. */
export function usePaymentMessage(unknown: string): string | undefined {
  const { data, isError } = useTenantSubscriptionSummary();
  // A failed read gives the same text as an answer without instructions, so the caller never waits
  // forever. A message that was already read outlasts a later error.
  return data?.platformInvoicePayment?.message ?? (data || isError ? unknown : undefined);
}

type PrintedInvoice = { invoiceId: string; invoiceNumber?: string };

const fileStem: Record<Language, string> = { ar: 'فاتورة', en: 'invoice' };

/** Returns a mutation that shares an invoice as a PDF. */
export function useOpenTenantInvoicePdf() {
  const { user } = useAuth();
  const sharePdf = useSharePdf();
  return useMutation({
    mutationFn: async ({ invoiceId, invoiceNumber }: PrintedInvoice) => {
      const session = requireUser(user);
      const content = await http({
        path: '/api/tenant/billing/invoices/{invoiceId}/pdf',
        values: { invoiceId },
        ...pdfCall(session),
      });
      const fileName = await sharePdf(content, `${fileStem[session.locale]}-${invoiceNumber || invoiceId}`);
      return { shared: true, fileName };
    },
  });
}
