/*
 * Reads the settlement overview of a tenant and shares one store's settlement as a PDF. Both
 * requests take the same period object, so the document covers the period chosen on the screen.
 */
import { useMutation } from '@tanstack/react-query';
import { useAuth } from '@/core/auth/AuthProvider';
import { call } from '@/core/call';
import { http } from '@/core/http';
import type { Language } from '@/core/market';
import { requireUser } from '@/core/session/guard';
import { pdfCall, useSharePdf } from '@/finance/pdfDocument';
import { useSessionQuery } from '@/ui/reads/useSessionQuery';
import { type SettlementPeriod, settlementOverviewSchema } from './settlements';

/** Longer than usual, because the server adds up all orders of up to a year. */
const TIMEOUT_MS = 45_000;

export function useTenantSettlements(period: SettlementPeriod) {
  // The values of the period are part of the key, such as "custom", "2026-12-01", "2026-12-05".
  // Each period thus has its own cache entry, and a late answer for an earlier choice cannot
  // replace the current one.
  return useSessionQuery({
    role: 'tenant',
    key: ['tenant', 'store-settlements', ...Object.values(period)],
    read: (tenant) =>
      http({
        path: '/api/tenant/settlements',
        query: period,
        ...call(tenant),
        timeoutMs: TIMEOUT_MS,
        answer: settlementOverviewSchema,
      }),
  });
}

const fileStem: Record<Language, string> = { ar: 'تسوية-تاجر', en: 'merchant-settlement' };

type PrintedSettlement = { storeId: string; storeName: string; period: SettlementPeriod; channel?: string };

/** Shares a store's settlement as a PDF, for the period that is shown. */
export function useShareSettlementPdf() {
  const { user } = useAuth();
  const sharePdf = useSharePdf();
  return useMutation({
    mutationFn: async ({ storeId, storeName, period, channel }: PrintedSettlement) => {
      // The user is checked when a PDF is asked for, not while rendering. The session's locale
      // then sets both the language requested and the file name.
      const session = requireUser(user);
      const content = await http({
        path: '/api/tenant/settlements/pdf',
        query: { storeId, locale: session.locale, ...period, ...(channel && { channel }) },
        ...pdfCall(session),
      });
      // Gives "merchant-settlement-Bakery" in English, or the id in place of an empty name.
      return sharePdf(content, `${fileStem[session.locale]}-${storeName || storeId}`);
    },
  });
}
