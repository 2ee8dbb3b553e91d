import { useMutation } from '@tanstack/react-query';
import { useAuth } from '@/core/auth/AuthProvider';
import { call } from '@/core/call';
import { http } from '@/core/http';
import type { Language } from '@/core/market';
import { requireUser } from '@/core/session/guard';
import type { MobileSession } from '@/core/session/record';
import { PDF_TIMEOUT_MS, pdfAnswer, sharePdf } from '@/finance/pdfDocument';
import { useSessionQuery } from '@/ui/reads/useSessionQuery';
import { currentInvoiceSchema, tenantInvoiceSchema, tenantInvoicesSchema } from './invoices';
import { subscriptionSchema } from './subscription';

export function useTenantInvoices() {
  return useSessionQuery({
    role: 'tenant',
    key: ['tenant', 'billing', 'invoices'],
    read: (tenant) => http({ path: '/api/tenant/billing/invoices', ...call(tenant), answer: tenantInvoicesSchema }),
  });
}

/** The one of this month, or null. */
export function useTenantCurrentInvoice() {
  return useSessionQuery({
    role: 'tenant',
    key: ['tenant', 'billing', 'invoice', 'current'],
    read: (tenant) =>
      http({ path: '/api/tenant/billing/invoice/current', ...call(tenant), answer: currentInvoiceSchema }),
  });
}

export function useTenantInvoiceDetails(invoiceId: string) {
  return useSessionQuery({
    role: 'tenant',
    key: ['tenant', 'billing', 'invoices', invoiceId],
    read: (tenant) =>
      http({
        path: '/api/tenant/billing/invoices/{invoiceId}',
        values: { invoiceId },
        ...call(tenant),
        answer: tenantInvoiceSchema,
      }),
    needs: invoiceId,
  });
}

export function useTenantSubscriptionSummary() {
  return useSessionQuery({
    role: 'tenant',
    key: ['tenant', 'billing', 'subscription'],
    read: (tenant) => http({ path: '/api/tenant/billing/subscription', ...call(tenant), answer: subscriptionSchema }),
  });
}

type PrintedInvoice = { invoiceId: string; invoiceNumber?: string };

/** Hands an invoice as it is printed to another app. */
export function useOpenTenantInvoicePdf() {
  const { user } = useAuth();
  return useMutation({ mutationFn: (invoice: PrintedInvoice) => openTenantInvoicePdf(requireUser(user), invoice) });
}

const fileStem: Record<Language, string> = { ar: 'فاتورة', en: 'invoice' };

async function openTenantInvoicePdf(session: MobileSession, { invoiceId, invoiceNumber }: PrintedInvoice) {
  const content = await http({
    path: '/api/tenant/billing/invoices/{invoiceId}/pdf',
    values: { invoiceId },
    ...call(session, { Accept: 'application/pdf' }),
    timeoutMs: PDF_TIMEOUT_MS,
    answer: pdfAnswer,
  });
  const fileName = await sharePdf(content, `${fileStem[session.locale]}-${invoiceNumber || invoiceId}`);
  return { shared: true, fileName };
}
