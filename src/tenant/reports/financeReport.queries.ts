/*
 * Reads the finance report of a preset for the screen, and fetches it as a PDF to share. The read
 * is cached per preset; the PDF is requested anew for each share and takes nothing from that
 * cache.
 */
import { useMutation } from '@tanstack/react-query';
import { useAuth } from '@/core/auth/AuthProvider';
import { call } from '@/core/call';
import { http } from '@/core/http';
import type { Language } from '@/core/market';
import { marketDay } from '@/core/marketDay';
import { serverNow } from '@/core/serverClock';
import { requireUser } from '@/core/session/guard';
import { pdfCall, useSharePdf } from '@/finance/pdfDocument';
import { useSessionQuery } from '@/ui/reads/useSessionQuery';
import { financeReportSchema, type ReportPreset } from './financeReport';

export function useFinanceReport(preset: ReportPreset) {
  return useSessionQuery({
    role: 'tenant',
    key: ['tenant', 'reports', 'operational-analytics', preset],
    read: (tenant) =>
      http({
        path: '/api/tenant/reports/operational-analytics',
        query: { preset },
        ...call(tenant),
        answer: financeReportSchema,
      }),
  });
}

const fileStem: Record<Language, string> = { ar: 'تقرير-مالي', en: 'finance-report' };

/** Shares the report of a period as a PDF. */
export function useShareFinanceReport() {
  const { user } = useAuth();
  const sharePdf = useSharePdf();
  return useMutation({
    mutationFn: async (preset: ReportPreset) => {
      // Comes before the request, because the call, the language of the PDF and the file name all
      // depend on the session.
      const session = requireUser(user);
      const content = await http({
        path: '/api/tenant/reports/pdf',
        query: { preset, locale: session.locale },
        ...pdfCall(session),
      });
      // An English session gives finance-report- followed by the market's day. The day comes from
      // serverNow, so it does not rest on the device's clock alone.
      return sharePdf(content, `${fileStem[session.locale]}-${marketDay(serverNow())}`);
    },
  });
}
